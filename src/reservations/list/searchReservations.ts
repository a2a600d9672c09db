import { toPageLowerCase } from '@/core/i18n/lowerCase'
import type { Reservation } from '@/floor/records'

/** The bookings whose guest's name holds the text, or whose telephone number holds its digits. */
export function searchReservations(
  bookings: readonly Reservation[],
  search: string,
): readonly Reservation[] {
  const text = toPageLowerCase(search.trim())
  if (!text) return bookings
  const digits = digitsOf(text)
  return bookings.filter(
    ({ guestName, guestPhone }) =>
      toPageLowerCase(guestName ?? '').includes(text) ||
      (digits.length >= 2 && digitsOf(guestPhone ?? '').includes(digits)),
  )
}

function digitsOf(text: string): string {
  return text.replace(/\D/g, '')
}
