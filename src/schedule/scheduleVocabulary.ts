/*
 * Gives the schedule's codes their label keys, icons and colours, and turns its numbers into text.
 * The tables hold keys instead of words, so the language is settled only when a caller looks a key
 * up in its labels. Times are minutes from midnight, running past 1440 when a shift ends the next
 * day; clockToMinutes reads them from a clock string, and the span and rule texts write them back.
 * Most tables are keyed by a whole union type, so a new code doesn't compile until it has an
 * entry.
 */
import {
  mdiAccountGroup,
  mdiAccountOff,
  mdiAccountTie,
  mdiBeach,
  mdiCart,
  mdiChefHat,
  mdiCloseCircleOutline,
  mdiGlassCocktail,
  mdiHandBackRight,
  mdiMedicalBag,
  mdiMoped,
  mdiRoomService,
} from '@mdi/js'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { formatMoneyShort, numberLocale, numberSeparators, plainDigits } from '@/core/i18n/numbers'
import { minutesToTimeOfDay } from '@/core/time/timeOfDay'
import {
  shiftSkills,
  type AbsenceReason,
  type DemandPlan,
  type ScheduleFunction,
  type ScheduleMarkKind,
  type ScheduleSkill,
  type Shift,
  type ShiftSpan,
  type WeeklyException,
} from './records'

interface Word {
  /**
   * A key to look up in the labels, not the text to show.
   */
  label: LabelKey
  icon: string
}

export const functionWords: Record<ScheduleFunction, Word> = {
  kitchen: { label: 'STATION_KITCHEN', icon: mdiChefHat },
  bar: { label: 'STATION_BAR', icon: mdiGlassCocktail },
  waiter: { label: 'DESK_TAB_SALA', icon: mdiRoomService },
  courier: { label: 'ROLE_COURIER', icon: mdiMoped },
  supply: { label: 'ROSTER_SUPPLY_POST', icon: mdiCart },
  lead: { label: 'ROLE_MANAGER', icon: mdiAccountTie },
}

/** By which a shift's function is known where there is no room for words. */
export const skillColours: Record<ScheduleSkill, string> = {
  kitchen: '#d9822b',
  bar: '#8e6bd6',
  waiter: '#3d8bd9',
  courier: '#2ba3a3',
  supply: '#a0794f',
}

export const markWords: Record<ScheduleMarkKind, Word> = {
  off: { label: 'SCHED_MARK_OFF', icon: mdiCloseCircleOutline },
  leave: { label: 'SCHED_MARK_LEAVE', icon: mdiBeach },
  sick: { label: 'SCHED_MARK_SICK', icon: mdiMedicalBag },
  want: { label: 'SCHED_MARK_WANT', icon: mdiHandBackRight },
  absent: { label: 'SCHED_MARK_ABSENT', icon: mdiAccountOff },
}

/**
 * Two entries are shared with functionWords, so that table has to be initialised above this one.
 */
export const planWords: Record<DemandPlan, Word> = {
  crew: { label: 'SCHED_PLAN_CREW', icon: mdiAccountGroup },
  courier: functionWords.courier,
  supply: functionWords.supply,
}

export const reasonLabels: Record<AbsenceReason, LabelKey> = {
  sick: 'SCHED_REASON_SICK',
  child: 'SCHED_REASON_CHILD',
  ondemand: 'SCHED_REASON_ONDEMAND',
  other: 'SCHED_REASON_OTHER',
}

export function shiftSkillsText(shift: Pick<Shift, 'skill' | 'also'>, labels: Labels): string {
  return shiftSkills(shift)
    .map((skill) => labels[functionWords[skill].label])
    .join(' + ')
}

/** Minutes from midnight of "08:30"; midnight may also be the end of a day, "24:00". */
export function clockToMinutes(clock: string): number {
  // Digits are read at fixed places, so the hour needs its leading zero: "08:30" gives 8 × 60 + 30
  // = 510, but "8:30" would give NaN.
  return Number(clock.slice(0, 2)) * 60 + Number(clock.slice(3, 5))
}

/** "22:00–02:00". A month has no room for more than "22–2", nor for the minutes of an end. */
export function shiftSpanText({ start, end }: ShiftSpan, compact = false): string {
  if (!compact) return `${minutesToTimeOfDay(start)}–${minutesToTimeOfDay(end)}`
  const { hour, minutes } = startParts(start)
  // At the full hour minutes is an empty string, which also drops the colon: 510 to 1005 gives
  // "8:30–16", and 480 to 960 gives "8–16".
  return `${hour}${minutes && `:${minutes}`}–${startParts(end).hour}`
}

/** "8" and "30"; no minutes at the full hour. */
export function startParts(start: number): { hour: string; minutes: string } {
  const [hour, minutes = ''] = minutesToTimeOfDay(start).split(':')
  // Going through Number takes off the leading zero, so "08" becomes "8" and midnight "0".
  return { hour: String(Number(hour)), minutes: minutes === '00' ? '' : minutes }
}

/** Hours as people count them, "7,5"; even a thousand of them stand without a separator. */
export function hoursText(minutes: number): string {
  // The digits come with a point, which is then swapped for the decimal sign of the locale: 450 /
  // 60 = 7.5 becomes "7,5".
  return plainDigits(minutes / 60, 0, 1).replace('.', numberSeparators(numberLocale()).decimal)
}

/**
 * Partial makes a lookup possibly undefined, so the compiler asks for a fallback.
 */
const partsOfFullTime: Partial<Record<number, string>> = {
  1: '1/1',
  0.75: '3/4',
  0.5: '1/2',
  0.25: '1/4',
}

/** "3/4" of full time. */
export function partOfFullTime(fte: number): string {
  // A share without an entry is shown as the plain number, 0.6 as "0.6", with a point in every
  // language.
  return partsOfFullTime[fte] ?? String(fte)
}

/** What work costs is told without its grosze. */
export function wholeMoneyText(amount: number, symbol?: string): string {
  // Rounding comes before formatting, so 1234.5 is told as 1235.
  return formatMoneyShort(Math.round(amount), symbol)
}

/** A person's standing rule for a weekday: "pon.: tylko 10:00–16:00". */
export function exceptionChipText(
  { kind, from, to }: WeeklyException,
  labels: Labels,
  weekday: string,
): string {
  const day = { d: weekday }
  if (kind === 'off') return fillPlaceholders(labels.EXC_CHIP_OFF, day)
  if (kind === 'prefer') return fillPlaceholders(labels.EXC_CHIP_PREFER, day)
  // Hours are worked out for this kind alone; for the two above, from and to are ignored.
  return fillPlaceholders(labels.EXC_CHIP_ONLY, { ...day, h: hoursOfRule() })

  function hoursOfRule(): string {
    // Compared with null and not by truth, since 0 is midnight and a real limit: from 0 without an
    // end reads "od 00:00". With both limits the rule reads like a shift.
    if (from == null) {
      return fillPlaceholders(labels.EXC_TO_H, { h: minutesToTimeOfDay(to ?? 0) })
    }
    if (to == null) return fillPlaceholders(labels.EXC_FROM_H, { h: minutesToTimeOfDay(from) })
    return shiftSpanText({ start: from, end: to })
  }
}
