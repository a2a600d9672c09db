import { getCurrentScope, onScopeDispose } from 'vue'
import type { LiveEventType } from './events'

interface LiveOptions<Detail> {
  /** True for an event that is nobody's business here. Each one is asked about, also in a burst. */
  unless?: (detail: Detail) => boolean
  /**
   * Collects a burst: the handler runs once, this many milliseconds after its first event. A busy
   * evening, with an event every moment, therefore never keeps a screen waiting.
   */
  debounce?: number
}

/**
 * Runs the handler for every live event of these types while the component is there. Returns a
 * function that stops it earlier.
 */
export function onLive<Detail = unknown>(
  types: LiveEventType | readonly LiveEventType[],
  handler: (detail: Detail, type: LiveEventType) => unknown,
  { debounce = 0, unless }: LiveOptions<Detail> = {},
): () => void {
  const names = ([types].flat() as LiveEventType[]).map((type) => `morenta:sse:${type}`)
  let timer: ReturnType<typeof setTimeout> | undefined
  let latest: CustomEvent<Detail>

  function hear(event: Event) {
    const heard = event as CustomEvent<Detail>
    if (unless?.(heard.detail)) return
    latest = heard
    if (debounce) timer ??= setTimeout(run, debounce)
    else run()
  }

  function run() {
    timer = undefined
    void handler(latest.detail, latest.type.slice('morenta:sse:'.length) as LiveEventType)
  }

  function stop() {
    clearTimeout(timer)
    for (const name of names) removeEventListener(name, hear)
  }

  for (const name of names) addEventListener(name, hear)
  if (getCurrentScope()) onScopeDispose(stop)
  return stop
}
