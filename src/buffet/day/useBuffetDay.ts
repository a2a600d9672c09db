import { computed, reactive, ref, watch } from 'vue'
import { oneSaveAtATime } from '@/components/editing/oneSaveAtATime'
import { useActs } from '@/components/useActs'
import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import { latestAnswer } from '@/core/api/latestAnswer'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { addDays } from '@/core/time/days'
import type { BuffetDay, BuffetDayPlan } from './records'
import { dutiesOf } from './duties'
import { defaultService, dayServiceNames } from './serviceOrder'

export type DayView = 'today' | 'tomorrow'

/** The buffet's day as everybody at it sees it, and the look ahead at the next one. */
export function useBuffetDay() {
  const auth = useAuthStore()
  const duties = computed(() => dutiesOf(auth.venueRole))
  const failing = useBoardFailure()
  const { failure, refuse, loaded } = failing
  const { busy, act } = useActs(() => undefined, failing)
  const { write } = createRepeatableWrite()

  const today = latestAnswer<BuffetDay | undefined>(undefined, () =>
    apiCall('/buffet', { recurring: true }),
  )
  const next = latestAnswer<BuffetDay | undefined>(undefined, readNext)
  const tomorrow = computed(() => today.state.value && addDays(today.state.value.businessDay, 1))
  const view = ref<DayView>('today')
  const loading = ref(true)
  /** What came of the last thing done here. */
  const notice = ref('')

  const shown = computed(() => (view.value === 'tomorrow' && next.state.value) || today.state.value)
  const services = computed(() => shown.value?.services ?? [])
  const selected = ref('')
  // Whoever looks at a service goes on looking at it, as long as there is one.
  watch(services, (list) => {
    if (list.length && list.every(({ id }) => id !== selected.value)) {
      selected.value = defaultService(list)?.id ?? ''
    }
  })

  // It says nothing of the day or the service that somebody turns to.
  watch([view, selected], () => (notice.value = ''))

  async function readNext() {
    const day = tomorrow.value
    const board = await apiCall<BuffetDay>(`/buffet?day=${day}`, { recurring: true })
    if (board.businessDay === day || board.day === day) return board
    throw new Error('BUFFET_TOMORROW_UNAVAILABLE')
  }

  /** Where tomorrow can't be shown, today is. */
  async function loadTomorrow() {
    try {
      await next.load()
    } catch (error) {
      if (view.value !== 'tomorrow') return
      next.state.value = undefined
      view.value = 'today'
      refuse(error)
    }
  }

  // Whatever happens while one is being read asks for the next.
  const { save: reload } = oneSaveAtATime(async () => {
    try {
      await today.load()
      loaded()
    } catch (error) {
      failing.failToLoad(error)
    }
    if (view.value === 'tomorrow') await loadTomorrow()
  })

  async function load() {
    loading.value = true
    failure.value = ''
    await reload()
    loading.value = false
  }
  void load()
  onLive(
    [
      'buffet.changed',
      'buffet.plan',
      'buffet.ready',
      'buffet.refill',
      'stock.changed',
      'reconnected',
    ],
    reload,
  )

  async function show(day: DayView) {
    if (day === view.value) return
    view.value = day
    if (day === 'today') return
    loading.value = true
    await loadTomorrow()
    loading.value = false
  }

  /** A change asked for again after a lost answer is answered as it was the first time. */
  let mayBeOld = false

  /** Takes the day that a change was answered with, unless a newer one is there already. */
  async function take(answering: Promise<BuffetDay>) {
    try {
      const isNewest = await today.take(answering)
      if (!isNewest || mayBeOld) void reload()
      mayBeOld = false
    } catch (error) {
      mayBeOld ||= outcomeUnknown(error)
      throw error
    }
  }

  /** A change that is answered with the day. */
  const change = (path: string, wanted?: Parameters<typeof write>[1]) =>
    take(write<BuffetDay>(path, wanted))

  /** One that is answered with the day and a count. */
  async function changeAndCount<Count extends string>(
    path: string,
    wanted?: Parameters<typeof write>[1],
  ) {
    const answering = write<{ board: BuffetDay } & Record<Count, number>>(path, wanted)
    await take(answering.then(({ board }) => board))
    return answering
  }

  /** One whose answer says nothing of the day. */
  async function changeUnseen(path: string, wanted?: Parameters<typeof write>[1]) {
    await write(path, wanted)
    await reload()
  }

  return reactive({
    duties,
    failure,
    refuse,
    notice,
    busy,
    act,
    loading,
    view,
    today: today.state,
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
    reload,
    loadTomorrow,
    show,
    take,
    change,
    changeAndCount,
    changeUnseen,
  })
}

export type BuffetDayState = ReturnType<typeof useBuffetDay>
