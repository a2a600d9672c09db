import { computed, ref, shallowReactive, watch } from 'vue'
import { useDialogAbout } from '@/components/useDialogAbout'
import { changeAndRead } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { isOutsideHours } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { onLive } from '@/core/live/onLive'
import { onWindowEvent } from '@/core/onWindowEvent'
import { useAuthStore } from '@/core/session/auth'
import { playSignal } from '@/device/signals/player'
import { useTextToSpeech } from '@/device/voice/speaking/useTextToSpeech'
import { useCourierPosition } from '../courierPosition'
import type { DeliveryJob, DeliveryOutcome, DeliveryQueue } from '../records'
import { codesText, groupByAddress, ownJobs, waitingJobs, type DeliveryGroup } from './groups'
import { createQueueSignals } from './queueSignals'
import { rememberedIds } from './rememberedIds'
import { useDeliveryChat } from './useDeliveryChat'

const refreshEvery = 30_000

type DeliveryStep = 'take' | 'depart' | 'delivered' | 'release'

export interface DeliveryProof {
  outcome: DeliveryOutcome
  note: string
  /** A data URL; empty without one. */
  photo: string
}

const ridden = (jobs: readonly DeliveryJob[]) =>
  jobs.filter(({ status }) => status === 'delivering')

/** The deliveries as a courier runs them. `loaded` runs after each look at the queue. */
export function useCourierBoard(loaded: () => void) {
  const auth = useAuthStore()
  const onDuty = ref(false)
  /** Nothing moves behind a dialog about a delivery. */
  const dialogs = {
    outcome: useDialogAbout<DeliveryGroup>(),
    ask: useDialogAbout<DeliveryJob>(),
    transfer: useDialogAbout<DeliveryJob>(),
  }
  const held = computed(() => Object.values(dialogs).some(({ isOpen }) => isOpen))
  const failing = useBoardFailure(
    // The frame says that the venue is closed.
    (labels, error) => (isOutsideHours(error) ? '' : errorText(labels, error)),
    // What somebody did and was refused stays until it is closed.
    Infinity,
  )

  const signals = createQueueSignals((signal) => void playSignal(signal))
  const dismissed = rememberedIds('morentaCourierCancelledSeen', 50)
  const chat = useDeliveryChat()
  const { primeSpeech } = useTextToSpeech()
  const {
    answer: queue,
    loading,
    load,
  } = useLiveAnswer(readQueue, {
    follows: ['takeout.changed', 'order.changed'],
    debounce: 100,
    every: refreshEvery,
    failing,
  })

  const jobs = computed(() => queue.value?.orders ?? [])
  const own = computed(() => ownJobs(jobs.value, auth.userId))
  const onRoad = computed(() => ridden(own.value))
  const waiting = computed(() => waitingJobs(jobs.value))
  const others = computed(() =>
    jobs.value.filter(({ courierUserId }) => courierUserId && courierUserId !== auth.userId),
  )
  const colleagues = computed(() =>
    (queue.value?.couriers ?? []).filter(({ userId }) => userId !== auth.userId),
  )
  /** Closed notices are hidden at once; the device remembers them. */
  const closed = shallowReactive(new Set<string>())
  const cancelled = computed(() =>
    (queue.value?.cancelledRecently ?? []).filter(
      ({ sessionId }) => !closed.has(sessionId) && !dismissed.has(sessionId),
    ),
  )

  async function readQueue(): Promise<DeliveryQueue> {
    // But whether a step was done whose answer got lost, only a new look says.
    if (held.value && queue.value && !busy.size) return queue.value
    const query = { v: 2 }
    const reply = await apiCall<DeliveryQueue>('/delivery/queue', { query, recurring: true })
    void chat.read(ridden(ownJobs(reply.orders, auth.userId)))
    loaded()
    return reply
  }

  watch(held, () => {
    // Read where it was caused, before the dialog or in it.
    failing.failure.value = ''
    if (!held.value) void load()
  })

  watch(queue, (newest) => {
    if (!newest) return
    if (auth.venueRole === 'courier' && typeof newest.atWork === 'boolean') {
      onDuty.value = newest.atWork
    }
    signals.note(newest, auth.userId, dismissed.has)
  })

  /** Orders with a step on its way. */
  const busy = shallowReactive(new Set<string>())
  const { write } = createRepeatableWrite()

  /** Sends the step for one order after the other; gives those for which it failed. */
  async function stepFor(
    orders: readonly DeliveryJob[],
    word: DeliveryStep,
    bodyOf: (order: DeliveryJob) => object = () => ({}),
  ): Promise<DeliveryJob[]> {
    if (orders.some(({ sessionId }) => busy.has(sessionId))) return [...orders]
    const failed: DeliveryJob[] = []
    failing.failure.value = ''
    // The whole group, which changes its place in the lists with its first order.
    for (const { sessionId } of orders) busy.add(sessionId)
    for (const order of orders) {
      const { sessionId } = order
      if (word === 'take') signals.take(sessionId)
      const sent = write(`/delivery/${sessionId}/${word}`, { body: bodyOf(order) })
      // Whoever was refused sees why: another courier was quicker, or the guest has cancelled.
      await changeAndRead(sent, load, () => isDone(word, sessionId)).catch((failure: unknown) => {
        failed.push(order)
        failing.refuse(failure, codesText(failed))
      })
    }
    for (const { sessionId } of orders) busy.delete(sessionId)
    return failed
  }

  /** What the list says of a step whose answer was lost. */
  function isDone(word: DeliveryStep, sessionId: string): boolean {
    const job = own.value.find((one) => one.sessionId === sessionId)
    if (word === 'take') return !!job
    return word === 'depart' ? job?.status === 'delivering' : !job
  }

  function run({ orders }: DeliveryGroup, step: 'take' | 'depart') {
    // On the road, the phone speaks without being touched.
    primeSpeech()
    return stepFor(orders, step)
  }

  /** The first order carries the photo for all of them. Gives what couldn't be closed. */
  async function deliver(orders: readonly DeliveryJob[], proof: DeliveryProof) {
    const [first] = orders
    const { outcome, photo } = proof
    const note = proof.note.trim() || undefined
    return stepFor(orders, 'delivered', (order) => ({
      outcome,
      note,
      photoBase64: (order === first && photo) || undefined,
    }))
  }

  function dismiss(sessionId: string) {
    closed.add(sessionId)
    dismissed.add(sessionId)
  }

  // Whoever stands at a closed door waits for the answer.
  onLive('chat.changed', () => chat.read(onRoad.value))
  onWindowEvent('morenta:courier-duty', ({ detail }) => (onDuty.value = detail.ready))
  useCourierPosition(() => onDuty.value || onRoad.value.length > 0)

  return {
    queue,
    loading,
    load,
    dialogs,
    held,
    failure: failing.failure,
    refuse: failing.refuse,
    ownGroups: computed(() => groupByAddress(own.value)),
    waitingGroups: computed(() => groupByAddress(waiting.value)),
    own,
    waiting,
    others,
    riding: computed(() => onRoad.value.length > 0),
    colleagues,
    cancelled,
    dismiss,
    repliesOf: chat.repliesOf,
    busy,
    run,
    release: (order: DeliveryJob) => stepFor([order], 'release'),
    deliver,
  }
}
