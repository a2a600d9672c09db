/*
 * Checks the English and German texts against the Polish ones: no key twice in a main file, and
 * the same placeholders in each text.
 */
import { expect, test } from 'vitest'
import { polishLabels, supplementLabels } from '../../src/core/i18n/polish/index.ts'
import ownerLabels from '../../src/core/i18n/polish/owner.json'
import english from './english.json'
import englishOwner from './english.owner.json'
import englishFile from './english.json?raw'
import german from './german.json'
import germanFile from './german.json?raw'
import germanOwner from './german.owner.json'

const polish: Record<string, string> = { ...polishLabels, ...supplementLabels, ...ownerLabels }

/** What screens fill in: "%n", "{name}", and "{n|…}" with a form for each number. */
function placesOf(text: string): string[] {
  // For "{n|…}" only the opening "{n|" is kept, so the word forms may differ between languages.
  // Sorting lets a translation put its places in another order.
  return [...text.matchAll(/%[a-z](?![a-z])|\{\w+[|}]/g)].map(([place]) => place).sort()
}

/** Of two, only one would be read. */
test.each([
  ['English', englishFile],
  ['German', germanFile],
])('each %s text stands in its file once', (_language, file) => {
  // Works on the raw file because parsing would already have dropped the duplicate. It relies on
  // keys being indented by two spaces.
  const keys = [...file.matchAll(/^ {2}"(\w+)":/gm)].map(([, key]) => key)
  expect(keys.length).toBeGreaterThan(1000)
  expect(keys.filter((key, place) => keys.indexOf(key) !== place)).toEqual([])
})

test.each([
  ['English', { ...english, ...englishOwner }],
  ['German', { ...german, ...germanOwner }],
])('no %s text loses a name, a number or an hour that its screen fills in', (_language, texts) => {
  // A key that Polish lacks is compared with '?', so it passes only without placeholders.
  const wrong = Object.entries<string>(texts).filter(
    ([key, text]) => placesOf(text).join() !== placesOf(polish[key] ?? '?').join(),
  )
  expect(wrong).toEqual([])
})
