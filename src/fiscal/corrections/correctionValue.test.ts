/*
 * Checks the refund in grosze for chosen pieces together with their share of the service charge,
 * including rounding and what was given back earlier.
 */
import { expect, test } from 'vitest'
import { correctionValue } from './correctionValue'

const line = (receiptItemId: string, qty: number, valueGrosze: number, correctedQty = 0) => {
  return { receiptItemId, qty, valueGrosze, correctedQty }
}
/**
 * Three soups for 299 don't divide evenly: the first piece is worth 100, the second 99, the third
 * 100. With the cake the lines make 799, so one soup's share of the service is 300 × 100 / 799,
 * rounded to 38, and 138 in all.
 */
const soups = line('soups', 3, 299)
const cake = line('cake', 1, 500)
const service = (returnedGrosze = 0) => ({ name: 'Serwis', grossGrosze: 300, returnedGrosze })

test.each([
  ['a piece with its part of the service', [soups, cake], service(), { soups: 1 }, 38, 138],
  ['no more service than is left', [soups, cake], service(280), { soups: 1 }, 20, 120],
  ['a service that is given back already', [soups, cake], service(300), { soups: 1 }, 0, 100],
  ['halves go up', [line('sweet', 2, 1)], undefined, { sweet: 1 }, 0, 1],
  [
    'the last piece is worth what is left',
    [line('soups', 3, 299, 2)],
    undefined,
    { soups: 1 },
    0,
    100,
  ],
  ['never more than it cost', [line('sweet', 2, 1, 1)], undefined, { sweet: 1 }, 0, 0],
  ['all of it', [soups, cake], service(), { soups: 3, cake: 1 }, 300, 1099],
  ['what was free', [line('gift', 1, 0)], service(), { gift: 1 }, 0, 0],
])('%s', (_case, lines, serviceCharge, chosen, share, total) => {
  const value = correctionValue({ lines, serviceCharge }, new Map(Object.entries(chosen)))
  expect(value).toEqual({ service: share, total })
})
