/*
 * Checks the rules behind the employment card without a browser or a server. Stored cards are
 * turned into forms, changed, compared and turned into request bodies; skills and weekday rules go
 * through their own helpers, and terms are read back as one line of Polish text. The cases share
 * one card, which is copied with changes and never altered.
 */
import { expect, test } from 'vitest'
import { polishLabels } from '@/core/i18n/polish'
import type { Labels } from '@/core/i18n/labels'
import type { EmploymentCard, EmploymentTerms } from '../records'
import { changedParts, employmentForm, employmentInput, type AgreedTerms } from './employmentForm'
import { knownSkills, skillList, withAlso, withMain } from './knownSkills'
import { termsSummary } from './termsTexts'
import { lacksHours, withRule } from './weeklyRules'

const labels = polishLabels as unknown as Labels

/**
 * An employment contract with part time, a time system and both age marks set, so that a change of
 * contract or age has something to clear.
 */
const current: EmploymentTerms = {
  validFrom: '2026-09-01',
  contract: 'uop',
  fte: 0.75,
  timeSystem: 'equivalent',
  maxWeekHours: null,
  minor: true,
  under16: true,
  hourlyRate: 30,
}
const card: EmploymentCard = {
  current,
  planned: [],
  history: [],
  workFrom: null,
  workUntil: '2027-06-30',
  role: 'kitchen',
  skills: ['kitchen', 'bar', 'waiter'],
  weekly: [{ weekday: 1, kind: 'only', from: 600 }],
  today: '2027-01-02',
  editVersion: 1,
}

// The second value is what must be sent, null for nothing. Hours are rounded and then held within
// 1 and 80: 37.5 gives 38, 0 gives 1, 120 gives 80. Leaving "uop" resets 0.75 to 1 and
// "equivalent" to "basic".
test.each<[Partial<AgreedTerms>, Partial<AgreedTerms> | null]>([
  [{}, null],
  [{ contract: 'uz' }, { contract: 'uz', fte: 1, timeSystem: 'basic', maxWeekHours: null }],
  [{ contract: 'b2b', maxWeekHours: 37.5 }, { maxWeekHours: 38 }],
  [{ contract: 'uz', maxWeekHours: 0 }, { maxWeekHours: 1 }],
  [{ contract: 'uz', maxWeekHours: 120 }, { maxWeekHours: 80 }],
  // Nobody under an employment contract has said how much they want to work.
  [{ maxWeekHours: 20 }, null],
  [{ hourlyRate: 25.555 }, { hourlyRate: 25.56 }],
  [{ hourlyRate: null }, { hourlyRate: null }],
  [{ minor: false }, { minor: false, under16: false }],
])('terms with %j are sent with %j', (change, sent) => {
  const stored = employmentForm(card)
  const form = { ...stored, terms: { ...stored.terms, ...change } }
  const input = employmentInput(form, changedParts(form, stored), '2027-02-01')
  expect(input).toEqual(
    sent ? { terms: expect.objectContaining({ ...sent, validFrom: '2027-02-01' }) } : {},
  )
})

test('only what differs from the stored card is sent, and what somebody mainly does counts', () => {
  const stored = employmentForm(card)
  // The same three skills in another order still differ from the stored ones, because the first is
  // the main one.
  const skills = withMain(stored.skills, 'waiter')
  const form = { ...stored, skills, period: { workFrom: '2027-01-10', workUntil: '' } }
  // The empty last day is sent as null. The empty start of the terms does no harm, since terms
  // aren't among the changed parts.
  expect(employmentInput(form, changedParts(form, stored), '')).toEqual({
    skills: ['waiter', 'kitchen', 'bar'],
    period: { workFrom: '2027-01-10', workUntil: null },
  })
})

test('a new main skill keeps the former one, and the others stand in their usual order', () => {
  const from = knownSkills(['bar', 'waiter'])
  const cook = withMain(from, 'kitchen')
  expect(skillList(cook)).toEqual(['kitchen', 'bar', 'waiter'])
  // The chosen skills replace the others rather than join them, so "bar" goes while the main
  // "kitchen" stays without being chosen.
  expect(skillList(withAlso(cook, ['waiter']))).toEqual(['kitchen', 'waiter'])
  const first = withAlso(knownSkills([]), ['waiter'])
  expect(first.main).toBe('waiter')
  // Once there is a main skill, adding "kitchen" doesn't push it aside, though it comes earlier in
  // the usual order.
  expect(skillList(withAlso(first, ['kitchen']))).toEqual(['waiter', 'kitchen'])
})

test('a weekday has one rule, and hours only where it is about them', () => {
  const off = withRule([{ weekday: 4, kind: 'prefer' }], 1, { kind: 'off' })
  // The new Monday rule goes before Thursday's: the list is kept in weekday order.
  expect(off.map(({ weekday }) => weekday)).toEqual([1, 4])
  const [only] = withRule(off, 1, { kind: 'only' })
  expect(only).toEqual({ weekday: 1, kind: 'only', from: null, to: null })
  expect(only && lacksHours(only)).toBe(true)
  const [until] = withRule(off, 1, { kind: 'only', to: 960 })
  expect(until && lacksHours(until)).toBe(false)
  // A bound that isn't given keeps its former value, so 600 joins the 960 set before.
  expect(withRule(until ? [until] : [], 1, { kind: 'only', from: 600 })).toEqual([
    { weekday: 1, kind: 'only', from: 600, to: 960 },
  ])
  // A null kind takes the rule away, leaving Thursday's.
  expect(withRule(off, 1, { kind: null })).toHaveLength(1)
})

// 0.75 reads as the fraction 3/4, while 0.6 stays a number. Under 16 is said instead of under 18,
// not beside it.
test.each<[Partial<EmploymentTerms>, string]>([
  [{}, 'Umowa o pracę · Etat 3/4 · Równoważny (do 12 h dziennie) · Poniżej 16 lat · 30 zł/godz.'],
  [
    { fte: 0.6, minor: false, hourlyRate: 31.5 },
    'Umowa o pracę · Etat 0.6 · Równoważny (do 12 h dziennie) · 31,5 zł/godz.',
  ],
  [
    { contract: 'uz', maxWeekHours: 20, under16: false },
    'Zlecenie · Najwięcej godzin w tygodniu: 20 · Poniżej 18 lat · 30 zł/godz.',
  ],
  [{ contract: 'b2b', minor: false, hourlyRate: null }, 'B2B · bez stawki'],
])('terms with %j read: %s', (change, text) => {
  expect(termsSummary(labels, { ...current, ...change })).toBe(text)
})
