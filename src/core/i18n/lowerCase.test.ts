import { afterEach, expect, test, vi } from 'vitest'
import { toPageLowerCase } from './lowerCase'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['tr', 'ISI', 'ısı'],
  ['pl', 'ŻURek I', 'żurek i'],
  ['no_such', 'BAR', 'bar'],
])('a page in %s', (lang, text, lowered) => {
  vi.stubGlobal('document', { documentElement: { lang } })
  expect(toPageLowerCase(text)).toBe(lowered)
})
