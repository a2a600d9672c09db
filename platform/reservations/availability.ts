import type { FloorTable, TableStatus } from '../../src/floor/records.ts'
import type { Venue } from '../server/world.ts'
import { partyAt } from '../service/tables/seating.ts'
import { bookingsOf, type Booking } from './bookings.ts'
import { reservationSettingsOf } from './settings.ts'

const minute = 60_000

/**
 * How a table stands for guests who come at this moment. "free" means that it stays theirs for as
 * long as a booking lasts, and is cleaned before the next party.
 */
export function statusAt(
  venue: Venue,
  { id }: Pick<FloorTable, 'id'>,
  at: number,
  except?: Booking,
): TableStatus {
  const { reservationDurationMin, reservationCleaningGapMin } = reservationSettingsOf(venue)
  const gap = reservationCleaningGapMin * minute
  const stay = reservationDurationMin * minute + gap

  const party = partyAt(venue, { tableId: id })
  const satDownAt = Date.parse(party?.openedAt ?? '')
  if (at < Math.max(satDownAt + stay, Date.now()) && at + stay > satDownAt) return 'seated'

  const kept = bookingsOf(venue).filter(
    (booking) => booking !== except && isExpected(booking) && booking.tableIds.includes(id),
  )
  const startsBefore = (moment: number) => kept.filter((one) => Date.parse(one.startAt) < moment)
  if (startsBefore(at + 1).some(({ endAt }) => at < Date.parse(endAt) + gap)) return 'reserved'
  return startsBefore(at + stay).some(({ startAt }) => Date.parse(startAt) > at) ? 'soon' : 'free'
}

function isExpected({ status }: Booking): boolean {
  return status === 'reserved' || status === 'pending'
}
