import { computed, reactive, ref, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { latestAnswer } from '@/core/api/latestAnswer'
import { onLive } from '@/core/live/onLive'
import type { ShoppingList } from '@/stock/shopping/records'
import type { BuffetDayState } from './useBuffetDay'

const usualWindow = 3
export const longestWindow = 14

/** What coming meals put on the shopping list, and for how many days ahead. */
export function useBuffetShopping(board: BuffetDayState) {
  const summary = latestAnswer('', readEarliest)
  const setting = ref<number>()
  const window = computed(() => board.today?.forecastDays ?? setting.value)
  const typed = ref<number | null>()
  const saving = ref(false)

  /** By when the first of it has to be bought. */
  async function readEarliest(): Promise<string> {
    const { buy, radar } = await apiCall<ShoppingList>('/shopping', { silentBackground: true })
    const [first = ''] = [...buy, ...radar]
      .filter(
        ({ source, status }) => source === 'buffet' && !['bought', 'received'].includes(status),
      )
      .flatMap(({ buyBy }) => buyBy || [])
      .toSorted()
    return first
  }

  async function load() {
    if (!board.duties.manages) return
    await summary.load().catch(() => (summary.state.value = ''))
  }

  async function loadWindow() {
    if (board.duties.role !== 'owner') return
    const venue = await apiCall<{ buffetForecastDays?: number }>('/venue').catch(() => undefined)
    setting.value = venue?.buffetForecastDays ?? setting.value
  }

  watch(
    () => board.duties.role,
    () => Promise.all([load(), loadWindow()]),
    { immediate: true },
  )
  onLive(['shopping.changed', 'reconnected'], load, { debounce: 500 })

  async function saveWindow() {
    const days = typed.value
    if (days === undefined || saving.value) return
    const wanted = Math.min(longestWindow, Math.max(0, Math.round(days ?? usualWindow)))
    if (wanted !== window.value) {
      saving.value = true
      board.failure = ''
      try {
        await apiCall('/venue', { method: 'PATCH', body: { buffetForecastDays: wanted } })
        setting.value = wanted
        await board.reload()
        void load()
      } catch (error) {
        board.refuse(error)
      }
      saving.value = false
    }
    typed.value = undefined
  }

  return reactive({
    earliest: summary.state,
    /** So many days of typed covers are bought for; unknown where the server doesn't say. */
    window,
    shownWindow: computed(() => (typed.value === undefined ? window.value : typed.value)),
    typeWindow: (days: number | null) => (typed.value = days),
    saveWindow,
    saving,
    load,
  })
}

export type BuffetShopping = ReturnType<typeof useBuffetShopping>
