/*
 * Builds the list of today's people and the start and end texts shown for them. `todaysWork` pairs
 * members with their rows in the book, and `startOf` and `endOf` turn such a pair into text, hint
 * and flags. A missing row is a normal case throughout and leads to the default hours hint.
 */
import { inputClock } from '../attendance/inputClock'
import type { TimeCorrection, WorkdayRow, WorkdaySheet } from '../attendance/records'
import type { Labels } from '@/core/i18n/labels'
import type { RosterMember } from '../records'

/** Somebody's working time today; without a row in the book the venue's hours stand for it. */
interface TodaysWork {
  userId: string
  name: string
  row?: WorkdayRow
}

/** Everybody who is here now, then those who were. */
export function todaysWork(
  members: readonly RosterMember[],
  sheet: WorkdaySheet | undefined,
): TodaysWork[] {
  const rows = sheet?.rows ?? []
  const present = members.filter(({ status }) => status === 'present')
  // Somebody present is listed once, with their row if there is one. The rows added afterwards
  // need a recorded start and a userId not in this set.
  const listed = new Set(present.map(({ userId }) => userId))
  return [
    ...present.map(({ userId, firstName: name }) => ({
      userId,
      name,
      row: rows.find((row) => row.userId === userId),
    })),
    ...rows
      .filter(({ userId, inAt }) => inAt && !listed.has(userId))
      .map((row) => ({ userId: row.userId, name: row.userName, row })),
  ]
}

export function clockOrDash(moment: string | null | undefined): string {
  // `||` rather than `??`, so that an empty text becomes a dash, too.
  return inputClock(moment) || '—'
}

export function correctionText(correction: TimeCorrection | null | undefined): string {
  return correction ? `${correction.byName} ${clockOrDash(correction.at)}` : ''
}

interface WorkTime {
  text: string
  /** Who has set it right, or that it is only assumed. */
  hint?: string
  isDim: boolean
  isLocked: boolean
}

export function startOf(
  { row }: TodaysWork,
  plannedOpenAt: string | null | undefined,
  labels: Labels,
): WorkTime {
  // An empty start falls back to the planned opening, and to a dash if that is missing as well.
  return {
    text: clockOrDash(row?.inAt || plannedOpenAt),
    hint: hintOf(row, row?.inAdj, labels),
    isDim: !row,
    isLocked: !!row?.inLocked,
  }
}

export function endOf({ row }: TodaysWork, labels: Labels): WorkTime {
  // An end has no planned time to fall back on: it stays a dimmed dash until one is recorded.
  return {
    text: clockOrDash(row?.outAt),
    hint: hintOf(row, row?.outAdj, labels),
    isDim: !row?.outAt,
    isLocked: !!row?.outLocked,
  }
}

function hintOf(
  row: WorkdayRow | undefined,
  correction: TimeCorrection | null | undefined,
  labels: Labels,
): string | undefined {
  // This comes first: without a row there is no correction either, and the next check would leave
  // the hint out.
  if (!row) return labels.WT_DEFAULT_HOURS
  if (!correction) return undefined
  return `${labels.WT_ADJUSTED_BY}: ${correction.byName} · ${clockOrDash(correction.at)}`
}
