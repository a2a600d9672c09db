/*
 * Checks what the balance says in words: when a function is short or has a surplus, how many
 * people that makes, and whom to ask. `adviceOn` fills in a balance around the few figures a case
 * names and gives the advice as one text. Real Polish labels are loaded first, since the sentences
 * are compared word for word.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test, vi } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { balanceAdvice, balanceVerdict } from './advice'
import type { BalanceFunction, BalancePerson, StaffingBalance } from './records'

// Outside a browser there is no `document`, so one with just a language stands in.
vi.stubGlobal('document', { documentElement: { lang: 'pl' } })
const labels = useLabels()
beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

const hour = 60
const norm = 160 * hour

/**
 * All zero, so that a case names only what matters to it.
 */
const kitchen: BalanceFunction = {
  skill: 'kitchen',
  net: 0,
  open: 0,
  over: 0,
  reserve: 0,
  under: 0,
  free: 0,
}
/**
 * `under` and `free` are given in hours here and kept in minutes.
 */
const person = (
  name: string,
  skills: BalancePerson['skills'],
  { under = 0, free = 0 },
): BalancePerson => ({
  userId: name,
  name,
  skill: skills[0] ?? 'waiter',
  skills,
  overBy: {},
  under: under * hour,
  free: free * hour,
})

/**
 * Function figures are taken as they are, in minutes. Lines are joined, so a pattern with both
 * anchors covers the whole advice.
 */
function adviceOn(
  functions: Partial<BalanceFunction>[],
  people: BalancePerson[] = [],
  anyShifts = true,
) {
  const balance: StaffingBalance = {
    normMinutes: norm,
    anyShifts,
    unplannedDays: 0,
    functions: functions.map((one) => ({ ...kitchen, ...one })),
    people,
  }
  return balanceAdvice(labels, balance).join('\n')
}

// The limit is 32 hours, a fifth of 160, and reaching it already counts.
test.each([
  [-40, 'short'],
  [-32, 'short'],
  [-31.9, 'ok'],
  [31.9, 'ok'],
  [32, 'surplus'],
])('%s hours beside a full time of 160 are %s', (hours, verdict) => {
  expect(balanceVerdict(hours * hour, norm)).toBe(verdict)
})

// 80 of 160 hours is half a post and makes one person; 176 is 1.1 and still one; 400 is 2.5 and
// makes three.
test.each([
  [-79, /^Ludzi jest tylu/],
  [-80, /^Kuchnia: potrzeba jeszcze 1\u00a0osoby — brakuje 0,5 etatu\.$/],
  [-176, /jeszcze 1\u00a0osoby — brakuje 1,1 etatu/],
  [-400, /potrzeba jeszcze 3\u00a0osób — brakuje 2,5 etatu/],
  [320, /^Kuchnia: ludzi jest za dużo o 2\u00a0osoby — zostaje 2,0 etatu\.$/],
])('of %s hours the owner reads how many people they are', (hours, sentence) => {
  expect(adviceOn([{ net: hours * hour }])).toMatch(sentence)
})

// Basia has 25 hours to spare and Kasia 10. Piotr is left out despite his 90, as the kitchen is
// his main function, and Kuba can't do it.
test('whoever can do it already is asked first, the one with most hours to spare before others', () => {
  const people = [
    person('Piotr', ['kitchen'], { under: 90 }),
    person('Kasia', ['waiter', 'kitchen'], { free: 10 }),
    person('Basia', ['bar', 'kitchen'], { under: 5, free: 20 }),
    person('Kuba', ['courier'], { under: 80 }),
  ]
  expect(adviceOn([{ net: -40 * hour }], people)).toBe(
    'Kuchnia: zapytaj tych, którzy to umieją i mają wolne godziny — Basia, Kasia.',
  )
})

// Kuba (8) and Basia (5) lack hours of their own, so they precede Kasia, whose 50 are merely free.
// Iga has none and isn't named.
test('where nobody can, somebody learns it who is paid anyway', () => {
  const people = [
    person('Kasia', ['waiter'], { free: 50 }),
    person('Basia', ['bar'], { under: 5 }),
    person('Kuba', ['courier'], { under: 8 }),
    person('Iga', ['courier'], {}),
  ]
  expect(adviceOn([{ net: -40 * hour, free: 12 * hour }], people)).toBe(
    'Kuchnia: dodaj tę funkcję komuś, kto ma wolne godziny, np. Kuba, Basia, Kasia.\n' +
      'Kuchnia: zlecenia i B2B mają jeszcze 12 h do wzięcia.',
  )
})

// The 10 open hours of the second case stay below the limit of 32, so no advice is expected at
// all.
test.each([
  ['shifts nobody can take although people are free', { open: 600, under: 900 }, /Przeszkadzają/],
  ['a few open shifts', { open: 600, net: -600 }, /^$/],
])('%s', (_, balance, sentence) => {
  expect(adviceOn([balance])).toMatch(sentence)
})

// A lack of 320 hours would otherwise call for two people; `anyShifts` being false comes before
// it.
test('of a month without shifts there is nothing to say yet', () => {
  expect(adviceOn([{ net: -320 * hour }], [], false)).toBe(labels.SCHED_BALANCE_EMPTY)
})
