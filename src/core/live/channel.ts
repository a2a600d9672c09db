import { ref } from 'vue'
import { isNative } from '../api/device'
import { settledSince } from '../api/requestTracking'
import { addressOf, bearerSession } from '../api/server'
import { nativeToken } from '../api/tokens'
import { keepsBackgroundPlace } from './backgroundPlace'
import type { LiveEventType } from './events'

/** One frame of the live stream. */
interface LiveFrame {
  type?: string
  data?: unknown
}

/** True while the stream is open. */
export const liveConnected = ref(false)

/** The types that the server may send as named events; all others come as plain messages. */
const namedEvents = [
  'heartbeat',
  'shutdown',
  'order.changed',
  'session.changed',
  'roster.changed',
  'menu.changed',
  'presence.changed',
]

let stream: EventSource | null = null
let attempts = 0
let reconnectTimer: ReturnType<typeof setTimeout> | undefined
let stopped = true
let listening = false
/** Too many tabs are open, and nobody looks at this one. */
let resting = false

/** Three heartbeats in a row are not late, but lost. */
const lostBeats = 3
/** Beats that a slow network has held up come together (ms). */
const shortestSilence = 60_000
let lastBeat = 0
let silence: ReturnType<typeof setTimeout> | undefined

/**
 * The venue's stream of changes, re-broadcast inside the page. Screens hear it through `onLive`
 * and never open a stream of their own.
 */
export const liveChannel = {
  connect() {
    if (typeof window === 'undefined') return
    stopped = false
    listenForReturn()
    if (!stream && !resting) open()
  },

  disconnect() {
    stopped = true
    attempts = 0
    close()
  },

  /**
   * For a change that was made on this device, but not on the screen that shows it: the server's own
   * event is passed over there, since it bears the name of whoever works here.
   */
  announceOwn(type: LiveEventType) {
    broadcast(type)
  },

  get isConnected() {
    return stream?.readyState === EventSource.OPEN
  },
}

export function liveStreamUrl(): string {
  const token = bearerSession()?.token ?? (isNative() ? nativeToken() : null)
  const query = token ? `?access_token=${encodeURIComponent(token)}` : ''
  return addressOf('/events/stream') + query
}

function open() {
  clearTimeout(reconnectTimer)
  const askedAt = performance.now()
  const opened = new EventSource(liveStreamUrl(), { withCredentials: !bearerSession() })
  stream = opened
  opened.addEventListener('open', () => {
    liveConnected.value = true
    // What has been read before the first stream stood may be old by now, too.
    const hasMissed = attempts > 0 || settledSince(askedAt)
    attempts = 0
    if (hasMissed) broadcast('reconnected')
  })
  opened.addEventListener('error', () => {
    // A lost connection would be tried again: this one was turned down.
    const refused = opened.readyState === EventSource.CLOSED
    reconnectLater()
    if (refused) dispatchEvent(new Event('morenta:session-refused'))
  })
  opened.addEventListener('message', receive)
  for (const name of namedEvents) opened.addEventListener(name, receive)
}

function close() {
  liveConnected.value = false
  lastBeat = 0
  clearTimeout(silence)
  clearTimeout(reconnectTimer)
  stream?.close()
  stream = null
}

function receive(event: MessageEvent<string>) {
  let frame: LiveFrame
  try {
    frame = (JSON.parse(event.data || '{}') as LiveFrame | null) ?? {}
  } catch {
    console.warn('[sse] malformed event data')
    return
  }
  const type = frame.type ?? event.type
  if (type === 'heartbeat') return followBeat()
  if (type === 'shutdown') reconnectLater()
  else broadcast(type as LiveEventType, frame.data ?? frame)
}

/**
 * After a router has started anew, no browser notices that nothing comes any more. The server's own
 * rhythm tells.
 */
function followBeat() {
  const now = performance.now()
  clearTimeout(silence)
  const longest = Math.max(lostBeats * (now - lastBeat), shortestSilence)
  if (lastBeat) silence = setTimeout(reconnectLater, longest)
  lastBeat = now
}

function broadcast(type: LiveEventType, detail?: unknown) {
  dispatchEvent(new CustomEvent(`morenta:sse:${type}`, { detail }))
}

function reconnectLater() {
  if (stopped || resting) return
  const wasOpen = liveConnected.value
  close()
  attempts++
  const delay = Math.min(1000 * 2 ** Math.min(attempts - 1, 5), 30_000)
  reconnectTimer = setTimeout(open, delay)
  // Each further try that fails tells nothing new.
  if (wasOpen) dispatchEvent(new Event('morenta:stream-lost'))
}

function reconnectNow() {
  if (stopped || resting) return
  close()
  attempts++
  open()
}

async function makeRoomForOtherTabs() {
  const mayStay = !document.hidden || (await keepsBackgroundPlace())
  // Somebody may have come back meanwhile.
  const rests = !mayStay && document.hidden
  if (rests === resting) return
  resting = rests
  if (rests) close()
  else reconnectNow()
}

function listenForReturn() {
  if (listening) return
  listening = true
  document.addEventListener('visibilitychange', makeRoomForOtherTabs)
  void makeRoomForOtherTabs()
  addEventListener('online', reconnectNow)
  addEventListener('morenta:server-back', () => {
    if (!liveConnected.value) reconnectNow()
  })
}
