import { minutesToTimeOfDay, timeOfDayMinutes } from '@/core/time/timeOfDay'
import type { DayInterval, OpeningInterval } from './records'

const midnight = 24 * 60
const clock = (hours: number, minutes = 0) => hours * 60 + minutes

/** The hours of one day, in the order in which they were written. Empty times are still to come. */
export type DayHours = readonly DayInterval[]
/** Seven days, Monday first. */
export type Week = readonly DayHours[]

/** An interval in minutes since the day's midnight; one that goes on into the next day ends beyond 1440. */
interface Span {
  start: number
  end: number
  /** Its place among the day's intervals. */
  position: number
}

export function weekOf(weekly: readonly OpeningInterval[]): Week {
  return Array.from({ length: 7 }, (_, day) =>
    weekly
      .filter(({ dayOfWeek }) => dayOfWeek === day)
      .map(({ opensAt, closesAt }) => ({ opensAt, closesAt })),
  )
}

/** The week as it is stored, without the intervals that still lack a time. */
export function flattenWeek(week: Week): OpeningInterval[] {
  return week.flatMap((day, dayOfWeek) =>
    day.filter(isComplete).map(({ opensAt, closesAt }) => ({ dayOfWeek, opensAt, closesAt })),
  )
}

/** The same text for the same hours, in whatever order and with or without seconds. */
export function canonicalWeek(weekly: readonly OpeningInterval[]): string {
  const intervals = weekly.map(
    ({ dayOfWeek, opensAt, closesAt }) =>
      `${dayOfWeek} ${opensAt.slice(0, 5)}-${closesAt.slice(0, 5)}`,
  )
  return JSON.stringify(intervals.sort())
}

export function isSameWeek(one: Week, other: Week): boolean {
  return canonicalWeek(flattenWeek(one)) === canonicalWeek(flattenWeek(other))
}

/** The hours of a day as people read them; empty for a closed one. */
export function dayText(day: DayHours): string {
  return day
    .filter(isComplete)
    .map(({ opensAt, closesAt }) => `${opensAt.slice(0, 5)}–${closesAt.slice(0, 5)}`)
    .join(', ')
}

export function isComplete({ opensAt, closesAt }: DayInterval): boolean {
  return !!opensAt && !!closesAt
}

function spansOf(day: DayHours): Span[] {
  return day.flatMap((interval, position) => {
    const start = timeOfDayMinutes(interval.opensAt)
    const closing = timeOfDayMinutes(interval.closesAt)
    if (start === null || closing === null) return []
    return [{ start, end: closing > start ? closing : closing + midnight, position }]
  })
}

/**
 * The positions of a day's intervals that overlap or have no length. What goes on after midnight is
 * compared with nothing: the early hours of the same day were those of the night before.
 */
export function badIntervals(day: DayHours): number[] {
  const spans = spansOf(day).sort((a, b) => a.start - b.start)
  const overlapping = spans.flatMap((span, index) => {
    const before = spans[index - 1]
    return before && span.start < before.end ? [before.position, span.position] : []
  })
  const empty = spans.filter(({ start, end }) => end - start === midnight)
  const bad = new Set([...overlapping, ...empty.map(({ position }) => position)])
  return [...bad].sort((a, b) => a - b)
}

/** The stretches of at least half an hour in which the venue is closed. */
function gapsBetween(spans: readonly Span[]): { from: number; to: number }[] {
  const pieces = spans
    .flatMap(({ start, end }) => [
      { from: start, to: Math.min(end, midnight) },
      { from: 0, to: end - midnight },
    ])
    .filter(({ from, to }) => to > from)
    .sort((a, b) => a.from - b.from)
  let reached = 0
  const gaps = [...pieces, { from: midnight, to: midnight }].map(({ from, to }) => {
    const gap = { from: reached, to: from }
    reached = Math.max(reached, to)
    return gap
  })
  return gaps.filter(({ from, to }) => to - from >= 30)
}

/**
 * The day with one more interval, as a restaurant would most likely want it: the evening after what
 * stands there, else the afternoon before it, else a break in the longest one. Null when the day has
 * no room for any of them.
 */
export function suggestInterval(day: DayHours): DayInterval[] | null {
  const spans = spansOf(day)
  const add = (start: number, end: number) => [
    ...day,
    { opensAt: minutesToTimeOfDay(start), closesAt: minutesToTimeOfDay(end) },
  ]
  if (!spans.length) return add(clock(12), clock(22))
  const gaps = gapsBetween(spans)

  const firstClose = Math.min(...spans.map(({ end }) => (end < midnight ? end : Infinity)))
  const evening = gaps.find(({ from }) => from >= firstClose)
  if (evening) {
    const { from, to } = evening
    const start = Math.max(Math.min(from + 60, to - 15), from)
    const end = clock(22) > start ? clock(22) : start + 240
    return add(start, Math.min(Math.max(end, start + 15), to, clock(23, 59)))
  }

  const daytime = gaps.find(
    ({ from, to }) => to >= clock(10) && to - Math.max(from, clock(6)) >= 120,
  )
  if (daytime) {
    const { from, to } = daytime
    const hasNoon = from <= clock(12) && clock(12) <= to - 60
    const start = hasNoon ? clock(12) : Math.max(from, clock(6))
    return add(start, Math.min(start + 240, to))
  }
  return withBreak(day, spans)
}

const breakLength = 120

/** The longest interval split in two by a break that begins on the hour. */
function withBreak(day: DayHours, spans: readonly Span[]): DayInterval[] | null {
  const longest = spans.reduce((best, span) =>
    span.end - span.start > best.end - best.start ? span : best,
  )
  const length = longest.end - longest.start
  const interval = day[longest.position]
  if (!interval || length < 240 + breakLength) return null
  const middle = longest.start + Math.round((length - breakLength) / 2)
  const pause = Math.round(middle / 60) * 60
  return day.toSpliced(
    longest.position,
    1,
    { opensAt: interval.opensAt, closesAt: minutesToTimeOfDay(pause) },
    { opensAt: minutesToTimeOfDay(pause + breakLength), closesAt: interval.closesAt },
  )
}
