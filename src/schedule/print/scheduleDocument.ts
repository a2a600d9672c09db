/*
 * Turns the board's state and its finished rows into the texts, cells and flags of a printable
 * grid. Weeks get full function names, months get short ones with a legend to explain them. The
 * short forms are worked out once from the functions of all shifts, and both cells and legend read
 * them, so they can't disagree. The helpers inside the main function share these values with it.
 */
import { formatIsoDay, formatLocally } from '@/core/i18n/dates'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import type { Labels } from '@/core/i18n/labels'
import type { ScheduleEntry, ScheduleGridDoc } from '@/device/print/papers/printScheduleGrid'
import type { BoardCell, BoardRow } from '../board/boardRows'
import { hoursOfTarget, personLine } from '../board/payTexts'
import { holidayText } from '../board/staffing'
import { periodText, type Period } from '../period/schedulePeriod'
import { publicationText } from '../publishing/publication'
import { isAway, shiftSkills, type ScheduleSkill, type ScheduleState, type Shift } from '../records'
import { functionWords, markWords, shiftSkillsText, shiftSpanText } from '../scheduleVocabulary'
import { shortForms } from './skillShorts'

interface ShownSchedule {
  state: ScheduleState
  period: Period
  /** As they stand on the board, those who only step in at the end. */
  rows: readonly BoardRow[]
  /**
   * Printed only if some shift has nobody; otherwise the paper has no open row at all.
   */
  openCells: readonly BoardCell[]
  isMonth: boolean
  venueName: string | null
}

/** The board as it hangs on the kitchen's wall. */
export function scheduleDocument(labels: Labels, shown: ShownSchedule): ScheduleGridDoc {
  const { state, rows, openCells, isMonth, venueName } = shown
  const { shifts } = state
  // Each function once, in the order in which the shifts first name it. `words` keeps that order
  // and `shortForms` returns one form per word, so the same place means the same function in all
  // three lists.
  const skills = [...new Set(shifts.flatMap(shiftSkills))]
  const words = skills.map((skill) => labels[functionWords[skill].label])
  const shorts = new Map(shortForms(words).map((short, place) => [skills[place], short]))

  const published = publicationText(labels, state)
  // One draft or one later change is enough, on whichever day of the period. The status then names
  // both the publication and what is still missing from it, and the paper carries a warning.
  const isUnfinished = shifts.some((shift) => !shift.published || shift.changedAfterPublish)
  const status = published
    ? [published.text, isUnfinished && labels.SCHED_PRINT_UNPUBLISHED].filter(Boolean).join(' · ')
    : labels.SCHED_PRINT_DRAFT

  return {
    title: [labels.SCHED_TITLE, venueName].filter(Boolean).join(' — '),
    subtitle: periodText(shown.period),
    status,
    statusWarn: !published || isUnfinished,
    personHeader: labels.SCHED_PERSON,
    hoursHeader: labels.STATS_HOURS,
    days: state.days.map((one) => {
      // An empty text becomes undefined, so a usual day has neither title nor note. In a month the
      // holiday is kept as the title only, without the note.
      const holiday = holidayText(labels, one) || undefined
      const date = isMonth ? ({ day: 'numeric' } as const) : dayAndMonth
      return {
        label: formatIsoDay(one.day, { weekday: 'short' }),
        sub: formatIsoDay(one.day, date),
        dim: one.weekday === 6 || !!one.holiday || !!one.closed,
        title: holiday,
        note: isMonth ? undefined : holiday,
      }
    }),
    rows: rows.map(({ person, cells, pay }) => ({
      name: person.name,
      sub: personLine(labels, person),
      reserve: person.role === 'owner',
      cells: cells.map(entries),
      hours: pay && hoursOfTarget(labels, pay),
    })),
    open: shifts.some(({ userId }) => !userId)
      ? { label: labels.SCHED_OPEN_ROW, cells: openCells.map(entries) }
      : undefined,
    legend: isMonth && skills.length ? legend() : undefined,
    printed: fillPlaceholders(labels.SCHED_PRINT_PRINTED, {
      d: formatLocally(new Date(), { ...dayAndMonth, year: 'numeric', ...clock }),
    }),
    compact: isMonth,
  }

  // Leave, sickness and absence are printed, while "off" and "want" are not. An absence doesn't
  // hide shifts still planned on that day: the cell then shows the mark first and the shifts after
  // it.
  function entries({ mark, shifts: planned }: BoardCell): ScheduleEntry[] {
    const away: ScheduleEntry[] = isAway(mark)
      ? [{ text: labels[markWords[mark].label], mark: true }]
      : []
    return [...away, ...planned.map(shiftEntry)]
  }

  function shiftEntry(shift: Shift): ScheduleEntry {
    // With kitchen and courier, a week prints "Kuchnia + Kurier" and a month "Kuc+Kur".
    if (!isMonth) return { text: shiftSpanText(shift), small: shiftSkillsText(shift, labels) }
    const short = (skill: ScheduleSkill) => shorts.get(skill) ?? ''
    return {
      // A day of a month is narrow: the end goes to the next line.
      text: shiftSpanText(shift, true).replace('–', '\n–'),
      small: shiftSkills(shift).map(short).join('+'),
    }
  }

  // Walks the functions and not the shifts, so each is explained once however often it occurs:
  // "Kuc — Kuchnia · Kur — Kurier".
  function legend(): string {
    const pairs = skills.map((skill, place) => `${shorts.get(skill)} — ${words[place]}`)
    return `${labels.SCHED_PRINT_LEGEND}: ${pairs.join(' · ')}`
  }
}

const dayAndMonth = { day: 'numeric', month: 'numeric' } as const
const clock = { hour: '2-digit', minute: '2-digit' } as const
