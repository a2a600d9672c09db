/*
 * Pins the spelling where the grammar turns: zero, one, 12 against 22, a lone thousand without
 * "jeden", and 1.005, which must round up to 01 although its float lies just below the half.
 */
import { expect, test } from 'vitest'
import { amountInWords } from './amountInWords'

test.each([
  [0, 'zero złotych 00/100'],
  [1, 'jeden złoty 00/100'],
  [12, 'dwanaście złotych 00/100'],
  [22, 'dwadzieścia dwa złote 00/100'],
  [112.05, 'sto dwanaście złotych 05/100'],
  [1001.5, 'tysiąc jeden złotych 50/100'],
  [2000, 'dwa tysiące złotych 00/100'],
  [
    1234567.89,
    'jeden milion dwieście trzydzieści cztery tysiące pięćset sześćdziesiąt siedem złotych 89/100',
  ],
  [5_000_000, 'pięć milionów złotych 00/100'],
  [1.005, 'jeden złoty 01/100'],
])('%d is spelt "%s"', (amount, words) => {
  expect(amountInWords(amount)).toBe(words)
})
