/*
 * Finds the earliest buying day among the buffet's lines on the shopping list, and lets people
 * change how many days ahead are bought for. The stored number comes from the board or else from
 * the venue's setting; a typed one lies over it until saveWindow is through.
 */
import { computed, reactive, ref } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { ShoppingList } from '@/stock/shopping/records'
import type { BuffetDayState } from './useBuffetDay'

/**
 * Stored when somebody empties the field and saves.
 */
const usualWindow = 3
export const longestWindow = 14

/** What coming meals put on the shopping list, and for how many days ahead. */
export function useBuffetShopping(board: BuffetDayState) {
  const { answer: earliest, load } = useLiveAnswer(readEarliest, {
    follows: ['shopping.changed'],
    debounce: 500,
  })
  const {
    answer: setting,
    load: readSetting,
    show,
  } = useLiveAnswer(async () => {
    // Only owners read the setting; for others the number stays unknown unless the board tells it.
    if (board.duties.role !== 'owner') return undefined
    return (await apiCall<{ buffetForecastDays?: number }>('/venue')).buffetForecastDays
  })
  const window = computed(() => board.today?.forecastDays ?? setting.value)
  // Undefined means that nothing is typed, null that the field was emptied; only the first shows
  // the stored number.
  const typed = ref<number | null>()

  /** By when the first of it has to be bought. */
  async function readEarliest(): Promise<string> {
    if (!board.duties.manages) return ''
    const { buy, radar } = await apiCall<ShoppingList>('/shopping', { silentBackground: true })
    // Lines without a buying day drop out. The rest are sorted as text, and an empty string is
    // left where there are none.
    const [first = ''] = [...buy, ...radar]
      .filter(
        ({ source, status }) => source === 'buffet' && !['bought', 'received'].includes(status),
      )
      .flatMap(({ buyBy }) => buyBy || [])
      .toSorted()
    return first
  }

  async function saveWindow() {
    const days = typed.value
    if (days === undefined) return
    // 2.6 becomes 3, 20 becomes 14 and -1 becomes 0.
    const wanted = Math.min(longestWindow, Math.max(0, Math.round(days ?? usualWindow)))
    if (wanted !== window.value) {
      await board.act('window', async () => {
        const body = { buffetForecastDays: wanted }
        await changeOrLook(
          apiCall('/venue', { method: 'PATCH', body }),
          () => Promise.all([board.load(), readSetting()]),
          () => window.value === wanted,
        )
        // The change's own answer isn't read, so the setting is given the new number here.
        show(wanted)
        await board.load()
        // Not awaited: saving ends without waiting for the new buying day.
        void load()
      })
    }
    typed.value = undefined
  }

  return reactive({
    earliest: computed(() => earliest.value ?? ''),
    /** So many days of typed covers are bought for; unknown where the server doesn't say. */
    window,
    shownWindow: computed(() => (typed.value === undefined ? window.value : typed.value)),
    typeWindow: (days: number | null) => (typed.value = days),
    saveWindow,
    saving: computed(() => board.busy.has('window')),
    load,
  })
}

export type BuffetShopping = ReturnType<typeof useBuffetShopping>
