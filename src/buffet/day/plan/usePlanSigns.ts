/*
 * Gathers the reminders and change notes for today's plans. Live calls go into two lists that hold
 * one sign for each key; what is shown is computed from these lists, the services and their names,
 * without the keys that somebody closed.
 */
import { computed, reactive, shallowReactive, shallowRef } from 'vue'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { venueTimeZone } from '@/core/time/venueTime'
import {
  calledNote,
  calledReminder,
  openNotes,
  openReminders,
  type PlanReminder,
  type ReminderCall,
  type ReplanCall,
  type ReplanNote,
} from './planSigns'
import { dayServiceNames } from '../serviceOrder'
import type { BuffetDayState } from '../useBuffetDay'

/** What a plan still lacks, and what has changed since it was sent. */
export function usePlanSigns(board: BuffetDayState) {
  const auth = useAuthStore()
  // Shallow refs notice only a new array, so each change replaces the list instead of pushing to
  // it.
  const reminders = shallowRef<readonly PlanReminder[]>([])
  const notes = shallowRef<readonly ReplanNote[]>([])
  const closed = shallowReactive(new Set<string>())

  // Today's services even while the board shows tomorrow, unlike board.services.
  const services = computed(() => board.today?.services ?? [])
  const names = computed(() => dayServiceNames(services.value))
  const isOpen = ({ key }: { key: string }) => !closed.has(key)

  /** The newest of its kind, also where somebody closed an older one. */
  function latest<Sign extends { key: string }>(signs: readonly Sign[], sign: Sign): Sign[] {
    // Without this a sign closed once would stay hidden when it is called again.
    closed.delete(sign.key)
    return [...signs.filter(({ key }) => key !== sign.key), sign]
  }

  // A call without content still makes a reminder, while a change that gives no note is dropped.
  onLive<ReminderCall | null>('buffet.plan.reminder', (call) => {
    reminders.value = latest(reminders.value, calledReminder(call ?? {}))
  })
  onLive<ReplanCall | null>('buffet.plan.changed', (call) => {
    const note = calledNote(call)
    if (note) notes.value = latest(notes.value, note)
  })

  return reactive({
    names,
    services,
    reminders: computed(() =>
      board.duties.plans
        ? openReminders(services.value, reminders.value, names.value).filter(isOpen)
        : [],
    ),
    notes: computed(() =>
      openNotes(services.value, notes.value, names.value, venueTimeZone(auth.venueTimezone)).filter(
        isOpen,
      ),
    ),
    close: ({ key }: { key: string }) => closed.add(key),
    /** Its plan is on its way: nobody needs to be reminded of it. */
    settle({ id }: { id: string }) {
      // Only called reminders of this service go; notes and closed keys stay.
      reminders.value = reminders.value.filter(({ serviceId }) => serviceId !== id)
    },
  })
}

export type PlanSigns = ReturnType<typeof usePlanSigns>
