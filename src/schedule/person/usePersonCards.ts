import { computed, reactive } from 'vue'
import { useDialogAbout } from '@/components/useDialogAbout'
import { useLabels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { useAuthStore } from '@/core/session/auth'
import type { ShiftsToFill } from '@/staff/records'
import type { SchedulePerson } from '../records'
import type { FreedShifts } from '../substitutes/useFreedShifts'
import { tellDone } from '../tellDone'
import type { Schedule } from '../useSchedule'

/** Who somebody in the schedule is; owners get to the terms of their people, too. */
export function usePersonCards(schedule: Schedule, freed: FreedShifts) {
  const labels = useLabels()
  const auth = useAuthStore()
  const personOf = (id: string) => schedule.state?.people.find(({ userId }) => userId === id)
  const dialog = useDialogAbout<SchedulePerson>(({ userId }) => personOf(userId))

  function open(userId: string) {
    const person = personOf(userId)
    if (person) dialog.open(person)
  }

  function tellReleased(released: number) {
    if (released) tellDone(formatPlural(labels.EMP_RELEASED_N, { n: released }))
  }

  /** One substitute after the other, on the days that the shifts are on. */
  async function find({ ids, day }: ShiftsToFill) {
    dialog.isOpen = false
    const { from, to } = schedule.period
    if (day < from || day > to) schedule.goTo(day)
    await schedule.load()
    freed.offerAll(ids)
  }

  return reactive({
    dialog,
    /** The person's terms can be seen and changed. */
    showsTerms: computed(() => auth.venueRole === 'owner' && dialog.about?.role !== 'owner'),
    open,
    tellReleased,
    find,
  })
}
