/*
 * Checks which tab opens for a requested view, with sales in place of unknown or forbidden ones.
 */
import { expect, test } from 'vitest'
import { openingTab } from './statsTabs'

test.each([
  ['labor', true, 'labor'],
  ['labor', false, 'sales'],
  ['waiter', false, 'sales'],
  ['buffet', false, 'buffet'],
  ['xyz', true, 'sales'],
  ['', true, 'sales'],
])('an address that asks for "%s" opens, for an owner (%s), %s', (view, isOwner, tab) => {
  expect(openingTab(view, isOwner)).toBe(tab)
})
