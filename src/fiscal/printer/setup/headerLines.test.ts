/*
 * Checks how signs are stripped, read left to right: "&&&b" first gives "&", then loses "&b".
 */
import { expect, test } from 'vitest'
import { headerLines } from './headerLines'

test.each([
  ['&bBar && Grill&c\n\n  ul. Prosta 1 ', ['Bar & Grill', 'ul. Prosta 1']],
  ['R&&B', ['R&B']],
  ['&&&bKuchnia & bar', ['&Kuchnia & bar']],
  [undefined, []],
])('the header %j has the lines %j', (text, lines) => {
  expect(headerLines(text)).toEqual(lines)
})
