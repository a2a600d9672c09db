/*
 * Opens sessions and finds the one running at a place. Seating looks for a seated party first and
 * returns it unchanged, so a second request neither adds a session nor overwrites the guest's
 * name.
 */
import type { Venue } from '../../server/world.ts'
import { record, sessionChanged, type Change } from '../changes.ts'
import { newSession } from './newSession.ts'
import type { TableSession } from '../records.ts'
import { serviceOf } from '../service.ts'

type Place = Pick<TableSession, 'tableId' | 'barElementId' | 'stoolNo' | 'guestName'>

/** Seats a party. Where one sits already, that is the party meant: two waiters, one tap each. */
export function seatParty(change: Change, place: Place): TableSession {
  const seated = partyAt(change.venue, place)
  if (seated) return seated
  // New guests settle the cleaning: earlier sessions here stop asking for it.
  for (const left of sessionsAt(change.venue, place)) left.needsCleaning = false
  const session = newSession(place.tableId ? 'table' : 'bar', place)
  serviceOf(change.venue).sessions.push(session)
  record(change, session, 'opened')
  sessionChanged(change, session)
  return session
}

/** Who sits there now. */
export function partyAt(venue: Venue, place: Place): TableSession | undefined {
  return sessionsAt(venue, place).find(({ status }) => status === 'seated')
}

/**
 * A place matches on all three fields, missing ones included: a table is found by its tableId with
 * barElementId and stoolNo both undefined.
 */
function sessionsAt(venue: Venue, place: Place): TableSession[] {
  return serviceOf(venue).sessions.filter(
    ({ tableId, barElementId, stoolNo }) =>
      tableId === place.tableId && barElementId === place.barElementId && stoolNo === place.stoolNo,
  )
}
