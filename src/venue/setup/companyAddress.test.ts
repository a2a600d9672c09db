/*
 * Checks how a register line is cut into street, postal code and city, and that a line lacking one
 * of them stays whole as the street.
 */
import { expect, test } from 'vitest'
import { parseCompanyAddress } from './companyAddress'

test.each([
  ['ul. Prosta 1, 00-838 Warszawa', ['ul. Prosta 1', '00-838', 'Warszawa']],
  [' ul. Prosta 1, lok. 5,00-838  Nowy Sącz ', ['ul. Prosta 1, lok. 5', '00-838', 'Nowy Sącz']],
  ['Wybrzeże 20, Warszawa', ['Wybrzeże 20, Warszawa', '', '']],
  ['Prosta 1, 00-838', ['Prosta 1, 00-838', '', '']],
])('%s', (line, parts) => {
  // The values come in the order street, postal code, city.
  expect(Object.values(parseCompanyAddress(line))).toEqual(parts)
})
