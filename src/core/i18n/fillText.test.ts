/*
 * Checks that the first occurrence alone is filled, in whatever order the texts come, and that
 * "$&" or a placeholder inside a text stays literal.
 */
import { expect, test } from 'vitest'
import { fillText } from './fillText'

test.each([
  ['Stolik %s', { '%s': "Bar $& $1 $' Grill" }, "Stolik Bar $& $1 $' Grill"],
  ['{name}: {dish}', { '{name}': 'Gość {dish}', '{dish}': 'żurek' }, 'Gość {dish}: żurek'],
  ['Kup: od %a do %b', { '%b': '15.03', '%a': '14.03' }, 'Kup: od 14.03 do 15.03'],
  ['%s i %s', { '%s': 'Ola' }, 'Ola i %s'],
  ['Bez miejsc', { '%s': 'Ola' }, 'Bez miejsc'],
])('%s with %j', (label, texts, filled) => {
  expect(fillText(label, texts)).toBe(filled)
})
