/*
 * Turns unknown request values into days and skills, or refuses them with SCHEDULE_BAD_INPUT.
 */
import { isDay } from '../../src/core/time/days.ts'
import { scheduleSkills, type ScheduleSkill } from '../../src/schedule/records.ts'
import { Refusal } from '../server/endpoint.ts'
import { choiceOf, listOf } from '../server/inputs.ts'

export function dayOf(value: unknown): string {
  if (!isCalendarDay(value)) throw new Refusal(400, 'SCHEDULE_BAD_INPUT')
  return value
}

/**
 * Answers without throwing, so that a caller such as checkedLeave can refuse with a code of its
 * own.
 */
export function isCalendarDay(value: unknown): value is string {
  return typeof value === 'string' && isDay(value) && !Number.isNaN(Date.parse(value))
}

/**
 * Anything but an array reaches listOf as undefined; repeated skills are kept once, in the order
 * they first came.
 */
export function skillsOf(value: unknown): ScheduleSkill[] {
  const skills = listOf(Array.isArray(value) ? value : undefined)
  return [...new Set(skills.map((skill) => choiceOf(skill, scheduleSkills, 'SCHEDULE_BAD_INPUT')))]
}
