/*
 * Checks which voice is picked for a language tag: exact region first, then the language, and
 * within that group the default, a local one or simply the first.
 */
import { expect, test } from 'vitest'
import { pickVoice } from './voices'

/** Voices such as "en-GB default" or "en_US local". */
const voices = (...names: string[]) =>
  names.map((name) => {
    const [lang] = name.split(' ')
    const marks = { default: name.endsWith('default'), localService: name.endsWith('local') }
    return { name, lang, ...marks } as SpeechSynthesisVoice
  })

// "en-AU" has no exact match and the default voice is German, so the local English voice wins.
test.each([
  ['en-GB', ['en-US default', 'en-GB'], 'en-GB'],
  ['tr-TR', ['en-US default', 'tr_TR'], 'tr_TR'],
  ['en-AU', ['de-DE default', 'en-US', 'en-GB local'], 'en-GB local'],
  ['pl-PL', ['pl-PL', 'pl-PL local', 'pl-PL default'], 'pl-PL default'],
  ['uk-UA', ['en-US default'], undefined],
])('%s is spoken by one of %o', (tag, names, picked) => {
  expect(pickVoice(voices(...names), tag)?.name).toBe(picked)
})
