/*
 * Checks which characters of a title reach the file name, and when `dokument` stands in.
 */
import { expect, test } from 'vitest'
import { documentFileName } from './documentFileName'

// Length is cut to 60 characters before the extension is added.
test.each([
  ['Faktura VAT RR 12/RR/2024', 'Faktura-VAT-RR-12RR2024.pdf'],
  ['Oświadczenie rolnika ryczałtowego', 'Oświadczenie-rolnika-ryczałtowego.pdf'],
  ['Grafik — lipiec\n<b>', 'Grafik-lipiecb.pdf'],
  ['', 'dokument.pdf'],
  ['../..', 'dokument.pdf'],
  ['ż'.repeat(80), `${'ż'.repeat(60)}.pdf`],
])('the file of "%s" is named %s', (title, name) => {
  expect(documentFileName(title, 'pdf')).toBe(name)
})
