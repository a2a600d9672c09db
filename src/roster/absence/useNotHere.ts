import { reactive, shallowRef, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { showNotice } from '@/components/notices/notices'
import { useDialogAbout } from '@/components/useDialogAbout'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import { addDays } from '@/core/time/days'
import type { ScheduleMarkKind, ScheduleReplies, ScheduleState, Shift } from '@/schedule/records'
import { hasShiftsToday } from '../crew/crewRules'
import type { RosterMember } from '../records'
import type { Roster } from '../useRoster'
import { freedShift } from './freedShift'

/** A finger's second tap lands on the question that it has answered, and not beside the next one (ms). */
const secondTap = 500

/** Somebody didn't come: the schedule learns why, and colleagues are asked to take over. */
export function useNotHere(roster: Roster) {
  const labels = useLabels()
  const asking = useDialogAbout<RosterMember>(({ userId }) =>
    roster.members.find((member) => member.userId === userId),
  )
  const task = reactive(useTask())
  const { write } = createRepeatableWrite()

  const substitute = useDialogAbout<{ shift: Shift; query: string }>()
  const schedule = shallowRef<ScheduleState>()

  function ask(member: RosterMember) {
    task.begin()
    asking.open(member)
  }

  async function mark(kind: ScheduleMarkKind) {
    const member = asking.about
    const day = roster.state?.businessDay
    if (!member || !day) return
    const { userId } = member
    const query = `from=${day}&to=${addDays(day, 1)}`
    await task.run(async () => {
      // Sent again after a lost answer, it still tells which shifts it freed.
      const [reply] = await Promise.all([
        write<ScheduleReplies['mark']>(`/schedule/marks?${query}`, {
          method: 'PUT',
          body: { userId, day, kind },
        }),
        new Promise((resolve) => setTimeout(resolve, secondTap)),
      ])
      asking.isOpen = false
      const shift = freedShift(reply, { userId, day })
      schedule.value = reply
      if (shift) substitute.open({ shift, query })
      else showNotice({ text: labels.ROSTER_NOT_HERE_DONE, color: 'info', timeout: 5000 })
    })
    void roster.load()
  }

  /** Another answer, or none, says nothing of who was asked. */
  function takeView(reply: unknown) {
    const isState = typeof reply === 'object' && reply !== null && 'offers' in reply
    if (isState) schedule.value = reply as ScheduleState
    void roster.load()
  }

  const route = useRoute()
  const router = useRouter()
  /** A message about somebody who is late leads here. */
  watch(
    () => [route.query.notHere, !!roster.state] as const,
    async ([userId, isLoaded]) => {
      if (typeof userId !== 'string' || !userId || !isLoaded) return
      const { notHere: _, ...query } = route.query
      await router.replace({ query, hash: route.hash })
      await roster.load()
      const member = roster.members.find((one) => one.userId === userId)
      if (member && hasShiftsToday(member)) ask(member)
    },
    { immediate: true },
  )

  return reactive({ asking, task, ask, mark, substitute, schedule, takeView })
}

export type NotHere = ReturnType<typeof useNotHere>
