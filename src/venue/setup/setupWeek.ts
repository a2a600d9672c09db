import type { OpeningInterval } from '../hours/records'
import { weekdays } from '@/core/i18n/weekdays'

/** A whole week in a few answers. Single days are put right on the page of the opening hours. */
export interface WeekAnswers {
  /** On which the venue is open; Monday is 0. */
  days: number[]
  opensAt: string
  closesAt: string
  weekendDiffers: boolean
  weekendOpensAt: string
  weekendClosesAt: string
  hasBreak: boolean
  breakFrom: string
  breakTo: string
}

export const usualWeek: WeekAnswers = {
  days: weekdays,
  opensAt: '10:00',
  closesAt: '22:00',
  weekendDiffers: false,
  weekendOpensAt: '11:00',
  weekendClosesAt: '23:00',
  hasBreak: false,
  breakFrom: '15:00',
  breakTo: '17:00',
}

/** Times of this form are in the order of their texts. */
function isTime(text: string): boolean {
  return /^([01]\d|2[0-3]):[0-5]\d$/.test(text)
}

/** The answers that come closest to a stored week. */
export function answersOfWeek(weekly: readonly OpeningInterval[]): WeekAnswers {
  const [first] = weekly
  if (!first) return usualWeek
  const isOpen = (day: number) => weekly.some(({ dayOfWeek }) => dayOfWeek === day)
  return {
    ...usualWeek,
    days: weekdays.filter(isOpen),
    opensAt: first.opensAt.slice(0, 5),
    closesAt: first.closesAt.slice(0, 5),
  }
}

export type MissingHours = 'days' | 'opensAt' | 'closesAt'

/** What the week can't do without; the weekend's own times are asked for by the same names. */
export function missingHours(answers: WeekAnswers): MissingHours[] {
  const { days, opensAt, closesAt, weekendDiffers, weekendOpensAt, weekendClosesAt } = answers
  const isGiven = {
    days: days.length > 0,
    opensAt: isTime(opensAt) && (!weekendDiffers || isTime(weekendOpensAt)),
    closesAt: isTime(closesAt) && (!weekendDiffers || isTime(weekendClosesAt)),
  }
  return (['days', 'opensAt', 'closesAt'] as const).filter((answer) => !isGiven[answer])
}

export function isBreakGiven({ hasBreak, breakFrom, breakTo }: WeekAnswers): boolean {
  return !hasBreak || (isTime(breakFrom) && isTime(breakTo) && breakFrom < breakTo)
}

/** A day whose hours don't hold the whole break, or go on past midnight, has none. */
export function weekOfAnswers(answers: WeekAnswers): OpeningInterval[] {
  const { days, weekendDiffers, hasBreak, breakFrom, breakTo } = answers
  return days.toSorted().flatMap((dayOfWeek) => {
    const isOther = weekendDiffers && dayOfWeek >= 5
    const opensAt = isOther ? answers.weekendOpensAt : answers.opensAt
    const closesAt = isOther ? answers.weekendClosesAt : answers.closesAt
    if (!isTime(opensAt) || !isTime(closesAt)) return []
    const isSplit = hasBreak && isBreakGiven(answers) && breakFrom > opensAt && breakTo < closesAt
    if (!isSplit) return [{ dayOfWeek, opensAt, closesAt }]
    return [
      { dayOfWeek, opensAt, closesAt: breakFrom },
      { dayOfWeek, opensAt: breakTo, closesAt },
    ]
  })
}
