/*
 * Checks how `normalizePosnetStatus` brings a Posnet state to the common form, for an open cover
 * and for missing paper.
 */
import { expect, test } from 'vitest'
import { normalizePosnetStatus } from './printerFamily'

const state = { ready: true, fiscal: true, paperLow: false }

test('a Posnet printer reads like any other', () => {
  // Number 0 turns into null through `||`, and 1234 grosze / 100 gives 12.34; the missing model
  // reads 'POSNET'.
  const last = { open: false, receiptNo: 0, at: '2026-12-05 19:40', printNo: 88, totalGrosze: 1234 }
  expect(normalizePosnetStatus({ ...state, mechanism: 'cover', last })).toMatchObject({
    identity: { model: 'POSNET', firmware: '', supported: true },
    status: { online: true, paperOut: false, mechanismError: true, busy: false },
    lastReceipt: { state: 'closed', receiptNo: null, total: 12.34 },
  })
  expect(normalizePosnetStatus({ ...state, ready: false, mechanism: 'paper' })).toMatchObject({
    status: { paperOut: true, mechanismError: false, busy: true },
    lastReceipt: null,
  })
})
