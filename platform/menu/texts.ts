/*
 * Serves translated dish names to guests without signing in. The first request for a language at a
 * venue gets pending and no names, and the next one gets the answer. Names exist in English alone;
 * other languages end with an empty list.
 */
import { open, Refusal, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { allItems } from './menu.ts'

/** Languages somebody has asked for; a translation is ready when it is asked for again. */
const askedLanguagesOf = stateOf((_venue: Venue) => new Set<string>())

export const menuTextEndpoints: Endpoint[] = [
  open('GET', '/public/v/:venueId/menu/i18n', ({ world, params, query }) => {
    const venue = world.venues.find(({ id }) => id === params.venueId)
    if (!venue) throw new Refusal(404, 'NOT_FOUND')
    const language = query.get('lang') ?? ''
    const asked = askedLanguagesOf(venue)
    // Has to be read before the language is added, or nothing would ever be pending.
    const pending = !asked.has(language)
    asked.add(language)
    const translated = language === 'en' && !pending ? allItems(venue) : []
    const names = translated.map(({ id, englishName }) => [id, { name: englishName }] as const)
    return { items: Object.fromEntries(names), categories: {}, pending, limited: false }
  }),
]
