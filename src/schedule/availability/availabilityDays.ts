import { addDays, daysBetween, monthRangeOf } from '@/core/time/days'

/** For which days the crew says when it can work, and by when. */
interface AvailabilityDays {
  from: string
  to: string
  deadline: string
}

/** The next month, with a week to answer, but an answer before it begins. */
export function usualAvailabilityDays(today: string): AvailabilityDays {
  const { from, to } = monthRangeOf(addDays(monthRangeOf(today).to, 1))
  const week = addDays(today, 7)
  const latest = week >= from ? addDays(from, -1) : week
  return { from, to, deadline: latest < today ? today : latest }
}

export function isAskable({ from, to, deadline }: AvailabilityDays, today: string): boolean {
  if (!from || !to || !deadline) return false
  const length = daysBetween(from, to) + 1
  return from >= today && length >= 1 && length <= 31 && deadline >= today && deadline <= to
}
