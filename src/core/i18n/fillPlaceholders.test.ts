/*
 * Checks that places are filled in one pass: the "%h" put in for "%n" stays, and an empty text
 * still counts.
 */
import { expect, test } from 'vitest'
import { fillPlaceholders } from './fillPlaceholders'

test.each([
  ['%d: tylko %h', { d: 'pon.' }, 'pon.: tylko %h'],
  ['%n i %n, %H, %1, 100%', { n: '%h', h: 'x' }, '%h i %h, %H, %1, 100%'],
  ['%n wieczorem', { n: '' }, ' wieczorem'],
  [undefined, { n: 'x' }, ''],
])('%s with %j', (label, texts, filled) => {
  expect(fillPlaceholders(label, texts)).toBe(filled)
})
