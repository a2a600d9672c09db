import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { allItems, findDish, questionsOf } from './menu.ts'
import { drawPicture } from './pictures/picture.ts'
import { optionLooks } from './seed/optionLooks.ts'

/** Nobody has looked at this dish yet, so no device has made its thumbnail. */
const withoutThumbnail = 'beza-z-owocami'

/** Small pictures by dish. */
const thumbnailsOf = stateOf((venue: Venue) => {
  const shown = allItems(venue).filter(({ id, look }) => look && id !== withoutThumbnail)
  return new Map(shown.map(({ id, name, look }) => [id, drawPicture(name, look, 160)]))
})

export const photoEndpoints: Endpoint[] = [
  staff('GET', '/menu/thumbs', ({ venue }) => Object.fromEntries(thumbnailsOf(venue))),

  // Here a photo that has no thumbnail yet is an empty text, so that somebody makes one.
  staff('GET', '/menu/photos/thumbs', ({ venue }) => {
    const photos = allItems(venue).filter(({ look }) => look)
    return Object.fromEntries(photos.map(({ id }) => [id, thumbnailsOf(venue).get(id) ?? '']))
  }),

  staff('GET', '/menu/items/:id/photo', ({ venue, params }) => {
    const { name, look } = findDish(venue, params.id).item
    return { dataUrl: look ? drawPicture(name, look, 960) : '' }
  }),

  staff<{ thumbUrl?: unknown }>('PUT', '/menu/items/:id/thumb', ({ venue, params, body }) => {
    const { thumbUrl } = body
    if (typeof thumbUrl !== 'string' || !thumbUrl.startsWith('data:image/')) {
      throw new Refusal(400, 'BAD_REQUEST')
    }
    thumbnailsOf(venue).set(findDish(venue, params.id).item.id, thumbUrl)
  }),

  staff('GET', '/menu/items/:id/option-thumbs', ({ venue, params }) => {
    const { category, item } = findDish(venue, params.id)
    const pictures = questionsOf(category, item)
      .flatMap(({ options }) => options)
      .filter(({ photo }) => photo)
      .map((option) => [option.id, drawPicture(option.name, optionLooks[option.name] ?? '', 160)])
    return Object.fromEntries(pictures) as Record<string, string>
  }),
]
