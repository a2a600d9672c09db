/*
 * Checks the whole greeting, word for word in Polish, for an owner and for a cook. Each case lays
 * its changes over the same owner, so a row names just what differs.
 */
import { expect, test } from 'vitest'
import { polishLabels, supplementLabels } from '@/core/i18n/polish'
import { greetingText } from './greeting'

const labels = { ...supplementLabels, ...polishLabels } as Parameters<typeof greetingText>[0]
/**
 * 7 steps less 2 done leave the 5 of the sentence below; the blank after the name has to be
 * trimmed away.
 */
const owner = {
  firstName: 'Ola ',
  isOwner: true,
  view: { mode: 'todo' as const, done: 2, total: 7 },
  nextTitle: 'Karta dań',
  leftBefore: null,
}
const left = 'Zanim otworzymy lokal, zostało jeszcze 5\u00a0rzeczy do przygotowania.'
const goOn = 'Dzisiaj kontynuujemy od: Karta dań.'

// A count of 7 before against 5 now says that 2 are gone; 3 before would give -2, which is held at
// 0 and drops the sentence.
test.each([
  ['the first time', {}, `Dzień dobry, Ola. ${left} ${goOn}`],
  [
    'with less left than before',
    { leftBefore: 7 },
    `Dzień dobry, Ola. Od ostatniego razu ubyły 2\u00a0rzeczy. ${left} ${goOn}`,
  ],
  ['with more left than before', { leftBefore: 3 }, `Dzień dobry, Ola. ${left} ${goOn}`],
  [
    'when the venue can open',
    { firstName: null, view: { mode: 'ready' as const, done: 7, total: 7 } },
    'Dzień dobry. Wszystko gotowe. Możesz otworzyć lokal dla gości.',
  ],
  [
    'for a cook',
    { isOwner: false, view: { mode: 'todo' as const, done: 0, total: 1 }, nextTitle: '' },
    'Dzień dobry, Ola. Zostaje Ci 1\u00a0rzecz.',
  ],
])('the greeting %s', (_when, change, text) => {
  expect(greetingText(labels, { ...owner, ...change })).toBe(text)
})
