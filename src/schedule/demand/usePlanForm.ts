/*
 * Holds the demand plan of a week while it is edited, one weekday in view at a time. The stored
 * rows become lists of needs by plan and weekday; adding, removing and copying change those lists,
 * and saving turns them back into rows. Since the whole week goes out in one request, the shared
 * form first asks about conflicting changes of others. Whether a manager is wanted on shifts
 * travels along, but is kept apart from the rows.
 */
import { computed, reactive, ref, toRaw } from 'vue'
import { useSharedForm } from '@/components/editing/useSharedForm'
import { apiCall } from '@/core/api/client'
import { useLabels } from '@/core/i18n/labels'
import { shortWeekday, weekdays } from '@/core/i18n/weekdays'
import type { DemandPlan, DemandRow } from '../records'
import { planWords } from '../scheduleVocabulary'
import type { Schedule } from '../useSchedule'
import type { DemandInput, DemandPlanContext } from './records'
import {
  allLike,
  dayOfPart,
  isTooLong,
  needsOfDay,
  needsOn,
  nextNeed,
  plannedRows,
  weekPlan,
  type Need,
  type WeekPlan,
} from './weekPlan'

/** The plan of a usual week, filled in while others may do the same. */
export function usePlanForm(schedule: Schedule, context: () => DemandPlanContext | undefined) {
  const labels = useLabels()
  const { form, conflict, agree } = useSharedForm<DemandRow[], WeekPlan>({
    stored: () => schedule.state?.demand,
    // All days are saved at once: what a colleague has just planned would be gone.
    refresh: schedule.refresh,
    // Before the schedule has loaded there are no rows, which gives a week with an empty list for
    // each day and plan.
    toForm: (rows) => weekPlan(rows ?? []),
    labelOf(part) {
      const { plan, weekday } = dayOfPart(part)
      return `${shortWeekday(weekday)} · ${labels[planWords[plan].label]}`
    },
    // Puts a part of the week into words, such as "08:00–16:00 × 2"; a dash stands for a day
    // without needs.
    formatOf: (_, needs) =>
      (needs as Need[]).map(({ start, end, count }) => `${start}–${end} × ${count}`).join(', ') ||
      '—',
  })

  const weekday = ref(0)
  // Undefined until somebody chooses, so that the switch follows the context even when that
  // arrives later.
  const chosenLead = ref<boolean>()
  const lead = computed({
    get: () => chosenLead.value ?? context()?.lead.on ?? false,
    set: (on) => (chosenLead.value = on),
  })

  // Hands out the form's own list, not a copy: add and remove change it in place.
  const needs = (plan: DemandPlan) => needsOn(form.value, plan, weekday.value)
  const fewest = (plan: DemandPlan) => (plan === 'crew' ? (context()?.minPeople ?? 0) : 0)

  /** They have no ids, and each stays itself while another one leaves. */
  const keys = new WeakMap<Need, number>()
  let lastKey = 0
  // A need may come as Vue's proxy or as the plain object behind it. Both have to give the same
  // key, hence toRaw.
  function keyOf(need: Need): number {
    const key = keys.get(toRaw(need)) ?? ++lastKey
    keys.set(toRaw(need), key)
    return key
  }

  // Fills in the defaults in the form alone; they are stored once somebody saves.
  async function restore() {
    const { rows } = await apiCall<{ rows: DemandRow[] }>('/schedule/demand/defaults')
    form.value = weekPlan(rows)
  }

  /** False when somebody would rather go on editing. */
  async function save(): Promise<boolean> {
    // Has to come before the body is built, as the form may have changed by the time it is
    // answered.
    if (!(await agree())) return false
    const body: DemandInput = { rows: plannedRows(form.value) }
    // Sent when it differs from what is stored; otherwise the field stays away.
    if (lead.value !== (context()?.lead.on ?? false)) body.managerOnShift = lead.value
    await schedule.write('/schedule/demand', { method: 'PUT', body })
    return true
  }

  return reactive({
    conflict,
    /** The day that is shown. */
    weekday,
    days: computed(() =>
      weekdays.map((day) => {
        const all = needsOfDay(form.value, day)
        return {
          weekday: day,
          people: all.reduce((sum, { count }) => sum + count, 0),
          isBad: all.some(isTooLong),
        }
      }),
    ),
    hasOtherDays: computed(() =>
      weekdays.some((day) => day !== weekday.value && needsOfDay(form.value, day).length > 0),
    ),
    /** As it would be saved. */
    rows: computed(() => plannedRows(form.value)),
    lead,
    needs,
    keyOf,
    fewest,
    // For the crew it starts with the fewest people who can do everything, say 3; other plans have
    // a minimum of 0 and start with 1.
    add: (plan: DemandPlan) => needs(plan).push(nextNeed(needs(plan), Math.max(1, fewest(plan)))),
    remove: (plan: DemandPlan, need: Need) => needs(plan).splice(needs(plan).indexOf(need), 1),
    // Replaces the other six days, and what was planned there is lost from the form.
    copy: () => (form.value = allLike(form.value, weekday.value)),
    restore,
    save,
  })
}

export type PlanForm = ReturnType<typeof usePlanForm>
