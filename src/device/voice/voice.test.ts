/*
 * Covers the small helpers behind voice input: capitals in dictated text, language tags, whether a
 * device can listen through pauses, and which field receives dictation.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { canListenContinuously } from './listening/canListenContinuously'
import { capitalizeSentences } from './dictation/capitalizeSentences'
import {
  dictationTarget,
  registerDictationTarget,
  unregisterDictationTarget,
} from './dictation/dictationTarget'
import { speechLangTag } from './speechLangTag'

afterEach(() => vi.unstubAllGlobals())

// A capital follows a full stop, exclamation or question mark plus a space; an ellipsis, a colon
// or the point inside "a.b" starts no sentence.
test.each([
  ['ok. dalej! tak? nie', 'Ok. Dalej! Tak? Nie'],
  ['  żurek. łosoś', '  Żurek. Łosoś'],
  ['czekaj… a potem: nic', 'Czekaj… a potem: nic'],
  ['stolik a.b', 'Stolik a.b'],
  ['', ''],
])('dictated "%s" is written "%s"', (heard, written) => {
  expect(capitalizeSentences(heard)).toBe(written)
})

// "en" comes from the fixed table whatever the browser prefers. "sv" takes the first preferred tag
// that starts with "sv-", so sv-FI and not sv-SE. "fi" matches no preference and gets its likely
// region, and "??" is no valid locale and comes back unchanged.
test.each([
  ['en', 'en-US'],
  ['UK', 'uk-UA'],
  ['en-GB', 'en-GB'],
  ['sv', 'sv-FI'],
  ['fi', 'fi-FI'],
  ['??', '??'],
])('recognisers know %s as %s', (code, tag) => {
  vi.stubGlobal('navigator', { languages: ['pl-PL', 'sv-FI', 'sv-SE'] })
  expect(speechLangTag(code)).toBe(tag)
})

/**
 * The same user agent serves two cases, so only the number of touch points tells the tablet from
 * the desktop.
 */
const macintosh = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)'
test.each([
  ['a desktop', macintosh, 0, true],
  ['a tablet that calls itself one', macintosh, 5, false],
  ['a phone', 'Mozilla/5.0 (Linux; Android 14; Pixel 8)', 5, false],
])('%s listens through pauses: %s, %i touch points, %s', (_, userAgent, maxTouchPoints, does) => {
  vi.stubGlobal('navigator', { userAgent, maxTouchPoints })
  expect(canListenContinuously()).toBe(does)
})

test('the microphone drives the field shown last, then the one before it again', () => {
  const note = vi.fn()
  const message = vi.fn()
  registerDictationTarget(note)
  registerDictationTarget(message)
  expect(dictationTarget.value).toBe(message)
  unregisterDictationTarget(message)
  expect(dictationTarget.value).toBe(note)
  unregisterDictationTarget(note)
  expect(dictationTarget.value).toBe(null)
})
