/*
 * Checks the Polish wording of the waiters' board: what guests wait for, the info line of a table,
 * and its status. The last test joins sorting and wording, to show what becomes of a status that
 * the code doesn't know.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { TableState } from '@/floor/records'
import type { AttentionKind } from '../attention'
import { sortTables } from './tableOrder'
import { attentionText, tableInfoLine, tableStatusText } from './tableTexts'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

const writing = { currency: 'zł', timeZone: 'Europe/Warsaw' }
/**
 * Runs before `beforeAll` has loaded the Polish labels, so the tests need an object that is read
 * later, not a copy of the texts.
 */
const labels = useLabels()

/**
 * The cast hides missing fields, so a case must give whatever the function under test needs.
 */
function table(given: Partial<TableState>): TableState {
  const state: Partial<TableState> = { label: '1', status: 'seated', heldItems: 0, ...given }
  return state as TableState
}

test.each<[AttentionKind, Partial<TableState>, string]>([
  ['held', { heldItems: 2 }, 'Zamówienie do potwierdzenia · 2 pozycje'],
  [
    'payment',
    { paymentMethod: 'card', tipAmount: 7 },
    'Prosi o rachunek · Karta · Napiwek 7,00 zł',
  ],
  ['payment', { paymentMethod: 'barter' }, 'Prosi o rachunek'],
  ['pay_failed', { payFailedNote: 'Karta odrzucona' }, 'Płatność nieudana · Karta odrzucona'],
])('what %s guests with %o wait for', (kind, given, text) => {
  const shown = attentionText(labels, { kind, table: table(given) }, writing)
  // Non-breaking spaces become plain ones, so that the expected texts can be typed normally.
  expect(shown.replaceAll('\u00a0', ' ')).toBe(text)
})

// A total of 0 is still written, 18:30Z reads 19:30 in Warsaw, and a seated party's booking time
// is left out.
test.each<[Partial<TableState>, string]>([
  [{ guestName: 'Anna', bookingPhoneTail: '482', orderTotal: 0 }, 'Anna ·482 · 0,00 zł'],
  [{ status: 'soon', bookingStartAt: '2027-01-08T18:30:00Z', guestName: 'Anna' }, 'Anna · 19:30'],
  [{ status: 'seated', bookingStartAt: '2027-01-08T18:30:00Z', waiterNote: 'Orzechy' }, 'Orzechy'],
])('what the list says of a table with %o', (given, text) => {
  expect(tableInfoLine(table(given), writing).replaceAll('\u00a0', ' ')).toBe(text)
})

test('urgent tables lead the list; a state of a newer server stands with the guests', () => {
  const states = [
    { label: '10', status: 'free' },
    { label: '2', status: 'free' },
    { label: '3', status: 'celebrating' },
    { label: '4', status: 'call', heldItems: 1 },
    { label: '5', status: 'pay_failed' },
  ] as Partial<TableState>[]
  // "celebrating" ranks as seated, so table 3 comes after the call and before the free tables,
  // where 2 precedes 10.
  const sorted = sortTables(states.map(table))
  expect(sorted.map(({ label }) => label)).toEqual(['5', '4', '3', '2', '10'])
  const texts = sorted.slice(1, 3).map((one) => tableStatusText(labels, one))
  expect(texts).toEqual(['Zamówienie do potwierdzenia', 'celebrating'])
})
