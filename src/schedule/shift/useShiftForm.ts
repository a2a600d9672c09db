import { computed, reactive, ref, watch } from 'vue'
import { mergeEdits } from '@/components/editing/mergeEdits'
import { useEditConflict } from '@/components/editing/useEditConflict'
import { formatIsoDay } from '@/core/i18n/dates'
import { useLabels, type LabelKey } from '@/core/i18n/labels'
import { isAlike } from '@/core/keepUnchanged'
import { shiftSkills, type Shift, type ShiftInput } from '../records'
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

/**
 * A shift that is filled in while others plan, too: what nobody touched here follows what they do
 * with it.
 */
export function useShiftForm(schedule: Schedule, opened: Shift | undefined, draft: ShiftInput) {
  const labels = useLabels()
  const conflict = useEditConflict()
  const people = computed(() => schedule.state?.people ?? [])

  /** As it is stored now. */
  const shift = computed(
    () => opened && (schedule.state?.shifts.find(({ id }) => id === opened.id) ?? opened),
  )
  const stored = computed<ShiftInput>(() =>
    shift.value ? { ...draft, ...shiftInput(shiftForm(shift.value), shift.value.day) } : draft,
  )
  const form = ref<ShiftForm>(shiftForm(stored.value))
  /** What each field was when somebody here began to change it. */
  let base = shiftForm(stored.value)

  watch(stored, (now, before) => {
    if (isAlike(now, before)) return
    const theirs = shiftForm(now)
    const { merged, conflicts } = mergeEdits(base, form.value, theirs)
    form.value = merged
    base = { ...theirs, ...Object.fromEntries(conflicts.map((field) => [field, base[field]])) }
  })

  const times = computed(() => shiftTimes(form.value))
  const length = computed(() => times.value.end - times.value.start)

  const person = computed(() => people.value.find(({ userId }) => userId === form.value.userId))
  const lacks = computed(() => {
    const skills = person.value?.skills
    return skills ? shiftSkills(form.value).filter((skill) => !skills.includes(skill)) : []
  })

  function valueText(field: keyof ShiftForm, value: unknown): string | null {
    if (field === 'userId') {
      return people.value.find(({ userId }) => userId === value)?.name ?? labels.SCHED_OPEN_SHIFT
    }
    if (field !== 'skill' && field !== 'also') return null
    const skills = [value].flat() as (keyof typeof functionWords)[]
    return skills.map((skill) => labels[functionWords[skill].label]).join(', ') || '—'
  }

  /**
   * Whether all is saved that was changed. What a colleague changed as well meanwhile is asked about
   * first.
   */
  async function save(): Promise<boolean> {
    if (!shift.value) {
      await schedule.write('/schedule/shifts', { body: shiftInput(form.value, draft.day) })
      return true
    }
    const heard = { version: 0, current: null, editedAt: new Date().toISOString() }
    const theirs = shiftForm(stored.value)
    const wanted = await conflict.resolve(
      heard,
      base,
      form.value,
      theirs,
      (field) => labels[fieldLabels[field]],
      valueText,
    )
    if (!wanted) return false
    const body = changedFields(shiftInput(wanted, stored.value.day), stored.value)
    if (Object.keys(body).length) {
      await schedule.write(`/schedule/shifts/${shift.value.id}`, { method: 'PATCH', body })
    }
    return true
  }

  return reactive({
    shift,
    form,
    conflict,
    people,
    person,
    /** What the shift asks for and the person doesn't do otherwise. */
    lacks,
    length,
    isTooLong: computed(() => length.value > longestShift),
    endsNextDay: computed(() => times.value.end > 1440),
    dayText: computed(() =>
      formatIsoDay(stored.value.day, { weekday: 'long', day: 'numeric', month: 'long' }),
    ),
    day: computed(() => stored.value.day),
    save,
  })
}
