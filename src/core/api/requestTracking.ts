/**
 * Which requests are still running, for page transitions: a new page fades in once its data is
 * there, and replies wait while the old page is still moving.
 */
const running = new Set<{ startedAt: number; written?: Promise<void> }>()
let hold: Promise<void> | null = null
/** When the youngest of the settled requests had started. */
let latestSettled = -Infinity

/** Notes a request as running; the returned function marks it settled. */
export function trackRequest(isWrite = false): () => void {
  let settle = () => {}
  const written = isWrite ? new Promise<void>((resolve) => (settle = resolve)) : undefined
  const request = { startedAt: performance.now(), written }
  running.add(request)
  return () => {
    running.delete(request)
    latestSettled = Math.max(latestSettled, request.startedAt)
    settle()
  }
}

/** Settles once every write that runs now is over, whatever came of it. */
export async function writesOver() {
  await Promise.all([...running].map(({ written }) => written))
}

/** Whether a request that started at or after this moment (`performance.now()`) still runs. */
export function requestsSince(time: number): boolean {
  return [...running].some(({ startedAt }) => startedAt >= time)
}

/** Whether a request that started at or after this moment is settled already. */
export function settledSince(time: number): boolean {
  return latestSettled >= time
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
