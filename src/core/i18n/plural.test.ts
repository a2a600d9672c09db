/*
 * Checks the choice of a plural form and the filling of labels with numbers. The first table runs
 * pluralWord over many languages to see which form a number takes; the second runs formatPlural in
 * Polish over blocks and plain places.
 */
import { describe, expect, test } from 'vitest'
import { formatPlural, pluralWord } from './plural'

const venues = '{n|# lokal|# lokale|# lokali}'

describe('plural forms', () => {
  // A category that a language's list lacks takes its "other" index: 1.5 is the third form in
  // Polish but the second in Russian. A million is "many" in French, Italian and Spanish and so
  // takes the second form. The unknown "xx" follows English rules.
  test.each([
    ['pl', [1], [2, 4, 22, 34, 102], [0, 5, 12, 21, 100, 112, 1.5]],
    ['ru', [1, 21, 101], [2, 24, 1.5], [0, 5, 11, 20, 112]],
    ['uk', [1, 21, 101], [2, 24, 1.5], [0, 5, 11, 20, 112]],
    ['cs', [1], [2, 4, 1.5], [0, 5, 22, 100]],
    ['ro', [1], [0, 2, 19, 101, 219, 1.5], [20, 100, 120]],
    ['en', [1], [0, 2, 21, 1.5], []],
    ['de', [1], [0, 2, 21, 1.5], []],
    ['nl', [1], [0, 2, 21, 1.5], []],
    ['it', [1], [0, 2, 21, 1.5, 1e6], []],
    ['es', [1], [0, 2, 21, 1.5, 1e6], []],
    ['tr', [1], [0, 2, 21, 1.5], []],
    ['fr', [0, 1, 1.5], [2, 21, 1e6], []],
    ['pt', [0, 1, 1.5], [2, 21, 1e6], []],
    ['xx', [1], [0, 2], []],
  ])('%s: first for %j, second for %j, third for %j', (language, first, second, third) => {
    const formOf = (number: number) => pluralWord('{n|first|second|third}', number, language)
    expect(first.map(formOf)).toEqual(first.map(() => 'first'))
    expect(second.map(formOf)).toEqual(second.map(() => 'second'))
    expect(third.map(formOf)).toEqual(third.map(() => 'third'))
  })
})

// Text that is no number counts as 0, and a block whose name has no value stays as written. A form
// without "#" gets the number put before it. "%n" leaves "%name" alone because a letter follows.
test.each([
  [venues, { n: 1 }, '1\u00a0lokal'],
  [venues, { n: 22 }, '22\u00a0lokale'],
  [venues, { n: -3 }, '-3\u00a0lokale'],
  [venues, { n: 1234 }, '1234\u00a0lokale'],
  [venues, { n: 1.5 }, '1,5\u00a0lokali'],
  [venues, { n: 'trzy' }, '0\u00a0lokali'],
  [venues, { m: 1 }, venues],
  ['{n|porcja|porcje|porcji}', { n: 5 }, '5\u00a0porcji'],
  ['{n|# porc.}', { n: 5 }, '5\u00a0porc.'],
  [
    '{n} z {m|# pozycji|# pozycji|# pozycji} bez receptury',
    { n: 2, m: 7 },
    '2 z 7\u00a0pozycji bez receptury',
  ],
  ['%n szt. dla %name', { n: 3 }, '3 szt. dla %name'],
  ['%d%, nie więcej niż %max', { d: 10, max: 20.5 }, '10%, nie więcej niż 20,5'],
])('%s with %j', (label, values, text) => {
  expect(formatPlural(label, values, 'pl')).toBe(text)
})

test('the word alone comes without its number', () => {
  expect(pluralWord('Zostało {n|# porcja|# porcje|# porcji}', 3, 'pl')).toBe('porcje')
  expect(pluralWord('porcje', 3, 'pl')).toBe('porcje')
})
