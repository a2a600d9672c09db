/*
 * Runs the BLIK payment against a fake server and fake timers, so that a minute of waiting passes
 * at once. payBlik() numbers the payments and the questions about them, and the test decides the
 * answer by either. The first question goes out two seconds after the payment and the next ones
 * two seconds apart, so question 30 falls on second 60, the last moment of the guest's patience.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { fakePage } from '../../tests/rules/fakePage'
import { fakeServer } from '../../tests/rules/fakeServer'
import { useBlikPayment } from './useBlikPayment'

let scope: EffectScope

beforeEach(() => {
  fakePage()
  setActivePinia(createPinia())
  vi.useFakeTimers()
  // onScopeDispose needs a scope; stopping it after the test clears the interval that asks the
  // bank.
  scope = effectScope()
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

type Answer = 'lost' | { data: { status: string } }
const says = (status: string): Answer => ({ data: { status } })
const saysLater = (status: string, seconds: number) =>
  new Promise<Answer>((resolve) => setTimeout(() => resolve(says(status)), seconds * 1000))
const secondsPass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)

/** Sends a code. The bank answers the question of each moment, by its number and payment. */
function payBlik(answer: (question: number, paymentId: string) => Answer | Promise<Answer>) {
  let payments = 0
  let questions = 0
  const requests = fakeServer(({ call }) => {
    if (call.startsWith('POST')) return { data: { paymentId: `payment-${++payments}` } }
    return answer(++questions, call.split('/').at(-1) ?? '')
  })
  const onPaid = vi.fn()
  const blik = scope.run(() => useBlikPayment(onPaid))
  if (!blik) throw new Error('The scope has ended')
  // A tip of 0 is left out of the body, while a billNo of 0 is still sent.
  const pay = () => blik.pay('table-1', { code: '123456', billNo: 0, tip: 0 })
  return { ...blik, pay, onPaid, requests }
}

test('a payment that is confirmed in the last moment counts', async () => {
  const { pay, onPaid, error, waiting, requests } = payBlik((question) =>
    says(question < 30 ? 'waiting' : 'settled'),
  )
  await pay()
  expect(requests[0]?.body).toEqual({ code: '123456', billNo: 0 })
  await secondsPass(58)
  expect(waiting.value).toBe(true)
  await secondsPass(60)
  expect(onPaid).toHaveBeenCalledOnce()
  // One request sent the code and 30 asked for its status; nothing was asked after the answer.
  expect([waiting.value, error.value, requests.length]).toEqual([false, '', 31])
})

test.each([
  ['refused', 'failed', 2],
  ['never confirmed', 'waiting', 60],
])('a payment that is %s can be tried again', async (_, status, seconds) => {
  const { pay, onPaid, error, waiting } = payBlik(() => says(status))
  await pay()
  await secondsPass(seconds)
  expect([waiting.value, error.value]).toEqual([false, 'PAY_BLIK_TIMEOUT'])
  expect(await pay()).toBe(true)
  expect([waiting.value, error.value]).toEqual([true, ''])
  expect(onPaid).not.toHaveBeenCalled()
})

test('nobody is told that nothing was paid before the server says so', async () => {
  // At second 70 the patience is over but no status has come, so the wait goes on. Question 40, at
  // second 80, brings the answer.
  const { pay, onPaid, error } = payBlik((question) => (question < 40 ? 'lost' : says('settled')))
  await pay()
  await secondsPass(70)
  expect(error.value).toBe('')
  await secondsPass(10)
  expect(onPaid).toHaveBeenCalledOnce()
})

test('what the bank says late of another payment changes nothing', async () => {
  const { pay, onPaid, waiting } = payBlik((question, paymentId) => {
    // Asked at second 2, this answer comes at second 5. By then question 2 has ended payment-1,
    // and payment-2 is awaited.
    if (question === 1) return saysLater('settled', 3)
    return says(paymentId === 'payment-1' ? 'failed' : 'waiting')
  })
  await pay()
  await secondsPass(4)
  await pay()
  await secondsPass(2)
  expect(waiting.value).toBe(true)
  expect(onPaid).not.toHaveBeenCalled()
})

test('two answers that say "settled" are one payment', async () => {
  // Questions at seconds 2 and 4 are both under way when the first answer comes at second 5. It
  // clears the awaited payment, so the second answer no longer matches.
  const { pay, onPaid } = payBlik(() => saysLater('settled', 3))
  await pay()
  await secondsPass(20)
  expect(onPaid).toHaveBeenCalledOnce()
})
