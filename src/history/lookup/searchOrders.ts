/*
 * Narrows a list of orders to those that fit what somebody typed. Digits, with or without "#", are
 * compared as whole numbers, anything else as part of a text. Both sides are brought to the same
 * form first, and the order of the list is kept.
 */
import { foldLetters } from '@/core/i18n/foldLetters'
import type { OrderLookupEntry } from './records'

/** Finds orders by a number that stands on them or their receipts, or by words. */
export function searchOrders(
  orders: readonly OrderLookupEntry[],
  search: string,
): readonly OrderLookupEntry[] {
  const wanted = search.trim()
  if (!wanted) return orders
  const digits = /^#?(\d+)$/.exec(wanted)?.[1]
  return orders.filter((order) =>
    digits ? hasNumber(order, plainNumber(digits)) : hasWords(order, foldLetters(wanted)),
  )
}

function hasNumber({ number, place, receipts }: OrderLookupEntry, wanted: string): boolean {
  const numbers = [
    number,
    ...receipts.flatMap((receipt) => [receipt.receiptNo, receipt.printNo, receipt.number]),
  ]
  // `wanted` comes without leading zeros. The place is compared word by word, so 7 finds "Stół 7"
  // but not "Stół 17".
  return (
    numbers.some((one) => plainNumber(one) === wanted) ||
    foldLetters(place ?? '')
      .split(/\s+/)
      .includes(wanted)
  )
}

function hasWords({ place, guestName, dishes, takenBy }: OrderLookupEntry, wanted: string) {
  // The whole phrase has to stand within one field; its words aren't searched separately.
  return [place, guestName, dishes, ...takenBy].some((text) =>
    foldLetters(text ?? '').includes(wanted),
  )
}

/** "007" and 7 are one number. */
function plainNumber(value: number | string | null | undefined): string {
  // The last digit stays, so "000" becomes "0". A missing number becomes an empty text, which no
  // wanted number equals.
  return String(value ?? '').replace(/^0+(?=\d)/, '')
}
