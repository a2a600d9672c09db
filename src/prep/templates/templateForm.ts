import type { PrepStation, PrepTemplate, PrepTemplateInput } from '../records'
import { newWork, workFields, workOf, type WorkForm } from '../work/workForm'

/** When it is to be ready: so long before the doors open, or at a time of day. */
export type Timing = 'before' | 'clock'

/** An entry of the template as its dialog shows it. */
interface TemplateForm extends WorkForm {
  timing: Timing
  minutes: number | null
  targetTime: string | null
  /** 0 is Monday; none is every day. */
  weekdays: number[]
  active: boolean
}

const usualMinutes = 60

export function newTemplateForm(stations: readonly PrepStation[]): TemplateForm {
  return {
    ...newWork(stations),
    timing: 'before',
    minutes: usualMinutes,
    targetTime: '',
    weekdays: [],
    active: true,
  }
}

export function templateForm(entry: PrepTemplate, stations: readonly PrepStation[]): TemplateForm {
  const { minutesBeforeOpen, targetTime, weekdays, active } = entry
  return {
    ...workOf(entry, stations),
    timing: typeof minutesBeforeOpen === 'number' ? 'before' : 'clock',
    minutes: minutesBeforeOpen ?? usualMinutes,
    targetTime: targetTime ?? '',
    weekdays: (weekdays ?? '')
      .split(',')
      .filter((day) => day.trim())
      .map(Number),
    active,
  }
}

export function wholeMinutes(minutes: number | null): number {
  return Math.max(0, Math.round(minutes ?? 0))
}

export function weekdayList(weekdays: readonly number[]): string {
  return weekdays.toSorted((a, b) => a - b).join(',')
}

/** What is saved of it, whether it is new or not. */
export function templateFields(
  { timing, minutes, targetTime, weekdays, active, ...work }: TemplateForm,
  venue: Parameters<typeof workFields>[1],
): PrepTemplateInput {
  const isBefore = timing === 'before'
  return {
    ...workFields(work, venue),
    targetTime: isBefore ? '' : (targetTime ?? ''),
    minutesBeforeOpen: isBefore ? wholeMinutes(minutes) : null,
    weekdays: weekdayList(weekdays),
    active,
  }
}
