/*
 * Steers the live channel through a fake `EventSource` and a fake clock, and checks when it opens
 * streams and what it tells the page. Streams that the channel opens are kept in a static list,
 * where tests open, break or count them; its broadcasts are collected in `heard`. The channel's
 * own state outlives a test, so each one ends by disconnecting.
 */
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'
import { trackRequest } from '../api/requestTracking'
import { setTrainingSession } from '../session/trainingSession'
import { liveChannel, liveConnected } from './channel'

/** The browser's end of the stream, opened and broken by the test. */
class FakeStream extends EventTarget {
  /**
   * `CLOSED` is left undefined, so no failure here counts as a refused stream.
   */
  static readonly OPEN = 1
  static all: FakeStream[] = []
  static get latest(): FakeStream {
    const latest = FakeStream.all.at(-1)
    if (!latest) throw new Error('No stream was opened')
    return latest
  }

  readyState = 0

  constructor(
    readonly url: string,
    readonly options: EventSourceInit,
  ) {
    super()
    FakeStream.all.push(this)
  }

  succeed() {
    this.readyState = 1
    this.dispatchEvent(new Event('open'))
  }

  fail() {
    this.dispatchEvent(new Event('error'))
  }

  receive(data: string, name = 'message') {
    this.dispatchEvent(new MessageEvent(name, { data }))
  }

  close() {
    this.readyState = 2
  }
}

let heard: [type: string, detail: unknown][]

// The channel listens to the page for as long as the page lives.
beforeAll(() => {
  fakePage()
  vi.stubGlobal('EventSource', FakeStream)
  for (const type of ['reconnected', 'order.changed', 'session.changed', 'food.ready']) {
    addEventListener(`morenta:sse:${type}`, (event) =>
      heard.push([type, (event as CustomEvent).detail]),
    )
  }
})
afterAll(() => vi.unstubAllGlobals())

beforeEach(() => {
  vi.useFakeTimers()
  FakeStream.all = []
  heard = []
})
afterEach(() => {
  liveChannel.disconnect()
  setTrainingSession(null)
  vi.useRealTimers()
})

describe('a broken stream', () => {
  test('is opened again after 1, 2, 4, 8 and 16 seconds, then every 30', () => {
    liveChannel.connect()
    // The wait doubles with each attempt up to 32 seconds, which the limit cuts to 30.
    const waits = [1, 2, 4, 8, 16, 30, 30].map((seconds) => {
      FakeStream.latest.fail()
      const opened = FakeStream.all.length
      vi.advanceTimersByTime(seconds * 1000 - 1)
      const early = FakeStream.all.length - opened
      vi.advanceTimersByTime(1)
      return [early, FakeStream.all.length - opened]
    })
    expect(waits).toEqual(waits.map(() => [0, 1]))
    expect(FakeStream.all.filter(({ readyState }) => readyState !== 2)).toHaveLength(1)

    FakeStream.latest.succeed()
    expect(heard).toEqual([['reconnected', null]])
    // Opening has set the attempts back to 0, so the wait is one second again.
    FakeStream.latest.fail()
    vi.advanceTimersByTime(1000)
    expect(FakeStream.latest.readyState).toBe(0)
  })

  test("isn't opened twice when somebody connects meanwhile", () => {
    liveChannel.connect()
    FakeStream.latest.fail()
    // Opens at once and drops the waiting timer, which would otherwise bring a third stream.
    liveChannel.connect()
    vi.advanceTimersByTime(60_000)
    expect(FakeStream.all).toHaveLength(2)
  })

  test('is opened at once when the network or the server is back', () => {
    liveChannel.connect()
    FakeStream.latest.succeed()
    expect(heard).toEqual([])

    // Ignored while a stream is open, whereas `online` replaces even an open one.
    dispatchEvent(new Event('morenta:server-back'))
    expect(FakeStream.all).toHaveLength(1)
    dispatchEvent(new Event('online'))
    expect(FakeStream.all).toHaveLength(2)
    expect(liveConnected.value).toBe(false)
    dispatchEvent(new Event('morenta:server-back'))
    expect(FakeStream.all).toHaveLength(3)
    FakeStream.latest.succeed()
    expect(heard).toEqual([['reconnected', null]])
  })

  test('that has fallen silent is noticed by the heartbeats that stay away', () => {
    liveChannel.connect()
    const stream = FakeStream.latest
    stream.succeed()
    // The first beat only sets the start. The second comes at once, and the wait is the least, 60
    // seconds; the third, after 25, allows 75, so the one after 70 is in time and allows 210.
    for (const seconds of [25, 0, 25, 70]) {
      vi.advanceTimersByTime(seconds * 1000)
      stream.receive('{"type":"heartbeat"}')
    }
    expect(FakeStream.all).toHaveLength(1)
    // 210 seconds of silence, then one second before the first new try.
    vi.advanceTimersByTime(211_000)
    expect(FakeStream.all).toHaveLength(2)
    FakeStream.latest.succeed()
    expect(heard).toEqual([['reconnected', null]])
  })

  test('rests in a tab that nobody looks at while others need the connections', async () => {
    const look = async (hidden: boolean) => {
      Object.assign(document, { hidden })
      document.dispatchEvent(new Event('visibilitychange'))
      // Advances asynchronously, since the channel awaits three lock requests before it rests.
      await vi.advanceTimersByTimeAsync(60_000)
    }
    // A null lock means that the place is taken, here for each one asked.
    const request = (_name: string, _options: object, take: (lock: null) => unknown) =>
      Promise.resolve(take(null))
    Object.assign(navigator, { locks: { request } })
    liveChannel.connect()
    FakeStream.latest.succeed()
    await look(true)
    dispatchEvent(new Event('online'))
    expect(FakeStream.all.map(({ readyState }) => readyState)).toEqual([2])
    await look(false)
    expect(FakeStream.all).toHaveLength(2)
    FakeStream.latest.succeed()
    expect(heard).toEqual([['reconnected', null]])
  })

  test('stays closed after signing out', () => {
    liveChannel.connect()
    FakeStream.latest.fail()
    // Cancels the try that is due in a second, and makes `online` do nothing.
    liveChannel.disconnect()
    dispatchEvent(new Event('online'))
    vi.advanceTimersByTime(60_000)
    expect(FakeStream.all).toHaveLength(1)
  })
})

