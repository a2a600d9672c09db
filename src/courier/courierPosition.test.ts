/*
 * Drives the position reports with a faked clock, device and server, and reads from the sent
 * bodies which places went out. The steps build on each other, because the limit of 20 seconds
 * counts from the last attempt.
 */
import { expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { fakePage } from '../../tests/rules/fakePage'
import { fakeServer } from '../../tests/rules/fakeServer'
import { useCourierPosition } from './courierPosition'

test('the venue knows where a courier at work is, every 20 seconds and never later than then', async () => {
  vi.useFakeTimers()
  fakePage()
  // watchPosition replaces this with the listener it is given, so that at() can play the device.
  let move = (_place: object) => undefined as unknown
  const geolocation = { watchPosition: (hear: typeof move) => (move = hear), clearWatch: vi.fn() }
  vi.stubGlobal('navigator', { ...navigator, geolocation })
  const sent = fakeServer(() => 'lost')
  const at = (latitude: number) => move({ coords: { latitude, longitude: 21 } })
  const sentPlaces = async () => {
    await vi.advanceTimersByTimeAsync(5000)
    return sent.map(({ body }) => (body as { lat: number }).lat)
  }

  const atWork = ref(false)
  const scope = effectScope()
  scope.run(() => useCourierPosition(() => atWork.value))
  at(52.1)
  expect(await sentPlaces()).toEqual([])
  // Whoever stands still is heard of, too.
  atWork.value = true
  // The watcher runs only after a tick, and it is what sends the place that was heard before work
  // began.
  await nextTick()
  expect(await sentPlaces()).toEqual([52.1])
  // Five seconds after the first report, so this place is held back.
  at(52.2)
  expect(await sentPlaces()).toEqual([52.1])
  await vi.advanceTimersByTimeAsync(10_000)
  // Exactly 20 seconds after the first report: the limit asks for less than that to hold a place
  // back.
  at(52.3)
  expect(await sentPlaces()).toEqual([52.1, 52.3])
  scope.stop()
  expect(geolocation.clearWatch).toHaveBeenCalledOnce()
  vi.useRealTimers()
})
