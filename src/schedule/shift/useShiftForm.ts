/*
 * Drives the form for one shift, stored or new, while the schedule may change underneath it. The
 * stored shift is looked up in the schedule's state anew whenever that changes and handed to
 * useSharedForm, which supplies the form, the conflict and agree. Times, length and missing skills
 * are derived from the form as it is filled in. Saving waits for agree first, then creates the
 * shift or sends only the fields that differ.
 */
import { computed, reactive } from 'vue'
import { useSharedForm } from '@/components/editing/useSharedForm'
import { formatIsoDay } from '@/core/i18n/dates'
import { useLabels, type LabelKey } from '@/core/i18n/labels'
import { shiftSkills, type ScheduleSkill, type Shift, type ShiftInput } from '../records'
import { functionWords } from '../scheduleVocabulary'
import type { Schedule } from '../useSchedule'
import { changedFields, longestShift, shiftForm, shiftInput, shiftTimes } from './shiftForm'
import type { ShiftForm } from './shiftForm'

const fieldLabels: Record<keyof ShiftForm, LabelKey> = {
  userId: 'SCHED_PERSON',
  skill: 'SCHED_SKILL',
  also: 'FUNC_ALSO',
  start: 'HOURS_OPENS',
  end: 'HOURS_CLOSES',
}

/** A shift that is filled in while others plan, too; without one, a new shift that begins as `draft`. */
export function useShiftForm(schedule: Schedule, opened: Shift | undefined, draft: ShiftInput) {
  const labels = useLabels()
  const people = computed(() => schedule.state?.people ?? [])

  /** As it is stored now. */
  const shift = computed(
    () => opened && (schedule.state?.shifts.find(({ id }) => id === opened.id) ?? opened),
  )
  // The form has no field for the day, so it follows the stored shift, or the draft for a new one.
  const day = computed(() => shift.value?.day ?? draft.day)

  const { form, conflict, agree } = useSharedForm({
    stored: () => shift.value,
    toForm: (known) => shiftForm(known ?? draft),
    labelOf: (field) => labels[fieldLabels[field]],
    formatOf(field, value) {
      if (field === 'userId') {
        // Null matches nobody and reads as an open shift; so does a person who is no longer in the
        // list.
        return people.value.find(({ userId }) => userId === value)?.name ?? labels.SCHED_OPEN_SHIFT
      }
      if (field !== 'skill' && field !== 'also') return undefined
      // A main function is a single value and the extras are a list; wrapping and flattening
      // treats both alike. No extras join to an empty string, shown as a dash.
      const skills = [value].flat() as ScheduleSkill[]
      return skills.map((skill) => labels[functionWords[skill].label]).join(', ') || '—'
    },
  })

  const times = computed(() => shiftTimes(form.value))
  // Above 0 for valid times, because shiftTimes moves an end that isn't after the start to the
  // next day.
  const length = computed(() => times.value.end - times.value.start)

  const lacks = computed(() => {
    const skills = people.value.find(({ userId }) => userId === form.value.userId)?.skills
    // An open shift has no person to compare with, so it lacks nothing.
    return skills ? shiftSkills(form.value).filter((skill) => !skills.includes(skill)) : []
  })

  /** False when somebody would rather go on editing. */
  async function save(): Promise<boolean> {
    // The form and the stored shift are read only after this wait, so changes made during it are
    // counted.
    if (!(await agree())) return false
    const input = shiftInput(form.value, day.value)
    const { value: stored } = shift
    if (!stored) {
      await schedule.write('/schedule/shifts', { body: input })
      return true
    }
    // The known shift takes the same way through the form as the input, so the extras have the
    // same order and the times the same shape on both sides. Otherwise mere differences of
    // notation would be sent as changes.
    const differing = (known: Shift) =>
      changedFields(input, shiftInput(shiftForm(known), known.day))
    const body = differing(stored)
    // With nothing changed no request is sent, and saving still counts as done.
    if (Object.keys(body).length) {
      await schedule.unlessDone(
        () => schedule.write(`/schedule/shifts/${stored.id}`, { method: 'PATCH', body }),
        ({ shifts }) => {
          const now = shifts.find(({ id }) => id === stored.id)
          // Done means that each field sent already has its new value in the given state;
          // differences in other fields don't matter. A shift that is gone is not done.
          return !!now && Object.keys(body).every((field) => !(field in differing(now)))
        },
      )
    }
    return true
  }

  // Reactive unwraps the refs, so users of the form read and write its members without .value.
  return reactive({
    shift,
    form,
    conflict,
    people,
    /** What the shift asks for and the person doesn't do otherwise. */
    lacks,
    length,
    isTooLong: computed(() => length.value > longestShift),
    endsNextDay: computed(() => times.value.end > 1440),
    day,
    dayText: computed(() =>
      formatIsoDay(day.value, { weekday: 'long', day: 'numeric', month: 'long' }),
    ),
    save,
  })
}
