/*
 * Keeps for each venue the token in its table codes and the words on its cards, and lets owners
 * read and change both. A new token comes with a last day for older cards, so that those on the
 * tables do not fail at once. The words are stored as language codes, and the texts are looked up
 * whenever the settings are read. Requests write straight into the venue's state.
 */
import { randomBytes } from 'node:crypto'
import type { VenueQrConfig } from '../../../src/offers/codes/records.ts'
import { Refusal, type Endpoint } from '../../server/endpoint.ts'
import { textOf } from '../../server/inputs.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { businessDay, dayLater } from '../../venue/clock.ts'
import { owners } from '../../venue/rights.ts'
import { changeSettings, settingsOf } from '../../venue/settings.ts'
import { cardTexts } from './cardTexts.ts'

/**
 * A null token means that the cards are not protected yet.
 */
interface TableCodes {
  token: string | null
  rotatedAt: string | null
  /** Last day on which cards with an older token, or with none, still pass. */
  prevUntil: string | null
  /** The venue's own words in its own language. */
  text: string
  lang2: string
  lang3: string
}

/**
 * One demo venue starts with a token whose grace for older cards is long over; the others start
 * without.
 */
const codesOf = stateOf((venue: Venue): TableCodes => {
  const isProtected = venue.name === 'Demo nad Wisłą'
  const today = businessDay(venue)
  return {
    token: isProtected ? 'wis/la+2027' : null,
    rotatedAt: isProtected ? dayLater(today, -30) : null,
    prevUntil: isProtected ? dayLater(today, -29) : null,
    text: '',
    lang2: venue.isNew ? '' : 'en',
    lang3: '',
  }
})

const languageOf = (venue: Venue) => settingsOf(venue).defaultLanguage || 'pl'

function textsOf(venue: Venue): Record<string, string> {
  const { text, lang2, lang3 } = codesOf(venue)
  const own = languageOf(venue)
  // Languages that are switched off are empty and drop out. The venue's own words stand only for
  // its own language; the rest take the ready text, or the English one if there is none. A
  // language chosen twice appears once.
  const texts = [own, lang2, lang3]
    .filter(Boolean)
    .map((code) => [code, (code === own && text) || cardTexts[code] || cardTexts.en])
  return Object.fromEntries(texts)
}

function configOf(venue: Venue): VenueQrConfig {
  const { token, rotatedAt, prevUntil, lang2, lang3 } = codesOf(venue)
  const settings = settingsOf(venue)
  // The token is left out while there is none, and the geofence counts as on until it is switched
  // off explicitly.
  return {
    slug: settings.slug ?? '',
    ...(token && { token }),
    venueLanguage: languageOf(venue),
    rotatedAt,
    prevUntil,
    tent: { lang2, lang3, texts: textsOf(venue) },
    protection: {
      geofence: settings.guestGeofenceEnabled !== false,
      coordsSet: !!venue.position,
      geofenceRadiusM: settings.guestGeofenceRadiusM ?? 100,
      token: !!token,
      rotatedAt,
      prevUntil,
      nextPrevUntil: nextDay(venue),
    },
  }
}

/**
 * Shared by the settings and the making of a token, so the date announced beforehand is the one
 * that a rotation then sets.
 */
const nextDay = (venue: Venue) => dayLater(businessDay(venue), 1)

/** Cards that stand on the tables go on working until somebody has had time to change them. */
function makeToken(venue: Venue) {
  // Writes into the stored state and leaves the words and languages as they are. Any earlier grace
  // day is replaced too.
  Object.assign(codesOf(venue), {
    // The "+" and "/" of such a text have to survive the way through a link.
    token: `${randomBytes(9).toString('base64')}+/`,
    rotatedAt: new Date().toISOString(),
    prevUntil: nextDay(venue),
  })
}

interface TentChange {
  text?: unknown
  lang2?: unknown
  lang3?: unknown
}

function changeTent(venue: Venue, change: TentChange) {
  // Exactly one field for each request, checked before anything is written; an empty change is
  // refused as well.
  if (Object.keys(change).length !== 1) throw new Refusal(400, 'BAD_REQUEST')
  const codes = codesOf(venue)
  if (change.text !== undefined) codes.text = textOf(change.text).slice(0, 120)
  if (change.lang2 !== undefined) codes.lang2 = languageCode(change.lang2)
  if (change.lang3 !== undefined) codes.lang3 = languageCode(change.lang3)
}

/** Empty switches the language off. */
function languageCode(value: unknown): string {
  // The empty string has to pass although it has no text, because it stands for no language.
  if (typeof value !== 'string' || (value && !cardTexts[value])) {
    throw new Refusal(400, 'BAD_REQUEST')
  }
  return value
}

export const tableCodeEndpoints: Endpoint[] = [
  owners('GET', '/venue/qr', ({ venue }) => configOf(venue)),

  owners('POST', '/venue/qr/ensure-token', ({ venue }) => {
    // An existing token is kept, so calling this again does not make printed cards outdated.
    if (!codesOf(venue).token) makeToken(venue)
  }),

  owners('POST', '/venue/qr/rotate', ({ venue }) => {
    makeToken(venue)
    return configOf(venue)
  }),

  owners<TentChange>('PATCH', '/venue/qr/tent', ({ venue, body }) => {
    changeTent(venue, body)
    return configOf(venue)
  }),

  owners<{ enabled?: boolean }>('PATCH', '/venue/qr/geofence', ({ venue, body }) => {
    // Anything but true switches it off, also a missing value.
    changeSettings(venue, { guestGeofenceEnabled: body.enabled === true })
    return { enabled: body.enabled === true, coordsSet: !!venue.position }
  }),
]