test('events reach the page under their type, whatever the form they come in', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined)
  liveChannel.connect()
  const stream = FakeStream.latest
  stream.succeed()
  stream.receive('{"type":"food.ready","data":{"itemId":"i1"}}')
  // Without a type in the data, the event's name counts and the whole object is the detail; empty
  // data stands for an empty object.
  stream.receive('{"sessionId":"s1"}', 'session.changed')
  stream.receive('', 'order.changed')
  stream.receive('{"type":"heartbeat"}')
  // Becomes an event of type `message`, which `heard` doesn't record.
  stream.receive('null')
  expect(warn).not.toHaveBeenCalled()
  stream.receive('{"type":')
  expect(warn).toHaveBeenCalledOnce()
  expect(heard).toEqual([
    ['food.ready', { itemId: 'i1' }],
    ['session.changed', { sessionId: 's1' }],
    ['order.changed', {}],
  ])

  stream.receive('{"type":"shutdown"}')
  expect(stream.readyState).toBe(2)
  vi.advanceTimersByTime(1000)
  FakeStream.latest.succeed()
  expect(heard.at(-1)).toEqual(['reconnected', null])
})

test('training has a stream of its own, without cookies', () => {
  liveChannel.connect()
  expect(FakeStream.latest).toMatchObject({
    url: '/api/v1/events/stream',
    options: { withCredentials: true },
  })
  // Connecting keeps a stream that is there, so the old one has to go first.
  liveChannel.disconnect()

  const session = { venueId: 'v', venueName: 'Demo', voluntary: true }
  // The plus must be encoded, or the query would be read as having a space there.
  setTrainingSession({ ...session, base: 'https://train.example/', token: 'a+b' })
  liveChannel.connect()
  expect(FakeStream.latest).toMatchObject({
    url: 'https://train.example/api/v1/events/stream?access_token=a%2Bb',
    options: { withCredentials: false },
  })
})

// The last one: each test's clock begins anew, and the noted requests would lie in the future of the next.
test('what was read before the first stream stood is read again', () => {
  // Disconnecting sets the attempts to 0, so `reconnected` can come only from a request that was
  // noted meanwhile.
  const openAfter = (meanwhile: () => void) => {
    liveChannel.connect()
    vi.advanceTimersByTime(10)
    meanwhile()
    FakeStream.latest.succeed()
    liveChannel.disconnect()
    // Keeps what was noted in one round before the next round's start.
    vi.advanceTimersByTime(10)
    return heard.splice(0)
  }
  const settled = trackRequest()
  // Still running when the stream opens; the next was begun before the stream was asked for. Only
  // one that begins and ends in between counts.
  expect(openAfter(() => trackRequest())).toEqual([])
  expect(openAfter(settled)).toEqual([])
  expect(openAfter(() => trackRequest()())).toEqual([['reconnected', null]])
  expect(openAfter(() => undefined)).toEqual([])
})
