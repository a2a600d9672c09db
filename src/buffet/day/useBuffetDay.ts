import { computed, reactive, ref, watch } from 'vue'
import { useActs } from '@/components/useActs'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useAuthStore } from '@/core/session/auth'
import { addDays } from '@/core/time/days'
import type { BuffetDay, BuffetDayPlan } from './records'
import { dutiesOf } from './duties'
import { defaultService, dayServiceNames } from './serviceOrder'

/** Whatever changes a plan, its dishes or what is left of them; sales bring many events at once. */
const live = {
  follows: [
    'buffet.changed',
    'buffet.plan',
    'buffet.plan.changed',
    'buffet.plan.reminder',
    'buffet.ready',
    'buffet.refill',
    'stock.changed',
  ],
  debounce: 150,
} as const

export type DayView = 'today' | 'tomorrow'

/** The buffet's day as everybody at it sees it, and the look ahead at the next one. */
export function useBuffetDay() {
  const auth = useAuthStore()
  const duties = computed(() => dutiesOf(auth.venueRole))
  const failing = useBoardFailure()
  const { failure, refuse } = failing
  const { busy, act } = useActs(() => undefined, failing)
  const { write, forget } = createRepeatableWrite()
  type Wanted = Parameters<typeof write>[1]

  const today = useLiveAnswer(() => apiCall<BuffetDay>('/buffet', { recurring: true }), {
    ...live,
    failing,
  })
  const tomorrow = computed(() => today.answer.value && addDays(today.answer.value.businessDay, 1))
  const view = ref<DayView>('today')
  /** Where tomorrow can't be shown, today is. */
  const next = useLiveAnswer(async (day) => (day === 'tomorrow' ? readTomorrow() : undefined), {
    ...live,
    chosen: view,
    failing,
  })

  const shown = computed(() => next.answer.value ?? today.answer.value)
  const services = computed(() => shown.value?.services ?? [])
  const selected = ref('')
  // Whoever looks at a service goes on looking at it, as long as there is one.
  watch(services, (list) => {
    if (list.length && list.every(({ id }) => id !== selected.value)) {
      selected.value = defaultService(list)?.id ?? ''
    }
  })

  async function readTomorrow() {
    const day = tomorrow.value
    const board = await apiCall<BuffetDay>(`/buffet?day=${day}`, { recurring: true })
    if (board.businessDay === day || board.day === day) return board
    throw new Error('BUFFET_TOMORROW_UNAVAILABLE')
  }

  const load = () => Promise.all([today.load(), next.load()])
  const { take } = today

  /** Where only the answer got lost, the day shows all the same what was done. */
  const unlessMade = <Reply>(changing: Promise<Reply>, isMade: () => boolean) =>
    changeOrLook(changing, load, () => {
      const isDone = isMade()
      // Whoever wants the same once more means another one.
      if (isDone) forget()
      return isDone
    })

  /** A change that is answered with the day. */
  const change = (path: string, wanted: Wanted, isMade: () => boolean) =>
    unlessMade(take(write<BuffetDay>(path, wanted)), isMade)

  /** One that is answered with the day and a count; nothing where that got lost. */
  async function changeAndCount<Count extends string>(
    path: string,
    wanted: Wanted,
    isMade: () => boolean,
  ) {
    const answering = write<{ board: BuffetDay } & Record<Count, number>>(path, wanted)
    const day = await unlessMade(take(answering.then(({ board }) => board)), isMade)
    return day && answering
  }

  /** One whose answer says nothing of the day. */
  async function changeUnseen(path: string, wanted: Wanted, isMade: () => boolean) {
    await unlessMade(write(path, wanted), isMade)
    await load()
  }

  return reactive({
    duties,
    failure,
    refuse,
    busy,
    act,
    loading: computed(() => today.loading.value || next.loading.value),
    view,
    today: today.answer,
    /** A dish of today's plans, as it is now. */
    dishNow: (id: string) =>
      today.answer.value?.services.flatMap(({ items }) => items).find((dish) => dish.id === id),
    tomorrow,
    /** Today's or tomorrow's. */
    shown,
    services,
    names: computed(() => dayServiceNames(services.value)),
    selected,
    service: computed((): BuffetDayPlan | undefined =>
      services.value.find(({ id }) => id === selected.value),
    ),
    isToday: computed(() => view.value === 'today'),
    load,
    take,
    change,
    changeAndCount,
    changeUnseen,
  })
}

export type BuffetDayState = ReturnType<typeof useBuffetDay>
