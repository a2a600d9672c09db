/*
 * Runs the rules of both reports over one table of possible check answers. A row holds the check,
 * then for the daily and the shift report whether it can be printed and a piece of its hint. A row
 * names only what differs from a closed venue that has sold something and whose opening length
 * isn't known.
 */
import { expect, test } from 'vitest'
import { polishLabels, supplementLabels } from '@/core/i18n/polish'
import type { FiscalReportCheck } from './records'
import { canPrintDaily, canPrintShift, dailyHint, shiftHint } from './reportRules'

const labels = { ...supplementLabels, ...polishLabels } as Parameters<typeof dailyHint>[1]
const nothing = 'Od ostatniego raportu nic nie sprzedano.'

test.each<[Partial<FiscalReportCheck> | undefined, [boolean, string], [boolean, string]]>([
  [undefined, [true, ''], [true, '']],
  [{}, [true, ''], [true, '']],
  [{ sales: false }, [false, nothing], [false, nothing]],
  [{ open: true, until: '22:00' }, [false, 'Lokal jest otwarty do 22:00.'], [true, '']],
  [{ open: true }, [false, 'W godzinach otwarcia'], [true, '']],
  [{ openMinutesToday: 481 }, [true, ''], [true, '']],
  [{ openMinutesToday: 480 }, [true, ''], [false, 'działa tylko 8 godz., więc']],
  [{ openMinutesToday: 450 }, [true, ''], [false, 'działa tylko 7 godz. 30 min, więc']],
])('%j: daily report %j, shift report %j', (given, daily, shift) => {
  const check = given && { open: false, sales: true, openMinutesToday: null, ...given }
  expect(canPrintDaily(check)).toBe(daily[0])
  expect(dailyHint(check, labels)).toContain(daily[1])
  expect(canPrintShift(check)).toBe(shift[0])
  expect(shiftHint(check, labels)).toContain(shift[1])
  // An expected '' is contained in any text, so only this line proves that a permitted daily
  // report has no hint.
  expect(!dailyHint(check, labels)).toBe(daily[0])
})
