/*
 * Checks the words that receipts and printer states are shown with, each table pairing an input
 * with the text or label key expected. The receipts are partial and cast, so a row holds just the
 * fields that decide its case. The printer states are built by `printer` from a healthy one.
 */
import { expect, test } from 'vitest'
import { polishLabels, supplementLabels } from '@/core/i18n/polish'
import type { FiscalPrinterStatus, FiscalReceipt } from '../records'
import { printerWarning, type PrinterState } from './printerWarning'
import { billText, failureText, nipText, printerTime, sourceText } from './receiptTexts'

/**
 * Where both sets have a key, the Polish label wins, since it is spread last.
 */
const labels = { ...supplementLabels, ...polishLabels } as Parameters<typeof sourceText>[1]

// An empty `tableLabel` counts as none, so the second row falls to `objectType` and reads 'Bar';
// without either it is 'Stolik'.
test.each<[Partial<FiscalReceipt>, string]>([
  [{ source: 'table', tableLabel: '7' }, '7'],
  [{ source: 'table', tableLabel: '', objectType: 'bar' }, 'Bar'],
  [{ source: 'table' }, 'Stolik'],
  [{ source: 'counter' }, 'Lada'],
  [{ source: 'takeout', channel: 'delivery' }, 'Dostawa'],
  [{ source: 'takeout', channel: 'pickup' }, 'Odbiór'],
  [{ source: 'takeout' }, 'Na wynos'],
])('%j was sold at "%s"', (receipt, text) => {
  expect(sourceText(receipt as FiscalReceipt, labels)).toBe(text)
})

// A bill is numbered from two parts up: 2 of 3 reads 'Rachunek 2/3', while a split of 1, or none,
// gives an empty text.
test.each([
  [{ billNo: 2, splitCount: 1 }, ''],
  [{ billNo: 2, splitCount: 3 }, 'Rachunek 2/3'],
  [{}, ''],
])('%j: "%s"', (receipt, text) => {
  expect(billText(receipt as FiscalReceipt, labels)).toBe(text)
})

// The key goes before the printer's own message: with both given, 'E12' isn't shown. The general
// words come last.
test.each([
  [{ errorKey: 'FISCAL_ERR_PAPER', errorMessage: 'E12' }, /Załóż nową rolkę/],
  [{ errorMessage: 'E12' }, /^E12$/],
  [{}, /^Błąd wydruku$/],
])('a failure %j reads %s', (failure, text) => {
  expect(failureText({ status: 'error', ...failure }, labels)).toMatch(text)
})

// Nine digits don't fit the pattern of ten, so `nipText` returns them unchanged; `printerTime`
// gives an empty text for 'wczoraj'.
test('numbers and times of other forms stay as they come', () => {
  expect(['1234567819', '123456789'].map(nipText)).toEqual(['123-456-78-19', '123456789'])
  expect(['2027-01-05 09:07', 'wczoraj'].map(printerTime)).toEqual(['05.01 09:07', ''])
})

/**
 * `status` overrides single fields of a printer that is well, while `more` replaces whole parts,
 * such as the identity.
 */
const printer = (
  status: Partial<FiscalPrinterStatus['status']>,
  more: Partial<FiscalPrinterStatus> = {},
): PrinterState => {
  const well = { online: true, paperOut: false, mechanismError: false, busy: false }
  return {
    kind: 'ok',
    status: {
      identity: { model: 'Bono', firmware: '2', supported: true },
      status: { ...well, fiscalMode: null, paperLow: false, ...status },
      lastReceipt: null,
      ...more,
    },
  }
}
const old = { identity: { model: 'Bono', firmware: '1', supported: false } }

// Rows with two troubles at once fix the order of the checks: no paper goes before an open cover,
// and being out of step before low paper. An `inSync` of null isn't false, so there the low paper
// is told.
test.each<[string, PrinterState, string | undefined]>([
  ['an old model without paper', printer({ paperOut: true }, old), 'FISCAL_ERR_NOT_SUPPORTED'],
  ['no paper, cover open', printer({ paperOut: true, mechanismError: true }), 'FISCAL_ERR_PAPER'],
  ['cover open', printer({ mechanismError: true }), 'FISCAL_ERR_MECHANISM'],
  ['waits for a key', printer({ busy: true }), 'FISCAL_ERR_NO_REPLY'],
  ['out of step', printer({ paperLow: true }, { inSync: false }), 'FISCAL_PRINTER_OUT_OF_SYNC'],
  ['paper runs low', printer({ paperLow: true }, { inSync: null }), 'FISCAL_PAPER_LOW'],
  ['all is well', printer({}), undefined],
  ['no answer', { kind: 'error', code: 'FISCAL_DEVICE_UNREACHABLE' }, 'FISCAL_ERR_OFFLINE'],
  ['busy', { kind: 'error', code: 'FISCAL_DEVICE_BUSY' }, 'FISCAL_ERR_NO_REPLY'],
  ['no address', { kind: 'error', code: 'FISCAL_DEVICE_ADDRESS_MISSING' }, undefined],
  ['no network', { kind: 'error', code: 'SRV_OFFLINE_TITLE' }, undefined],
  ['a server in trouble', { kind: 'error', code: 'INTERNAL_ERROR' }, undefined],
  ['no printer', { kind: 'emulator' }, undefined],
])('a printer says what to do: %s', (_case, state, warning) => {
  expect(printerWarning(state)).toBe(warning)
})
