/*
 * Checks the rules beneath the edit forms without a screen: when two values count as equal, how
 * mergeEdits joins two people's changes on that basis, and which errors staleEditOf accepts as a
 * stale edit.
 */
import { expect, test } from 'vitest'
import { ApiError } from '@/core/api/errors'
import { sameEditValue } from './editValue'
import { mergeEdits } from './mergeEdits'
import { staleEditOf } from './staleEdit'

// Zeros are cut at the front and at the end of a fraction only, so "-0,50" equals -0.5 but "100"
// isn't 1. "1e3" and "+5" don't fit the number pattern and stay text.
test.each([
  ['5', ' 05 ', true],
  ['5,0', 5, true],
  ['-0,50', -0.5, true],
  ['100', 100, true],
  ['100', 1, false],
  ['1e3', 1000, false],
  ['+5', 5, false],
  ['', null, true],
  [[], undefined, true],
  [{}, '  ', true],
  [{ note: '' }, {}, false],
  [false, null, false],
  [['b', 'a'], ['a', 'b'], true],
  [['a', 'a'], ['a'], false],
  [{ a: 1, b: '2' }, { b: 2, a: '1' }, true],
  // Barcodes that differ in a digit beyond those that a number keeps.
  ['59012341234512345678', '59012341234512345679', false],
  ['059012341234512345678', '59012341234512345678', true],
])('%j and %j are the same to whoever typed them: %s', (one, other, same) => {
  expect(sameEditValue(one, other)).toBe(same)
})

test('two people lose nothing of what either of them changed', () => {
  const base = { name: 'Mąka', min: '5', pack: '1', tags: ['a', 'b'], note: '' }
  const mine = { name: 'Mąka 650', min: '7', pack: '1', tags: ['b', 'a'], note: 'sucha' }
  const theirs = { name: 'Mąka', min: '9', pack: '10', tags: ['a', 'c'], note: ' sucha ' }
  // Both changed min, so mine stays and is named. My tags are only reordered, which is no change,
  // so theirs win. Both wrote the same note apart from spaces, which is no conflict.
  expect(mergeEdits(base, mine, theirs)).toEqual({
    merged: { name: 'Mąka 650', min: '7', pack: '10', tags: ['a', 'c'], note: 'sucha' },
    conflicts: ['min'],
  })
})

test.each([
  ['one of them changed the kind', { kind: 'dish', chosen: 'soup' }, { price: 5 }, []],
  ['both chose in the same kind', { chosen: 'soup' }, { chosen: 'stew' }, ['chosen']],
  [
    'one chose what the other’s kind doesn’t know',
    { chosen: 'soup' },
    { kind: 'category', chosen: 'soups' },
    ['chosen', 'kind'],
  ],
  [
    'what belongs to the price belongs to the kind, too',
    { price: 5 },
    { kind: 'category', unit: '%' },
    ['kind', 'unit', 'price'],
  ],
])('fields that belong together stay so when %s', (_, mine, theirs, open) => {
  const base = { kind: 'dish', chosen: '', unit: 'zł', price: 1 }
  // The groups overlap, so a conflict can travel. With my price and their kind and unit, the last
  // group opens unit and price; in the next round unit pulls in kind. chosen is equal on both
  // sides and stays out.
  const together = [
    ['kind', 'chosen'],
    ['kind', 'unit'],
    ['unit', 'price'],
  ] as const
  const { conflicts } = mergeEdits(base, { ...base, ...mine }, { ...base, ...theirs }, together)
  // Sorted, because conflicts come in the order they were found.
  expect(conflicts.toSorted()).toEqual(open.toSorted())
})

test.each([
  [409, 'STALE_EDIT', { version: 3, current: { id: 'a' } }, true],
  [409, 'STALE_EDIT', { version: 3 }, false],
  [409, 'STALE_EDIT', null, false],
  [409, 'PRODUCT_HAS_STOCK', { version: 3, current: {} }, false],
  [500, 'STALE_EDIT', { version: 3, current: {} }, false],
])('%d %s with %j is a stale edit: %s', (status, code, data, isStale) => {
  expect(staleEditOf(new ApiError(status, code, data)) !== null).toBe(isStale)
})
