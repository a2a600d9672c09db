/*
 * Keeps one list of open restock questions for the whole app and sends the answers to them.
 * useRestockDecisions() fills the list on login, venue change, live events and return to the app,
 * and plays the reminders. decideRestock() and orderAllForTomorrow() change the same list through
 * `known.change`, and read it again where the outcome is in doubt.
 */
import { computed, onScopeDispose, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { ApiError, outcomeUnknown } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { onReturn } from '@/core/boot/phoneShell'
import { onLive } from '@/core/live/onLive'
import { repeatEvery } from '@/core/repeatEvery'
import { useAuthStore } from '@/core/session/auth'
import { lastKnown } from '@/core/session/lastKnown'
import { runsVenue } from '@/core/session/roles'
import { playSignal } from '@/device/signals/player'

/** A dish runs out: are its goods bought today, or ordered for tomorrow? */
export interface RestockDecision {
  /**
   * Names the question in the path of its answer, and finds it again in a reloaded list.
   */
  id: string
  /** Of the dish. */
  name: string
  portionsLeft: number
  missing: { ingredientId: string; name: string; needRaw: number; unit: string }[]
}

export type RestockChoice = 'urgent' | 'tomorrow'

const remindEvery = 5 * 60_000

const known = lastKnown(async () => {
  const reply = await apiCall<{ decisions?: RestockDecision[] }>('/restock/decisions', {
    silentBackground: true,
  })
  return reply.decisions ?? []
})
const { write, writeOrLook } = createRepeatableWrite()

/** What still waits for an answer. */
export const restockDecisions = computed(() => known.state.value ?? [])
export const loadRestockDecisions = known.load
/** Why nobody knows whether anything waits. */
export const restockDecisionsFailure = computed({
  // A failed reload stays hidden while an earlier list is known.
  get: () => (known.state.value ? undefined : known.failure.value),
  set: (failure) => (known.failure.value = failure),
})

/** Keeps the questions current for those who decide, and reminds them by a sound. */
export function useRestockDecisions() {
  const auth = useAuthStore()

  async function load(aloud = false) {
    // Whoever may not decide gets no list, and one left from an earlier login is dropped.
    if (!auth.isLoggedIn || !(runsVenue(auth.venueRole) || auth.isPlatformAdmin)) {
      known.state.value = null
      return
    }
    // Taken before loading, which replaces the list. Going from 0 to 2 questions plays the sound;
    // going from 2 to 3 does so only when `aloud` is set.
    const before = restockDecisions.value.length
    await known.load()
    if (restockDecisions.value.length && (aloud || !before)) remind()
  }

  function remind() {
    // The timer comes here too, whether or not anything waits.
    if (restockDecisions.value.length) playSignal('restock.decide')
  }

  watch(
    () => [auth.isLoggedIn, auth.userId, auth.venueRole, auth.activeVenueId],
    () => load(),
    { immediate: true },
  )
  onLive('restock.decide', () => load(true))
  // Events may have been missed while the connection was down.
  onLive(['restock.decided', 'reconnected'], () => load())
  onScopeDispose(onReturn(() => load()))
  repeatEvery(remindEvery, remind)
}

/** False when a colleague was quicker; nothing where it is settled, but nobody answered by whom. */
export async function decideRestock(
  { id }: RestockDecision,
  choice: RestockChoice,
): Promise<boolean | undefined> {
  let isOurs = true
  try {
    await known.change(async () => {
      isOurs = await answer(id, choice)
      // Filtered after the answer has come, so questions that arrived meanwhile stay.
      return restockDecisions.value.filter((one) => one.id !== id)
    })
  } catch (error) {
    if (!outcomeUnknown(error)) throw error
    // The answer may have been stored although no reply came. If the question is gone from the
    // fresh list it is settled; if it is still there, the error stands.
    await known.load()
    if (restockDecisions.value.some((one) => one.id === id)) throw error
    return undefined
  }
  if (!isOurs) void known.load()
  return isOurs
}

/**
 * A colleague's earlier answer shows in two ways, as `alreadyDecided` or as a 404; both give
 * false.
 */
async function answer(id: string, choice: RestockChoice): Promise<boolean> {
  try {
    const reply = await write<{ alreadyDecided?: boolean }>(`/restock/decisions/${id}`, {
      body: { choice },
    })
    return !reply.alreadyDecided
  } catch (error) {
    if (error instanceof ApiError && error.statusCode === 404) return false
    throw error
  }
}

export async function orderAllForTomorrow() {
  try {
    await known.change(async () => {
      const wanted = { body: { choice: 'tomorrow' } }
      const isDecided = () => !restockDecisions.value.length
      await writeOrLook('/restock/decisions/all', wanted, known.load, isDecided)
      return []
    })
  } catch (error) {
    // Some may be settled in spite of the error, so the list is read again while the caller gets
    // the error.
    void known.load()
    throw error
  }
}
