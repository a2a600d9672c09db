/*
 * Checks initials for names with stray blanks, an emoji, one word or none, and the hue worked out
 * from an id.
 */
import { expect, test } from 'vitest'
import { initialsOf, personColor } from './initials'

test.each([
  ['Anna Maria Nowak', 'AN'],
  ['anna', 'A'],
  ['  łukasz   żak ', 'ŁŻ'],
  ['🦊 Lis', '🦊L'],
  ['   ', '?'],
])('the initials of %j are %s', (name, initials) => {
  expect(initialsOf(name)).toBe(initials)
})

test('the colour follows from the id alone', () => {
  // "ab": 97, then (97 × 31 + 98) mod 360.
  expect(personColor('ab')).toBe('hsl(225 45% 42%)')
})
