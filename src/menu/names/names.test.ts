/*
 * Covers the names a dish has beside its full one: the kitchen's short name, the warning when that
 * no longer fits, and the name cut for the receipt. Most cases are tables of input and result; the
 * ones on uniqueness share a list of other dishes.
 */
import { expect, test } from 'vitest'
import { shortenForReceipt } from './receiptName'
import {
  assignPreviewShortName,
  deriveShortName,
  isShortNameFree,
  suggestShortName,
} from './shortName'
import { shortNameDrift } from './shortNameDrift'

// A name ends at a comma, slash, spaced dash or connecting word, then after two words. "A la
// carte" stops at "la", "&" counts as a word, and where nothing is left before the comma the whole
// name stays.
test.each([
  ['Tomato soup with basil', 'Tomato soup'],
  ['Fish soup of the week, bread', 'Fish soup'],
  ['Pizza Napoli / large', 'Pizza Napoli'],
  ['Ribeye – well done', 'Ribeye'],
  ['Chili-con-carne', 'Chili-con-carne'],
  ['Krem z dyni', 'Krem'],
  ['A la carte soup', 'A'],
  ['Ham & eggs', 'Ham &'],
  ['Burger 200 g', 'Burger 200'],
  ['  Pizza   roma  ', 'Pizza roma'],
  [', chleb', ', chleb'],
  ['   ', ''],
])('the kitchen would call "%s" "%s"', (name, short) => {
  expect(deriveShortName(name)).toBe(short)
})

test('a short name is given only where no other dish could be meant', () => {
  const others = [
    { id: 'soup', name: 'Tomato soup', shortName: 'Tomato soup' },
    { id: 'roma', name: 'Pizza Roma', shortName: null },
  ]
  expect(suggestShortName('Tomato soup with basil', others)).toBe('')
  // The edited dish is left out of the comparison, or its own stored short name would block it.
  expect(suggestShortName('Tomato soup with basil', others, 'soup')).toBe('Tomato soup')
  expect(suggestShortName('Pizza Napoli', others)).toBe('Pizza Napoli')
  // "Pizza" could also mean Pizza Roma. A dish whose full name is just "Pizza" may still have it,
  // as the next line shows.
  expect(isShortNameFree('Pizza', 'Pizza Napoli', others)).toBe(false)
  expect(suggestShortName('Pizza', others)).toBe('Pizza')
  expect(isShortNameFree('PIZZA ROMA', 'Pizza Roma extra', others)).toBe(false)
  expect(suggestShortName('Burger 200 g', others)).toBe('')
})

test('in a drafted card nobody gets a short name that an earlier dish has', () => {
  const list = ['Zupa dnia', 'Zupa z dyni', 'Zupa z dyni', 'Krem z dyni', 'Krem z pora'].map(
    (name) => ({ name }),
  )
  const given = list.map(({ name }) => assignPreviewShortName(name, null, list))
  expect(given).toEqual(['Zupa dnia', null, null, null, null])
  // The name given is trimmed and noted in the list, which is why the next dish can't have "Por"
  // any more. The order of these calls matters.
  expect(assignPreviewShortName('Krem z pora', ' Por ', list)).toBe('Por')
  expect(assignPreviewShortName('Krem z dyni', 'Por', list)).toBeNull()
})

test.each([
  ['Naleśniki z serem', 'Naleśniki', null],
  ['Naleśniki domowe', 'Nalesniki', null],
  ['Placki ziemniaczane', 'Placki dnia', 'word'],
  ['Placki ziemniaczane', 'Naleśniki', 'first'],
  ['Burger', 'Bu', 'first'],
  ['Борщ', 'Суп', null],
  ['Burger', '', null],
])('"%s" with the short name "%s" warns: %s', (name, short, drift) => {
  expect(shortNameDrift(name, short)).toBe(drift)
})

/**
 * It has 79 characters, so a limit of 80 leaves it whole. At 56 the last blank comes after "and",
 * which is then dropped as a loose end.
 */
const chicken = 'Grilled chicken breast with roasted vegetables and garlic sauce and fresh herbs'
// The x's have no blank in the last third of the limit, so that name is cut in mid-word at exactly
// 56 characters.
test.each([
  [chicken, 56, 'Grilled chicken breast with roasted vegetables'],
  [chicken, 60, 'Grilled chicken breast with roasted vegetables and garlic'],
  [chicken, 80, chicken],
  [
    'Tagliatelle with mushrooms, cream, parmesan, and a little truffle oil on top',
    56,
    'Tagliatelle with mushrooms, cream, parmesan',
  ],
  [`Danie ${'x'.repeat(70)}`, 56, `Danie ${'x'.repeat(50)}`],
])('"%s" has a receipt name of at most %i characters', (name, limit, printed) => {
  expect(shortenForReceipt(name, limit)).toBe(printed)
})
