/*
 * Checks which sounds the courier's queue gives as it changes from one look to the next. The
 * helper keeps one signals object for all looks of a test, so each look is compared with the one
 * before it and the order of the calls matters.
 */
import { expect, test } from 'vitest'
import type { DeliveryJob } from '../records'
import { createQueueSignals } from './queueSignals'

function ear() {
  const heard: string[] = []
  const signals = createQueueSignals((signal) => heard.push(signal))
  /** A queue such as "1 2:me 3:iga", with what was cancelled. */
  function look(queue: string, cancelled: string[] = [], dismissed: string[] = []) {
    // Emptied in place, because the callback above keeps pushing into this same array.
    heard.length = 0
    const orders = queue.split(' ').map((entry) => {
      // An entry without a colon leaves courierUserId undefined, which counts as waiting.
      const [sessionId, courierUserId] = entry.split(':')
      return { sessionId, courierUserId } as DeliveryJob
    })
    const cancelledRecently = cancelled.map((sessionId) => ({ sessionId, pickupCode: '1' }))
    signals.note({ orders, cancelledRecently }, 'me', (id) => dismissed.includes(id))
    return [...heard]
  }
  return { look, signals }
}

test('only what others bring about is heard, and once', () => {
  const { look, signals } = ear()
  expect(look('1 2')).toEqual([])
  expect(look('1 2 3 4')).toEqual(['courier.new'])
  // Without this, 3 would be new among the own deliveries at the next look and sound.
  signals.take('3')
  expect(look('1 2 3:me 4')).toEqual([])
  // The manager gives one, a colleague takes another.
  expect(look('1:me 2:iga 3:me 4')).toEqual(['courier.new'])
  // A colleague gives it back.
  expect(look('1:me 2 3:me 4')).toEqual(['courier.new'])
})

test('a cancelled delivery is heard once, also at the first look, until its notice is closed', () => {
  const { look } = ear()
  expect(look('1', ['9'])).toEqual(['order.cancelled'])
  // 9 was heard at the look before, so the one sound is for 8.
  expect(look('1', ['9', '8'])).toEqual(['order.cancelled'])
  expect(look('1', ['9', '8', '7'], ['7'])).toEqual([])
})
