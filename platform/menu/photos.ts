/*
 * Keeps the pictures of dishes and of single options, at full size and as thumbnails. A dish's
 * full photo is stored with the dish, thumbnails and option photos in maps of the venue, and where
 * no photo was taken a picture is drawn from the seed's look. Changing a dish's photo therefore
 * touches two places, which have to stay in step.
 */
import type { MenuOption } from '../../src/menu/editor/records.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { sharedSeed } from '../server/sharedSeed.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { owners } from '../venue/rights.ts'
import { allItems, changeItem, findDish, findItem } from './menu.ts'
import { menuChanged } from './menuChanges.ts'
import { drawPicture } from './pictures/picture.ts'
import { addedIngredient } from './questions.ts'
import type { MenuItem } from './records.ts'
import { seedMenu } from './seed/menu.ts'
import { optionLooks } from './seed/optionLooks.ts'

/** Nobody has looked at this dish yet, so no device has made its thumbnail. */
const withoutThumbnail = 'beza-z-owocami'

const seedThumbnails = sharedSeed(() => {
  const items = seedMenu().flatMap((category) => category.items)
  const shown = items.filter(({ id, look }) => look && id !== withoutThumbnail)
  return shown.map(({ id, name, look }) => [id, drawPicture(name, look, 160)] as const)
})

/** Small pictures by dish. */
const thumbnailsOf = stateOf((venue: Venue) => new Map(venue.isNew ? [] : seedThumbnails()))

/** A dish that was made after another one looks like it. */
export function shareThumbnail(venue: Venue, fromId: string, id: string) {
  const thumbnail = thumbnailsOf(venue).get(fromId)
  // A source without a thumbnail leaves the new dish without one. The text itself is stored, so a
  // later photo of either dish doesn't alter the other.
  if (thumbnail) thumbnailsOf(venue).set(id, thumbnail)
}

export function hasPhoto({ photo, look }: MenuItem): boolean {
  return Boolean(photo ?? look)
}

/**
 * Lists only dishes on the card that have a photo. Where the thumbnail is lacking, the dish is
 * left out, or gets the placeholder if one was passed.
 */
function thumbnailsShown(venue: Venue, missing?: string): Record<string, string> {
  const thumbnails = thumbnailsOf(venue)
  const shown = allItems(venue).filter(hasPhoto)
  const pictures = shown.map(({ id }) => [id, thumbnails.get(id) ?? missing] as const)
  // Tests for null and not for truth, else the placeholder of the photo list would be dropped.
  return Object.fromEntries(pictures.filter((entry): entry is [string, string] => entry[1] != null))
}

export function pictureOf(value: unknown): string {
  if (typeof value !== 'string' || !value.startsWith('data:image/')) {
    throw new Refusal(400, 'BAD_REQUEST')
  }
  return value
}

/** Pictures that owners took of single answers, by the id that the answer keeps. */
const optionPhotosOf = stateOf((_venue: Venue) => new Map<string, string>())

/** What is shown beside an answer: its own photo, else that of the ingredient it adds. */
export function optionThumb(venue: Venue, option: MenuOption): string | undefined {
  // Without a photo id the ingredient's picture is used. With one, an uploaded picture goes before
  // the drawn one, and if neither exists the result is undefined.
  const { photoId } = option
  if (!photoId) return addedIngredient(venue, option)?.thumbUrl || undefined
  const look = optionLooks[photoId]
  return optionPhotosOf(venue).get(photoId) ?? (look && drawPicture(photoId, look, 160))
}

export const photoEndpoints: Endpoint[] = [
  staff('GET', '/menu/thumbs', ({ venue }) => thumbnailsShown(venue)),

  // Here a photo that has no thumbnail yet is an empty text, so that somebody makes one.
  staff('GET', '/menu/photos/thumbs', ({ venue }) => thumbnailsShown(venue, '')),

  staff('GET', '/menu/items/:id/photo', ({ venue, params }) => {
    const { name, look, photo } = findDish(venue, params.id).item
    // The same drawing as the thumbnail's, asked for at 960 instead of 160; a photo that was taken
    // goes before it.
    return { dataUrl: photo ?? (look && drawPicture(name, look, 960)) }
  }),

  owners<{ dataUrl?: unknown; thumbUrl?: unknown }>('PUT', '/menu/items/:id/photo', (call) => {
    const { venue, body } = call
    const { id } = findItem(venue, call.params.id)
    // Checked before the dish is changed, so a bad thumbnail is refused while the old photo is
    // still whole.
    const thumbUrl = body.thumbUrl ? pictureOf(body.thumbUrl) : null
    changeItem(venue, id, { photo: pictureOf(body.dataUrl) })
    // A new photo without a thumbnail has to drop the old one, which would go on showing the
    // earlier picture. The dish then turns up in the photo list with the placeholder until a
    // device sends a thumbnail.
    if (thumbUrl) thumbnailsOf(venue).set(id, thumbUrl)
    else thumbnailsOf(venue).delete(id)
    menuChanged(call)
  }),

  owners('DELETE', '/menu/items/:id/photo', (call) => {
    const { id } = findItem(call.venue, call.params.id)
    // The look goes together with the photo, because hasPhoto and the photo endpoint fall back to
    // it.
    changeItem(call.venue, id, { photo: undefined, look: '' })
    menuChanged(call)
  }),

  staff<{ thumbUrl?: unknown }>('PUT', '/menu/items/:id/thumb', ({ venue, params, body }) => {
    // Open to all staff, unlike the photo itself. The dish is looked up first, so no thumbnail is
    // stored under an unknown id.
    thumbnailsOf(venue).set(findDish(venue, params.id).item.id, pictureOf(body.thumbUrl))
  }),

  staff('GET', '/menu/items/:id/option-thumbs', ({ venue, params }) => {
    const { category, item } = findDish(venue, params.id)
    const pictures = [...item.optionGroups, ...category.optionGroups]
      .flatMap(({ options }) => options)
      .map((option) => [option.id, optionThumb(venue, option)] as const)
      .filter((entry) => entry[1])
    // The filter has taken out options without a picture, but the type doesn't show it, hence the
    // cast.
    return Object.fromEntries(pictures) as Record<string, string>
  }),

  owners<{ thumbUrl?: unknown }>('POST', '/menu/option-photos', ({ body, venue }) => {
    // The reply hands this id to the client; an option saved with it as photoId finds its picture
    // again in optionThumb.
    const id = newId()
    const thumbUrl = pictureOf(body.thumbUrl)
    optionPhotosOf(venue).set(id, thumbUrl)
    return { id, thumbUrl }
  }),
]
