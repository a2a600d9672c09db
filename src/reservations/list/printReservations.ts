/*
 * Turns the day's bookings into a single table, one row for each, and hands it to printReport with
 * a title and the given summary. Nothing is filtered or sorted here, so the caller decides which
 * bookings reach the paper and in what order.
 */
import { formatLongDay } from '@/core/i18n/dates'
import { joined, unbroken } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { formatVenueClock } from '@/core/time/venueTime'
import { printReport } from '@/device/print/papers/printReport'
import type { Reservation } from '@/floor/records'
import { statusText } from './reservationTexts'

/** The day's list on paper, for the door and for an evening without a network. */
export function printReservations(
  labels: Labels,
  bookings: readonly Reservation[],
  { day, zone, summary }: { day: string; zone: string; summary: string },
) {
  const columns = [
    labels.BOOK_TIME,
    labels.BOOK_NAME,
    labels.BOOK_PARTY,
    labels.RES_TABLE,
    labels.BOOK_PHONE,
    labels.STATUS,
  ]
  // The cells follow the order of columns. In numericCols the count starts at zero, so 2 is the
  // party; a column put before it shifts that number.
  const rows = bookings.map((booking) => [
    [booking.startAt, booking.endAt].map((at) => formatVenueClock(at, zone)).join('–'),
    booking.guestName || '—',
    booking.partySize,
    joined(booking.roomName, booking.tableLabels.join(', ')),
    unbroken(booking.guestPhone) || '—',
    statusText(labels, booking.status),
  ])
  const title = `${labels.RESERVATIONS_TITLE} — ${formatLongDay(day)}`
  printReport(title, summary, [{ columns, numericCols: [2], rows }], labels.PRINT_PDF)
}
