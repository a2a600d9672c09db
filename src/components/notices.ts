import { shallowRef } from 'vue'
import { onSessionReset } from '@/core/session/sessionReset'

export interface NoticeAction {
  text: string
  run(): unknown
  /** Marks the button for those who look for it in the page. */
  hook?: string
}

export interface NoticeOptions {
  text: string | string[]
  color?: 'success' | 'info' | 'primary' | 'warning' | 'error'
  icon?: string
  /** How long it stays (ms); 0 until somebody closes it. */
  timeout?: number
  actions?: NoticeAction[]
  /** At the lower edge of the screen, where it takes no taps: what is said there is said in passing. */
  low?: boolean
  /** Only one notice of a kind is shown: a new one takes the place of the old. */
  kind?: string
  /** Marks the notice for those who look for it in the page. */
  hook?: string
  onClose?(): unknown
}

export interface Notice extends NoticeOptions {
  id: number
}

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
  const id = ++lastId
  const close = () => closeNotice(id)
  if (!options.text.length) return close
  const others = notices.value.filter(({ kind }) => !kind || kind !== options.kind)
  notices.value = [...others, { ...options, id }]
  return close
}

/** Says that it is done, in passing. */
export function confirmDone(text: string, timeout = 2500) {
  showNotice({ text, color: 'success', low: true, timeout })
}

export function closeNotice(id: number) {
  const closed = notices.value.find((notice) => notice.id === id)
  notices.value = notices.value.filter((notice) => notice.id !== id)
  closed?.onClose?.()
}
