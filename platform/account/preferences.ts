/*
 * Saves what people set up for themselves: language and gender on the user, the rest in
 * preferences that start from defaults. Requests for tile order and screen preferences change just
 * the part they name and reply with the whole result, so the caller can take it over as it stands.
 */
import type { TileOrder, UiPrefs } from '../../src/core/session/records.ts'
import { account, Refusal, type Endpoint } from '../server/endpoint.ts'
import { choiceOf, textOf, textsOf } from '../server/inputs.ts'
import { stateOf, type User } from '../server/world.ts'

interface Preferences {
  tileOrder: TileOrder
  uiPrefs: UiPrefs
  /** Guests who wait for a delivery see the courier's photo. */
  photoToGuests: boolean
  /** An owner who may stand in for somebody. */
  scheduleReserve: boolean
}

/** What a person set up for themselves; it follows them to every device. */
export const preferencesOf = stateOf((_user: User): Preferences => ({
  tileOrder: {},
  uiPrefs: {},
  photoToGuests: false,
  scheduleReserve: true,
}))

type UiPrefsPart = Partial<{ collapsed: string[]; hit: string; statsBasis: string }>

/**
 * Each part is applied by itself, and one that is left out keeps its stored value. The changes go
 * into a copy, so a refused value leaves the stored preferences as they were.
 */
function merged(prefs: UiPrefs, { collapsed, hit, statsBasis }: UiPrefsPart): UiPrefs {
  const next = { ...prefs }
  if (collapsed) next.collapsed = textsOf(collapsed)
  if (hit) {
    // A first hit starts from 0 and is stored as 1 with the time in seconds; a stored count of 4
    // becomes 5 with a new time.
    const [count] = prefs.recent?.[hit] ?? [0]
    next.recent = { ...prefs.recent, [hit]: [count + 1, Math.floor(Date.now() / 1000)] }
  }
  // Automatic is stored as no choice at all, so the key is removed.
  if (statsBasis === 'auto') delete next.statsBasis
  else if (statsBasis) next.statsBasis = choiceOf(statsBasis, ['net', 'gross'])
  return next
}

export const preferenceEndpoints: Endpoint[] = [
  account<{ lang: string }>('POST', '/auth/language', ({ user, body }) => {
    user.language = textOf(body.lang).toLowerCase()
  }),

  account<{ gender: string }>('POST', '/auth/gender', ({ user, body }) => {
    user.gender = choiceOf(body.gender, ['male', 'female'], 'GENDER_REQUIRED')
  }),

  account<{ block: string; order: string[] }>('POST', '/auth/tile-order', ({ user, body }) => {
    const preferences = preferencesOf(user)
    // Takes the named block out of the stored orders. It comes back with its new order below, or
    // stays out when that order is empty.
    const { [textOf(body.block)]: _, ...others } = preferences.tileOrder
    const order = textsOf(body.order)
    preferences.tileOrder = order.length ? { ...others, [body.block]: order } : others
    return { tileOrder: preferences.tileOrder }
  }),

  account<UiPrefsPart>('POST', '/auth/ui-prefs', ({ user, body }) => {
    const preferences = preferencesOf(user)
    preferences.uiPrefs = merged(preferences.uiPrefs, body)
    return { uiPrefs: preferences.uiPrefs }
  }),

  account<{ on: boolean }>('POST', '/auth/photo-to-guests', ({ user, body }) => {
    // Anything but a plain true switches it off.
    preferencesOf(user).photoToGuests = body.on === true
  }),

  account<{ on: boolean }>('POST', '/auth/schedule-reserve', ({ user, body, publish }) => {
    // Being an owner in one venue is enough, whichever venue the session is in.
    if (!user.memberships.some(({ role }) => role === 'owner')) throw new Refusal(403, 'FORBIDDEN')
    preferencesOf(user).scheduleReserve = body.on === true
    publish('schedule.changed', { by: user.id })
  }),
]
