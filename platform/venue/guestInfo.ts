/*
 * Keeps two lists for each venue, its photos and its own answers to guests' questions, and serves
 * them to the staff application. Both come from stateOf, and the handlers change the returned
 * arrays and entries in place, so every endpoint relies on getting the same list back for the same
 * venue. A new venue starts with empty lists, others with seeded ones. Reading photos is open to
 * staff, while the other endpoints are declared through owners.
 */
import type { VenueAnswer, VenuePhoto } from '../../src/venue/records.ts'
import { pictureOf } from '../menu/photos.ts'
import { drawPicture } from '../menu/pictures/picture.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { owners } from './rights.ts'

/** As many photos as guests see of a venue. */
const mostPhotos = 8

const seededPhotos = [
  { name: 'Nasz stół', look: 'soup #d8462b #f8ead0' },
  { name: 'Deser', look: 'scoops #f7e6b0 #ee7f95 #6b3d28' },
]

const photosOf = stateOf(({ isNew }: Venue): VenuePhoto[] =>
  (isNew ? [] : seededPhotos).map(({ name, look }) => ({
    id: newId(),
    dataUrl: drawPicture(name, look, 600),
  })),
)

/** Questions that the virtual waiter answers in the venue's own words. */
export const answersOf = stateOf((venue: Venue): VenueAnswer[] => {
  if (venue.isNew) return []
  return [
    {
      id: newId(),
      question: 'Czy można przyjść z psem?',
      answer: 'Tak, na taras i do sali kominkowej. Miska z wodą już czeka.',
      isActive: true,
    },
    {
      id: newId(),
      question: 'Czy jest gdzie zaparkować?',
      answer: 'Na podwórzu mamy pięć miejsc dla gości.',
      isActive: true,
    },
  ]
})

/**
 * Changes the caller's array itself, so the venue's stored list loses the entry without being
 * assigned again.
 */
function removeFrom<Entry extends { id: string }>(list: Entry[], id: string | undefined) {
  const place = list.findIndex((entry) => entry.id === id)
  // Without this stop an unknown id would give splice(-1, 1), which removes the last entry of the
  // list.
  if (place < 0) throw new Refusal(404, 'NOT_FOUND')
  list.splice(place, 1)
}

export const guestInfoEndpoints: Endpoint[] = [
  staff('GET', '/venue/photos', ({ venue }) => photosOf(venue)),

  owners<{ dataUrl?: unknown }>('POST', '/venue/photos', ({ venue, body }) => {
    const photos = photosOf(venue)
    const photo = { id: newId(), dataUrl: pictureOf(body.dataUrl) }
    // With eight photos stored the ninth is refused with 409 and the list stays as it was.
    if (photos.length >= mostPhotos) throw new Refusal(409, 'MAX_PHOTOS')
    photos.push(photo)
    return photo
  }),

  owners('DELETE', '/venue/photos/:id', ({ venue, params }) => {
    removeFrom(photosOf(venue), params.id)
  }),

  owners('GET', '/venue/faq', ({ venue }) => answersOf(venue)),

  owners<Partial<VenueAnswer>>('POST', '/venue/faq', ({ body, venue }) => {
    const { question = '', answer = '' } = body
    const entry = { id: newId(), question, answer, isActive: true }
    answersOf(venue).push(entry)
    return entry
  }),

  owners<Partial<VenueAnswer>>('PATCH', '/venue/faq/:id', ({ venue, params, body }) => {
    const entry = answersOf(venue).find(({ id }) => id === params.id)
    if (!entry) throw new Refusal(404, 'NOT_FOUND')
    // Defaults apply only to fields that are undefined, so an empty answer or isActive set to
    // false replaces the old value, while a field left out keeps it.
    const { question = entry.question, answer = entry.answer, isActive = entry.isActive } = body
    Object.assign(entry, { question, answer, isActive })
  }),

  owners('DELETE', '/venue/faq/:id', ({ venue, params }) => {
    removeFrom(answersOf(venue), params.id)
  }),
]
