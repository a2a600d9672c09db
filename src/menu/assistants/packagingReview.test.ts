/*
 * Checks how ticks turn a proposal into the input that is sent: what is dropped, how places are
 * counted again and when the bag goes along. All cases share one proposal and differ in their
 * ticks, save the last, which also swaps the bag.
 */
import { expect, test } from 'vitest'
import { linkedGroups, packagingInput, type PackagingTicks } from './packagingReview'
import type { PackagingAiResult } from './records'

const proposal: PackagingAiResult = {
  products: [
    { productId: 'bag', name: 'Torba', unit: 'szt' },
    { name: 'Pojemnik', unit: 'karton' },
    { name: 'Folia', unit: 'rolka' },
  ],
  groups: [
    { categoryId: 'soups', category: 'Zupy', items: [{ productIndex: 1, qty: 1 }] },
    {
      categoryId: 'mains',
      category: 'Dania',
      items: [
        { productIndex: 1, qty: 1 },
        { productIndex: 2, qty: 2 },
      ],
    },
  ],
  bag: { productIndex: 0, qty: 1 },
  note: '',
}

test('what is left of a proposal is counted anew', () => {
  // Without product 1 the soups have nothing left and drop out, while the mains keep product 2.
  // The kept places are 0 and 2, so product 2 is now at place 1.
  const ticks = { products: [true, false, true], groups: [true, true], bag: true }
  expect(linkedGroups(proposal, ticks).map(({ category }) => category)).toEqual(['Dania'])
  expect(packagingInput(proposal, ticks)).toEqual({
    products: [
      { productId: 'bag', name: 'Torba', unit: 'szt' },
      { name: 'Folia', unit: 'rolka' },
    ],
    groups: [{ categoryId: 'mains', items: [{ productIndex: 1, qty: 2 }] }],
    bag: { productIndex: 0, qty: 1 },
  })
})

test.each<[string, PackagingTicks]>([
  ['its product is not wanted', { products: [false, true, true], groups: [true, true], bag: true }],
  ['it is not wanted itself', { products: [true, true, true], groups: [true, true], bag: false }],
])('there is no bag when %s', (_, ticks) => {
  const input = packagingInput(proposal, ticks)
  // The key itself must be missing; a bag set to null or undefined would fail here.
  expect(input).not.toHaveProperty('bag')
  // The proposal says karton, which is not among the known units, so szt takes its place.
  expect(input.products.find(({ name }) => name === 'Pojemnik')?.unit).toBe('szt')
})

test('a bag that is no product of the list is not sent', () => {
  const ticks = { products: [true, true, true], groups: [false, false], bag: true }
  // There is no tick at place 7, so the bag counts as unwanted and never gets the place -1.
  const input = packagingInput({ ...proposal, bag: { productIndex: 7, qty: 1 } }, ticks)
  expect(input).not.toHaveProperty('bag')
  expect(input.groups).toEqual([])
})
