import { isoWeekday } from '@/core/time/days'
import { minutesToTimeOfDay } from '@/core/time/timeOfDay'
import type { ShiftPlace } from '../board/boardRows'
import {
  planOfSkill,
  scheduleSkills,
  type ScheduleSkill,
  type ScheduleState,
  type Shift,
  type ShiftInput,
} from '../records'
import { clockToMinutes } from '../scheduleVocabulary'

/** A shift as people fill it in. */
export interface ShiftForm {
  userId: string | null
  skill: ScheduleSkill
  also: ScheduleSkill[]
  /** "08:00". */
  start: string
  end: string
}

/** The longest working day that anybody may plan, in minutes. */
export const longestShift = 16 * 60

export function shiftForm(shift: Shift | ShiftInput): ShiftForm {
  const { userId, skill, also = [], start, end } = shift
  return {
    userId: userId ?? null,
    skill,
    also: [...also],
    start: minutesToTimeOfDay(start),
    end: minutesToTimeOfDay(end),
  }
}

/** A shift that ends when it began, or before, ends the next day. */
export function shiftTimes({ start, end }: Pick<ShiftForm, 'start' | 'end'>) {
  const from = clockToMinutes(start || '00:00')
  const to = clockToMinutes(end || '00:00')
  return { start: from, end: to > from ? to : to + 1440 }
}

export function shiftInput(form: ShiftForm, day: string): ShiftInput {
  const { userId, skill, also } = form
  return {
    day,
    skill,
    also: scheduleSkills.filter((one) => one !== skill && also.includes(one)),
    ...shiftTimes(form),
    userId,
  }
}

/** What differs from the shift as it is stored: a colleague may have changed the rest meanwhile. */
export function changedFields(input: ShiftInput, stored: ShiftInput): Partial<ShiftInput> {
  const fields = Object.keys(input) as (keyof ShiftInput)[]
  const changed = fields.filter((field) => String(input[field]) !== String(stored[field]))
  return Object.fromEntries(changed.map((field) => [field, input[field]]))
}

/** A new shift begins with what the venue needs on such a day. */
export function newShift(
  { people, demand }: Pick<ScheduleState, 'people' | 'demand'>,
  { userId, day }: ShiftPlace,
): ShiftInput {
  const person = people.find((one) => one.userId === userId)
  const skill = person?.skills[0] ?? 'waiter'
  const usual = demand.find(
    (row) => row.weekday === isoWeekday(day) && row.skill === planOfSkill(skill),
  )
  const { start, end } = usual ?? { start: 480, end: 960 }
  return { day, skill, also: [], start, end, userId }
}
