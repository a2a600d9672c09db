/*
 * Checks on small pieces of markup that isProseField accepts plain text fields and turns down
 * those whose type, name, id or autocomplete hints call for exact input.
 */
import { expect, test } from 'vitest'
import { isProseField } from './proseField'

test.each([
  ['<textarea name="notes"></textarea>', true],
  ['<input name="dish">', true],
  ['<input type="email">', false],
  ['<input name="nip">', false],
  ['<input id="wifiSSID">', false],
  ['<input autocapitalize="none">', false],
  ['<input autocomplete="one-time-code">', false],
])('%s takes sentences: %s', (markup, takesSentences) => {
  const page = new DOMParser().parseFromString(markup, 'text/html')
  const fields = [...page.querySelectorAll('input, textarea')]
  // Comparing whole lists also fails when the markup yields no field at all.
  expect(fields.map(isProseField)).toEqual([takesSentences])
})
