/*
 * Checks the wording of production cards together with the normalizers that feed it: raw planner
 * values go through the normalize functions first, and their result goes into the text functions.
 * The expected texts are Polish, and clock times are read in the Warsaw zone.
 */
import { expect, test } from 'vitest'
import type { Labels } from '@/core/i18n/labels'
import { polishLabels, supplementLabels } from '@/core/i18n/polish'
import {
  dueAtText,
  fromFridgeText,
  prepPartLabel,
  relativeInText,
  shortfallItemsText,
  stripBuffetNote,
  toCookText,
} from './productionTexts'
import { carriedOpenLabel } from '@/station/stationTexts'
import { normalizeBuffetSources, normalizeFromFridge, normalizeShortfall } from './productionFields'

const labels = { ...polishLabels, ...supplementLabels } as unknown as Labels
const warsaw = 'Europe/Warsaw'
/** Numbers and units are joined by a space that doesn't break. */
const plain = (text: string) => text.replaceAll('\u00a0', ' ')

// Twenty seconds round to 0 and are raised to 1 minute. 59.6 rounds to 60 before hours are split
// off, so it reads as one hour and not as "60 min".
test.each([
  [20 / 60, 'za 1 min'],
  [59.4, 'za 59 min'],
  [59.6, 'za 1 godz.'],
  [125, 'za 2 godz. 5 min'],
])('%d minutes ahead is "%s"', (minutes, text) => {
  expect(relativeInText(labels, minutes * 60_000)).toBe(text)
})

// Warsaw is two hours ahead of UTC in July, so 12:30Z is shown as 14:30.
test('times are those of the clock on the venue’s wall', () => {
  const due = Date.parse('2025-07-04T12:30:00Z')
  expect(dueAtText(labels, due, due - 25 * 60_000, warsaw)).toBe('na 14:30 (za 25 min)')
  const dinner = { id: '1', name: 'Kolacja', time: '2025-07-04T17:00:00Z' }
  expect(carriedOpenLabel(dinner, warsaw)).toBe('Kolacja · 19:00')
  // The name already holds the time, so it isn't added a second time.
  expect(carriedOpenLabel({ id: '2', name: 'Obiad 13:00', time: '13:00' }, warsaw)).toBe(
    'Obiad 13:00',
  )
})

test('what lies in the fridge is not cooked again', () => {
  // The quantity arrives as text and is turned into a number; the date is cut from the front of
  // the timestamp.
  const fridge = normalizeFromFridge({ qty: '2500', storedDay: '2025-03-07T20:00:00Z' })
  expect(plain(fromFridgeText(labels, {}, fridge, 'g'))).toBe('z lodówki: 2,5 kg (z 07.03)')
  // 2000 planned less 2500 in the fridge would be -500, which is held at 0.
  expect(plain(toCookText(labels, {}, fridge, 2000, 'g'))).toBe('do zrobienia: 0 g')
  expect(fromFridgeText(labels, {}, normalizeFromFridge({ qty: 0 }), 'g')).toBe('')
})

test('two missing ingredients are named, the others counted', () => {
  // Butter with nothing missing and the null entry drop out. The entry without a name stays and is
  // the one that is counted.
  const items = normalizeShortfall([
    { name: 'śmietana', missing: 2000, unit: 'ml' },
    { name: 'masło', missing: 0, unit: 'g' },
    { name: 'kminek', missing: 5, unit: 'g' },
    { missing: 1 },
    null,
  ])
  expect(plain(shortfallItemsText(labels, {}, items ?? []))).toBe(
    'śmietana 2 l, kminek 5 g i jeszcze 1',
  )
})

test.each([
  ['Przygotowania (sos)', 'przygotowania (sos)'],
  ['sos', 'przygotowania (sos)'],
  ['sos (łagodny)', 'przygotowania (sos (łagodny))'],
  ['przygotowania', 'przygotowania'],
  ['przygotowania (Przygotowania)', 'przygotowania'],
])('the part "%s" is "%s"', (name, text) => {
  expect(prepPartLabel(labels, name)).toBe(text)
})

test('a note says nothing that stands beside it', () => {
  expect(stripBuffetNote(' Na ciepło · Bufet: Lunch, 40 os.', true)).toBe('Na ciepło')
  expect(stripBuffetNote('Bufet: Lunch', true)).toBe('')
  expect(stripBuffetNote('Bufet: Lunch', false)).toBe('Bufet: Lunch')
  // Labels are trimmed before they are compared, so both weddings are one source; an entry without
  // a kind is taken for a buffet.
  const wedding = { kind: 'event', label: ' Wesele ' }
  expect(
    normalizeBuffetSources([wedding, { ...wedding, label: 'Wesele' }, { label: 'Lunch' }]),
  ).toEqual([
    { kind: 'event', label: 'Wesele' },
    { kind: 'buffet', label: 'Lunch' },
  ])
})
