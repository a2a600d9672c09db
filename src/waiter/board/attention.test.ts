/*
 * Checks who is listed as waiting for a waiter, in what order and for which reasons, by reducing
 * the entries of attentionList to short strings of label and kind.
 */
import { expect, test } from 'vitest'
import type { TableState } from '@/floor/records'
import { attentionList } from './attention'

/**
 * Fills in just the fields that decide the kind; given comes last and so overrides them.
 */
function table(label: string, given: Partial<TableState>): TableState {
  const state: Partial<TableState> = { label, heldItems: 0, paperReceipt: false, ...given }
  return state as TableState
}

/**
 * Each argument is one room, and their order is the order of the rooms.
 */
function waiting(...rooms: TableState[][]) {
  const list = attentionList(rooms.map((tables) => ({ room: { name: 'Sala' }, tables })))
  return list.map(({ table: { label }, kind }) => `${label} ${kind}`)
}

test('guests whose payment failed come first; the others room by room', () => {
  expect(
    waiting(
      [table('1', { status: 'call' }), table('2', { status: 'pay_failed' })],
      [table('3', { status: 'pending' }), table('4', { status: 'pay_failed' })],
    ),
  ).toEqual(['2 pay_failed', '4 pay_failed', '1 call', '3 pending'])
})

test.each<[Partial<TableState>, string[]]>([
  [{ status: 'seated' }, []],
  [{ status: 'seated', heldItems: 2 }, ['held']],
  // The call is about the order that waits.
  [{ status: 'call', heldItems: 2 }, ['held']],
  [{ status: 'payment', heldItems: 1 }, ['held', 'payment']],
  [{ status: 'call', paperReceipt: true }, ['paper_receipt']],
  [{ status: 'cleanup', heldItems: 1 }, []],
])('%o waits for: %s', (given, kinds) => {
  // The kinds are compared in order: held stands before payment.
  expect(waiting([table('1', given)])).toEqual(kinds.map((kind) => `1 ${kind}`))
})
