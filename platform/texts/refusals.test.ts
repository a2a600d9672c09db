/*
 * Searches the server's source text for refusal codes and checks that each has a readable Polish
 * text. A code counts as bare when errorText gives it back unchanged.
 */
import { expect, test } from 'vitest'
import { errorText } from '../../src/core/api/errorText.ts'
import type { Labels } from '../../src/core/i18n/labels.ts'
import { polishLabels, supplementLabels } from '../../src/core/i18n/polish/index.ts'
import ownerLabels from '../../src/core/i18n/polish/owner.json'

/**
 * Loaded as raw text, without the tests, so codes are found even in branches that no test runs.
 */
const sources = import.meta.glob<string>(['../**/*.ts', '!../**/*.test.ts'], {
  eager: true,
  query: '?raw',
  import: 'default',
})

/** Screens ask or explain by themselves instead of showing these. */
const answeredOtherwise = ['FISCAL_DEVICE_NOT_INSPECTABLE', 'QTY_NEEDS_CONFIRM']

test('nobody reads the bare code of a refusal', () => {
  const labels = { ...polishLabels, ...supplementLabels, ...ownerLabels } as Labels
  const codes = Object.values(sources).flatMap((source) =>
    [...source.matchAll(/(?:Refusal\(\s*\d+,|(?:textOf|choiceOf)\([^)]*,)\s*'([A-Z_]+)'/g)].map(
      ([, code = '']) => code,
    ),
  )
  // Guards the pattern: if it stopped matching, an empty list would pass unnoticed.
  expect(codes.length).toBeGreaterThan(200)
  const bare = [...new Set([...codes, 'INTERNAL_ERROR'])].filter(
    (code) => errorText(labels, code) === code,
  )
  // Must match exactly and in sorted order, so an exception that gains a text has to leave the
  // list.
  expect(bare.sort()).toEqual(answeredOtherwise)
})
