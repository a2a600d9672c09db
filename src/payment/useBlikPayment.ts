import { onScopeDispose, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import { roundMoney } from '@/core/money'

interface BlikRequest {
  code: string
  /** Without it, everything that the party still has to pay. */
  billNo?: number
  tip?: number
}

/** How long the guest has to confirm in the bank's application, and how often we ask. */
const patience = 60
const askEvery = 2

/** Sends a BLIK code to the bank and waits until the guest has confirmed the payment. */
export function useBlikPayment(onPaid: () => void) {
  const labels = useLabels()
  const { write } = createRepeatableWrite()
  const { running: sending, error, run } = useTask()
  const waiting = ref(false)
  const secondsLeft = ref(0)

  /** The payment waited for. What the bank says of any other comes too late to count. */
  let awaited = ''
  let timer: ReturnType<typeof setInterval> | undefined

  /** True once the code is with the bank. */
  async function pay(sessionId: string, { code, billNo, tip = 0 }: BlikRequest): Promise<boolean> {
    if (waiting.value) return false
    const body = { code, billNo, ...(tip > 0 && { tipAmount: roundMoney(tip) }) }
    return run(async () => {
      const path = `/sessions/${sessionId}/blik`
      const { paymentId } = await write<{ paymentId: string }>(path, { body })
      waitFor(paymentId)
    })
  }

  function waitFor(paymentId: string) {
    awaited = paymentId
    waiting.value = true
    secondsLeft.value = patience
    timer = setInterval(ask, askEvery * 1000)
  }

  function stopWaiting() {
    clearInterval(timer)
    awaited = ''
    waiting.value = false
  }

  async function ask() {
    const paymentId = awaited
    secondsLeft.value = Math.max(0, secondsLeft.value - askEvery)
    const isOver = secondsLeft.value === 0
    const status = await statusOf(paymentId)
    if (paymentId !== awaited) return
    if (status === 'settled') {
      stopWaiting()
      onPaid()
    } else if (status === 'failed' || (status && isOver)) {
      stopWaiting()
      error.value = labels.PAY_BLIK_TIMEOUT
    }
  }

  onScopeDispose(stopWaiting)

  return { sending, waiting, secondsLeft, error, pay }
}

/**
 * Nothing when no answer came. Then the guest may have paid all the same, so nobody says that they
 * haven't before the server does.
 */
async function statusOf(paymentId: string): Promise<string | undefined> {
  try {
    const path = `/sessions/payments/${paymentId}`
    return (await apiCall<{ status: string }>(path, { silentBackground: true })).status
  } catch {
    return undefined
  }
}
