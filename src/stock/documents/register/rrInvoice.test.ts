/*
 * Checks the texts of a farmer's invoice on one small purchase, without printing anything. Both
 * tests share the same fixtures, and the second overrides the farmer by a copy, so the order of
 * the tests doesn't matter.
 */
import { expect, test } from 'vitest'
import type { Farmer, PurchaseDocument, PurchaseDocumentLine } from '../records'
import { rrInvoiceOf } from './printRrDocument'

const farmer: Farmer = {
  id: 'f',
  name: 'Helena Zawada',
  address: 'Łomna 5',
  taxIdType: 'pesel',
  taxId: '52031412345',
  bankAccount: '',
  phone: '',
  agreementDate: '2026-04-01',
  agreementSubject: null,
  declarationDate: '2026-04-02',
  declarationSigned: false,
}
const buyer = { name: 'Demo', address: 'Prosta 1', nip: '1234563218' }
/**
 * The second line knows neither unit, price nor total: it should show an empty unit, a dash and
 * zero.
 */
const lines = [
  { name: 'Jabłka', qty: 2.5, unit: 'kg', unitPrice: 4.02, total: 10.05 },
  { name: 'Koper', qty: 1, unit: null, unitPrice: null, total: null },
] as PurchaseDocumentLine[]
/**
 * There is no issue date, so the issue day has to come from the creation time, while the purchase
 * day is cut straight from its text.
 */
const document = {
  number: '3',
  purchasedAt: '2026-03-15T00:00:00Z',
  // Half past midnight in Warsaw, the day after.
  createdAt: '2026-03-15T23:30:00Z',
  lines,
} as PurchaseDocument
const parties = { farmer, buyer, timeZone: 'Europe/Warsaw' }

// 7% of 10.05 is 0.7035, hence 0.70 of refund and 10.75 due.
test('the invoice for a farmer adds the refund and spells the sum', () => {
  expect(rrInvoiceOf(document, parties)).toMatchObject({
    number: '3/RR/2026',
    purchaseDate: '2026-03-15',
    issueDate: '2026-03-16',
    farmer: { taxLabel: 'PESEL' },
    lines: [
      { qty: '2,5', unit: 'kg', price: '4,02\u00a0zł', total: '10,05\u00a0zł' },
      { qty: '1', unit: '', price: '—', total: '0,00\u00a0zł' },
    ],
    net: '10,05\u00a0zł',
    refund: '0,70\u00a0zł',
    gross: '10,75\u00a0zł',
    grossWords: 'dziesięć złotych 75/100',
  })
})

// The declaration has its date in both cases, so the signature alone decides.
test('it refers to the farmer’s declaration only once that is signed', () => {
  expect(rrInvoiceOf(document, parties).declaration).toBeNull()
  const signed = { ...farmer, declarationSigned: true }
  expect(rrInvoiceOf(document, { ...parties, farmer: signed }).declaration).toEqual({
    date: '2026-04-02',
    agreementDate: '2026-04-01',
  })
})
