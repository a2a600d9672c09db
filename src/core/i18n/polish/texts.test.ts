/*
 * Checks the wording of the Polish dictionary files themselves. They are flattened into one list
 * of file, key and text, over which one test looks for faults of form and the other for keys that
 * stand twice.
 */
import { expect, test } from 'vitest'

/**
 * The pattern takes in subfolders, so a new JSON file is checked without being listed here.
 */
const files = Object.entries(
  import.meta.glob<Record<string, string>>('./**/*.json', { eager: true, import: 'default' }),
)
const texts = files.flatMap(([file, labels]) =>
  Object.entries(labels).map(([key, text]) => ({ file, key, text })),
)

const pluralBlock = /\{\w+\|([^{}]*)\}/g

function faultsOf(text: string): string[] {
  const blocks = [...text.matchAll(pluralBlock)].map(([, forms = '']) => forms.split('|'))
  // With whole blocks and plain places taken out, a brace or bar that remains belongs to a block
  // left open, as in "{n|# lokal".
  const rest = text.replace(pluralBlock, '').replace(/\{\w+\}/g, '')
  const faults = {
    'is empty or has a blank at its end': text === '' || text !== text.trim(),
    'has a doubled blank': / {2}/.test(text),
    'has markup': /<\/?[a-z]|&#?\w+;/i.test(text),
    'has a block that is not closed': /[{}|]/.test(rest),
    'has a plural block without one or three forms': blocks.some(
      (forms) => forms.length !== 1 && forms.length !== 3,
    ),
    'has a plural form without its number': blocks.flat().some((form) => !form.includes('#')),
  }
  return Object.entries(faults).flatMap(([fault, found]) => (found ? [fault] : []))
}

test('every text can be shown as it stands, and its numbers filled in', () => {
  // Without a lower bound, a pattern that matched no files would let the test pass on an empty
  // list.
  expect(texts.length).toBeGreaterThan(6900)
  const faulty = texts.flatMap(({ key, text }) =>
    faultsOf(text).map((fault) => `${key} ${fault}: ${text}`),
  )
  expect(faulty).toEqual([])
})

test('each text stands in one file; the owner’s may repeat one, in the same words', () => {
  const first = new Map<string, string>()
  // The owner's texts go last, so that a shared key is met first in the other file and the
  // repetition is counted where it is allowed.
  const repeated = texts
    .toSorted((one, other) => Number(isOwners(one.file)) - Number(isOwners(other.file)))
    .filter(({ file, key, text }) => {
      const before = first.get(key)
      first.set(key, text)
      return before !== undefined && !(isOwners(file) && before === text)
    })
  expect(repeated).toEqual([])
})

function isOwners(file: string): boolean {
  return file.endsWith('/owner.json')
}
