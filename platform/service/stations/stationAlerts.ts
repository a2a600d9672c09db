/*
 * Sends one 'staff.wake' message for each station that has something to make among the given
 * lines. The people woken are those present whose work matches the station's kind, so two kitchens
 * wake the same cooks, each with its own count. Nothing in the session or its lines is changed.
 */
import { stationsOf } from '../../floor/stations.ts'
import { newId } from '../../server/world.ts'
import { presentMembers, workOf } from '../../staff/roster.ts'
import type { Change } from '../changes.ts'
import { placeOf } from '../tables/places.ts'
import type { SessionLine, TableSession } from '../records.ts'

/** Lights up the tablets of those who are at work where there is something to make. */
export function wakeStations(change: Change, session: TableSession, lines: readonly SessionLine[]) {
  const { world, venue, publish } = change
  for (const station of stationsOf(venue)) {
    const orders = lines.filter(({ stationId }) => stationId === station.id)
    if (orders.length === 0) continue
    // With nobody fitting present, the message still goes out, with an empty userIds.
    const crew = presentMembers(world, venue).filter((one) => workOf(one) === station.kind)
    const { tableLabel, barLabel } = placeOf(venue, session)
    publish('staff.wake', {
      userIds: crew.map(({ userId }) => userId),
      alert: {
        key: newId(),
        kind: 'order',
        table: tableLabel ?? barLabel ?? null,
        number: session.takeout?.pickupCode ?? null,
        station: station.name,
        count: orders.reduce((sum, { qty }) => sum + qty, 0),
        at: new Date().toISOString(),
        route: station.kind === 'bar' ? '/desk?tab=bar' : '/desk?tab=kitchen',
      },
    })
  }
}
