/*
 * Checks the accountant's file as text, one line at a time: separators, decimal commas, empty VAT
 * cells and the defusing of formulas.
 */
import { expect, test } from 'vitest'
import type { Labels } from '@/core/i18n/labels'
import type { PurchaseDocument, PurchaseDocumentLine } from '../records'
import { monthCsv } from './monthCsv'

/**
 * Each label reads as its own key, so the headings don't depend on a language.
 */
const labels = new Proxy({}, { get: (_, key) => key }) as Labels

/**
 * Builds a file of one document with one line and returns its row, after checking the byte order
 * mark and the 13 headings.
 */
function rowOf(line: Partial<PurchaseDocumentLine>, document: Partial<PurchaseDocument> = {}) {
  const lines = [{ name: 'Jabłka', qty: 2, unit: 'kg', unitPrice: 12.5, total: 25, ...line }]
  const purchase = { number: '7', purchasedAt: '2027-01-03', place: null, ...document, lines }
  const file = monthCsv(labels, [purchase as unknown as PurchaseDocument])
  const [head = '', row] = file.split('\r\n')
  expect(head.startsWith('\uFEFF"DOC_NUMBER_LABEL";"DATE_LABEL"')).toBe(true)
  expect(head.split(';')).toHaveLength(13)
  return row
}

// Amounts get two decimals, a quantity keeps its own: 0.25 becomes "0,25". Without a net amount
// the rate cell stays empty.
test.each([
  ['without VAT', {}, {}, '"7";"2027-01-03";"";"";"Jabłka";"2";"kg";"12,50";"25,00";"";"";"";""'],
  [
    'with VAT, and a correction',
    {
      qty: 0.25,
      total: -1234.5,
      lineNet: -1175.71,
      lineVat: -58.79,
      lineGross: -1234.5,
      vatCode: 'D',
      vatRate: 5,
    },
    {},
    '"7";"2027-01-03";"";"";"Jabłka";"0,25";"kg";"12,50";"-1234,50";"-1175,71";"5%";"-58,79";"-1234,50"',
  ],
])('a line %s', (_case, line, document, row) => {
  expect(rowOf(line, document)).toBe(row)
})

// A leading `=` or `-` in a text gets an apostrophe and inner quotes are doubled, while the
// negative amounts above stay numbers.
test('a seller’s formula stays a text', () => {
  const row = rowOf({ name: '-10% "promo"' }, { sellerName: '=1+1;"x"' })
  expect(row).toContain(`;"'=1+1;""x""";"'-10% ""promo""";`)
})
