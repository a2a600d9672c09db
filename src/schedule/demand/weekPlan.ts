import { weekdays } from '@/core/i18n/weekdays'
import { minutesToTimeOfDay } from '@/core/time/timeOfDay'
import { demandPlans, type DemandPlan, type DemandRow } from '../records'
import { clockToMinutes } from '../scheduleVocabulary'
import { longestShift, shiftTimes } from '../shift/shiftForm'

/** How many people are needed at once, as somebody fills it in; the times read "08:00". */
export interface Need {
  start: string
  end: string
  count: number
}

/** The needs of a usual week, apart for each plan and weekday: two people rarely change the same. */
export type WeekPlan = Record<`${DemandPlan} ${number}`, Need[]>

const days = weekdays.flatMap((weekday) => demandPlans.map((plan) => ({ plan, weekday })))

export function needsOn(week: WeekPlan, plan: DemandPlan, weekday: number): Need[] {
  return week[`${plan} ${weekday}`] ?? []
}

/** To which plan and weekday a part of the week belongs. */
export function dayOfPart(part: keyof WeekPlan): { plan: DemandPlan; weekday: number } {
  const found = days.find(({ plan, weekday }) => part === `${plan} ${weekday}`)
  return found ?? { plan: 'crew', weekday: 0 }
}

function weekOf(needsOfDay: (plan: DemandPlan, weekday: number) => Need[]): WeekPlan {
  return Object.fromEntries(
    days.map(({ plan, weekday }) => [`${plan} ${weekday}`, needsOfDay(plan, weekday)]),
  )
}

export function weekPlan(rows: readonly DemandRow[]): WeekPlan {
  return weekOf((plan, weekday) =>
    rows
      .filter((row) => row.skill === plan && row.weekday === weekday)
      .sort((one, other) => one.start - other.start)
      .map(({ start, end, count }) => ({
        start: minutesToTimeOfDay(start),
        end: minutesToTimeOfDay(end),
        count,
      })),
  )
}

export function lengthOfNeed(need: Need): number {
  const { start, end } = shiftTimes(need)
  return end - start
}

/** Nobody works that long. Where nobody is needed, it doesn't matter. */
export function isTooLong(need: Need): boolean {
  return need.count > 0 && lengthOfNeed(need) > longestShift
}

/** The plan without hours that nobody is needed for, or could work. */
export function plannedRows(week: WeekPlan): DemandRow[] {
  return days.flatMap(({ plan, weekday }) =>
    needsOn(week, plan, weekday)
      .filter((need) => need.count > 0 && !isTooLong(need))
      .map((need) => ({ weekday, skill: plan, ...shiftTimes(need), count: need.count })),
  )
}

/** Goes on where the last one ends. */
export function nextNeed(needs: readonly Need[], count: number): Need {
  const last = needs.at(-1)
  if (!last) return { start: '08:00', end: '16:00', count }
  return { start: last.end, end: minutesToTimeOfDay(clockToMinutes(last.end) + 480), count }
}

/** Of all plans. */
export function needsOfDay(week: WeekPlan, weekday: number): Need[] {
  return demandPlans.flatMap((plan) => needsOn(week, plan, weekday))
}

/** Every day as this one. */
export function allLike(week: WeekPlan, weekday: number): WeekPlan {
  return weekOf((plan, day) => {
    const needs = needsOn(week, plan, weekday)
    return day === weekday ? needs : needs.map((need) => ({ ...need }))
  })
}
