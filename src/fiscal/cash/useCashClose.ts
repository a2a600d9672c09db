/*
 * Holds the state of counting one's own cash: what the server expects, the form, and the result.
 * Opening the form clears it and reads the expected cash again; closing sends the count and, on
 * success, swaps the form for the result and adds the count to the answer already on hand. The
 * need to count is worked out from that answer, so it changes without another read. A failed try
 * leaves the form open with what was typed, ready to be sent again.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import { formatMoney } from '@/core/i18n/numbers'
import type { CashClose, CashReconciliation } from './records'
import { cashToCount } from './cashToCount'

/** The cash that somebody took today, until they have counted it. */
export function useCashClose() {
  // Whoever may not see their cash has none to count.
  const failing = useBoardFailure((labels, error) =>
    error instanceof ApiError && error.statusCode === 403 ? '' : errorText(labels, error),
  )
  const { answer, loading, failure, load, show } = useLiveAnswer(
    () => apiCall<CashClose>('/cash-report/me'),
    { failing },
  )
  const { write, forget } = createRepeatableWrite()
  const task = useTask()
  const currency = computed(() => answer.value?.currencySymbol || 'zł')

  const isCounting = ref(false)
  const isDone = ref(false)
  // Null means that nothing has been typed yet. 0 is a real count, of an empty drawer.
  const counted = ref<number | null>(null)
  const note = ref('')
  const result = shallowRef<CashReconciliation>()

  function open() {
    task.begin()
    // A new opening is a new count, so it must not be taken for a repeat of the one before.
    forget()
    counted.value = null
    note.value = ''
    isCounting.value = true
    // Guests may have paid since the page was opened.
    void load()
  }

  // Given up after a try that nobody answered: it may be counted already.
  watch(isCounting, (stillCounts) => {
    if (!stillCounts && task.unanswered.value) void load()
  })

  async function close() {
    const countedCash = counted.value
    if (countedCash === null || countedCash < 0) return
    // A note of spaces alone becomes undefined and is left out of the request.
    const body = { countedCash, note: note.value.trim() || undefined }
    await task.run(async () => {
      const reply = await write<CashReconciliation>('/cash-report/close', { body })
      result.value = reply
      isCounting.value = false
      isDone.value = true
      keep(reply)
    })
  }

  // Puts the saved count into the current answer. If 250 was on hand and the server expected
  // 262.50 at the count, the total rises to 262.50; as the highest count is the same, nothing is
  // left to count. Without an answer there is nothing to add to.
  function keep(reply: CashReconciliation) {
    if (!answer.value) return
    const { totals, reconciliations } = answer.value
    show({
      ...answer.value,
      totals: { cashExpected: Math.max(totals.cashExpected, reply.expectedCash) },
      reconciliations: [...reconciliations, reply],
    })
  }

  return reactive({
    /** Why nobody knows whether there is cash to count. */
    unread: computed(() => (answer.value ? '' : failure.value)),
    loading,
    load,
    currency,
    money: (amount: number | null | undefined) => formatMoney(amount, currency.value),
    expected: computed(() => answer.value?.totals.cashExpected ?? 0),
    isNeeded: computed(() => !!answer.value && cashToCount(answer.value)),
    isSettled: computed(() => !!answer.value?.reconciliations.length),
    isCounting,
    isDone,
    counted,
    note,
    result,
    saving: task.running,
    error: task.error,
    unanswered: task.unanswered,
    open,
    close,
  })
}
