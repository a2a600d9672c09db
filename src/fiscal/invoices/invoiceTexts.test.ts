/*
 * Checks the wording of rates, amounts, states and KSeF access with plain values, without a page
 * or a server.
 */
import { expect, test } from 'vitest'
import type { Labels } from '@/core/i18n/labels'
import { accessText, invoiceMoney, ksefStatusText, vatRateText } from './invoiceTexts'
import type { KsefAccess } from './records'

// A number gets a percent sign after a no-break space, whether it comes as a number or as text
// with a comma. Words pass unchanged, and null becomes empty text.
test.each([
  [8, '8\u00a0%'],
  ['23', '23\u00a0%'],
  ['5,5', '5,5\u00a0%'],
  ['zw', 'zw'],
  ['np. I', 'np. I'],
  [null, ''],
])('a VAT rate of %j is read as "%s"', (rate, text) => {
  expect(vatRateText(rate)).toBe(text)
})

test('amounts are in the invoice’s own currency', () => {
  expect(invoiceMoney(123.45)).toBe('123,45\u00a0zł')
  expect(invoiceMoney(84, 'EUR')).toBe('84,00\u00a0EUR')
  expect(invoiceMoney(null, 'PLN')).toBe('—')
})

/**
 * Holds just the labels these cases need, hence the cast.
 */
const labels = {
  KSEF_UNREACHABLE: 'KSeF nie odpowiada.',
  KSEF_NOT_SENT: 'Nie dotarła.',
  KSEF_ACCESS_OK: 'Token „%s”, %d.',
  KSEF_ACCESS_OTHER_NIP: 'Dla %s, a lokal ma %n.',
  KSEF_ACCESS_PLATFORM: 'Przez platformę.',
  KSEF_ACCESS_NONE: 'Brak.',
} as Labels

// Digits must follow "KSEF_HTTP_" for it to count as silence, so the bare prefix is shown as it
// came.
test.each([
  ['KSEF_HTTP_503', 'KSeF nie odpowiada.'],
  ['KSEF_NOT_SENT', 'Nie dotarła.'],
  ['NIP nabywcy nie istnieje', 'NIP nabywcy nie istnieje'],
  ['KSEF_HTTP_', 'KSEF_HTTP_'],
])('what the state says as %s is shown as "%s"', (description, text) => {
  expect(ksefStatusText(labels, description)).toBe(text)
})

// The venue's case has no `verifiedAt`, so `%d` is filled with nothing and the text ends in ", .".
test.each<[KsefAccess | null, string]>([
  [null, ''],
  [{}, 'Brak.'],
  [{ source: 'venue', tokenTail: '7f3a' }, 'Token „7f3a”, .'],
  [{ source: 'platform' }, 'Przez platformę.'],
  [{ otherNip: '5213017228' }, 'Dla 5213017228, a lokal ma 1234563218.'],
])('an access of %j reads "%s"', (access, text) => {
  expect(accessText(labels, { configured: false, access, nip: '1234563218' })).toBe(text)
})
