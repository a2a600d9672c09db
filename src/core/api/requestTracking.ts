/**
 * Which requests are still running, for page transitions: a new page fades in once its data is
 * there, and replies wait while the old page is still moving.
 */
const running = new Map<number, number>()
const settleListeners = new Set<() => void>()
let lastNumber = 0
let hold: Promise<void> | null = null

/** Notes a request as running; the returned function marks it settled. */
export function trackRequest(): () => void {
  const number = ++lastNumber
  running.set(number, performance.now())
  return () => {
    if (!running.delete(number)) return
    for (const listener of settleListeners) listener()
  }
}

/** Whether a request that started at or after this moment (`performance.now()`) still runs. */
export function requestsSince(time: number): boolean {
  return [...running.values()].some((start) => start >= time)
}

export function onRequestSettled(listener: () => void): () => void {
  settleListeners.add(listener)
  return () => settleListeners.delete(listener)
}

/** Keeps successful replies back until the promise settles. A later hold replaces this one. */
export function holdReplies(until: Promise<unknown>) {
  const release = () => {
    if (hold === current) hold = null
  }
  const current = until.then(release, release)
  hold = current
}

export function replyHold(): Promise<void> | null {
  return hold
}
