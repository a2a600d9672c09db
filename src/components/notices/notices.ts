import { shallowRef } from 'vue'
import { onSessionReset } from '@/core/session/sessionReset'

export interface NoticeAction {
  text: string
  /** The notice goes once it is done, and stays when it fails. */
  run(): unknown
  /** What the notice says still holds after it. */
  keepsNotice?: boolean
  /** Marks the button for those who look for it in the page. */
  hook?: string
}

/** The most urgent first: whatever wants somebody stands above what is only good to know. */
const urgency = ['error', 'warning', 'primary', 'info', 'success'] as const

export interface NoticeOptions {
  text: string | string[]
  /** Also says how urgent it is. */
  color?: (typeof urgency)[number]
  icon?: string
  /** How long it stays (ms); 0 until somebody closes it. */
  timeout?: number
  actions?: NoticeAction[]
  /** At the lower edge of the screen, where it takes no taps: what is said there is said in passing. */
  low?: boolean
  /** Only one notice of a kind is shown: a new one takes the place of the old. */
  kind?: string
  /** Only its words are new: the time of the one before runs on. */
  inPlace?: boolean
  /** Marks the notice for those who look for it in the page. */
  hook?: string
  onClose?(): unknown
}

export interface Notice extends NoticeOptions {
  id: number
  /** When it came up (ms since the epoch). */
  at: number
}

/** How long a notice stays that says nothing else (ms). */
export const usualTime = 5000
/** Somebody goes on working under a notice for no longer than this. */
const glance = 8000
/** News that had to wait for longer behind more urgent ones is news no more. */
const freshFor = 120_000

/** What `NoticeHost` shows, newest last. */
export const notices = shallowRef<Notice[]>([])

// What one person was told is not for the next.
onSessionReset(() => notices.value.forEach(({ id }) => closeNotice(id)))

let lastId = 0

/**
 * Tells people something at the edge of the screen, whatever page they are on. Returns a function
 * that takes it away. An empty text shows nothing: some failures speak for themselves.
 */
export function showNotice(options: NoticeOptions): () => void {
  const isSameKind = ({ kind }: NoticeOptions) => kind !== undefined && kind === options.kind
  const before = options.inPlace ? notices.value.find(isSameKind) : undefined
  const { id, at } = before ?? { id: ++lastId, at: Date.now() }
  const close = () => closeNotice(id)
  if (!options.text.length) return close
  const notice = { ...options, id, at }
  notices.value = before
    ? notices.value.map((one) => (one === before ? notice : one))
    : [...notices.value.filter((one) => !isSameKind(one)), notice]
  return close
}

/** Says that it is done, in passing. */
export function confirmDone(text: string, timeout = 2500) {
  showNotice({ text, color: 'success', low: true, timeout })
}

export function closeNotice(id: number) {
  const closed = notices.value.find((notice) => notice.id === id)
  notices.value = notices.value.filter((notice) => notice.id !== id && !isStale(notice))
  closed?.onClose?.()
}

/** Longer than this, nobody has to look at a tick (ms). */
const glimpse = 1000

/** Something failed, maybe below what was told as done: that is seen for a moment, and makes room. */
export function makeRoomForFailure() {
  for (const { id, low, color, at } of notices.value) {
    if (low && color === 'success') setTimeout(closeNotice, at + glimpse - Date.now(), id)
  }
}

/** What the notices of this kind say is settled. */
export function closeKind(kind: string) {
  for (const notice of notices.value) if (notice.kind === kind) closeNotice(notice.id)
}

function isStale({ at, timeout }: Notice): boolean {
  return !!timeout && Date.now() - at > timeout + freshFor
}

/** Stays for longer than a glance, so that it must cover nothing. */
export function isLasting({ low, timeout = usualTime }: NoticeOptions): boolean {
  return !low && (timeout === 0 || timeout >= glance)
}

/** The most urgent first, of those the newest. */
export function byUrgency(list: readonly Notice[]): Notice[] {
  const rank = ({ color = 'info' }: NoticeOptions) => urgency.indexOf(color)
  return list.toReversed().sort((a, b) => rank(a) - rank(b))
}
