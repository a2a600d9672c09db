/*
 * Checks which first and last day come out of useAbsenceDays after a person's choices, above all
 * where a choice lies outside the limits.
 */
import { expect, test } from 'vitest'
import { useAbsenceDays } from './useAbsenceDays'

/**
 * Near the turn of the year on purpose: the limits become 2026-12-31 and 2027-03-05.
 */
const today = '2027-01-02'

test.each([
  ['only the first day', {}, ['2027-01-05', '2027-01-05']],
  ['until another day', { isOneDay: false, until: '2027-01-08' }, ['2027-01-05', '2027-01-08']],
  ['until nothing', { isOneDay: false, until: '' }, ['2027-01-05', '2027-01-05']],
  [
    'until before it begins',
    { isOneDay: false, until: '2027-01-01' },
    ['2027-01-05', '2027-01-05'],
  ],
  ['for too long', { isOneDay: false, until: '2027-06-01' }, ['2027-01-05', '2027-02-04']],
  ['from too late', { isOneDay: false, from: '2027-09-01' }, ['2027-03-05', '2027-03-05']],
  ['from too long ago', { from: '2026-12-24' }, ['2026-12-31', '2026-12-31']],
  ['from nothing', { from: '' }, ['2027-01-05', '2027-01-05']],
  [
    'from earlier, with its end kept',
    { isOneDay: false, until: '2027-01-08', from: '2027-01-04' },
    ['2027-01-04', '2027-01-08'],
  ],
])('somebody is away %s', (_, chosen, [from, to]) => {
  const days = useAbsenceDays(today, '2027-01-05')
  // Assigned in the written order, through the setters. In the last row the end is therefore set
  // before the earlier beginning, which must keep it.
  Object.assign(days, chosen)
  expect([days.from, days.to]).toEqual([from, to])
})
