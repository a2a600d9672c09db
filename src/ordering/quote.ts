import { computed, onScopeDispose, ref, shallowRef, toValue, watch } from 'vue'
import type { MaybeRefOrGetter } from 'vue'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { onLive } from '@/core/live/onLive'
import { sentLines, toOrderLine } from './draftLines'
import type { DraftLine, Quote, QuoteLine } from './records'

type QuotableLine = Omit<DraftLine, 'delayMinutes'>

/** Where a list of lines is priced, and what the request says besides them. */
interface QuoteTarget {
  url: string
  body?: Record<string, unknown>
}

/**
 * The server's price of exactly what is on screen, asked for shortly after the last change. An
 * answer that a newer request has overtaken is dropped, so an old price never comes back.
 */
export function useQuote(
  lines: MaybeRefOrGetter<readonly QuotableLine[]>,
  target: () => QuoteTarget | null | undefined,
  { delay = 250 } = {},
) {
  const quote = shallowRef<Quote | null>(null)
  const error = shallowRef<ApiError | null>(null)
  const busy = ref(false)

  /** What the held quote was made for. */
  const quoted = shallowRef<typeof content.value>(null)
  const content = computed(() => {
    const address = target()
    const sent = sentLines(toValue(lines))
    if (!address || !sent.length) return null
    const { url } = address
    const body = { ...address.body, lines: sent.map(toOrderLine) }
    return { url, body, uids: sent.map((line) => line.uid), key: JSON.stringify({ url, body }) }
  })

  let newest = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  function contentChanged(key: string | undefined) {
    stopWaiting()
    if (key !== undefined && key !== quoted.value?.key) {
      busy.value = true
      timer = setTimeout(refresh, delay)
      return
    }
    // Nothing to ask: whatever is still on its way answers a question of the past.
    newest++
    busy.value = false
    if (key === undefined) hold(null, null)
  }

  /** Asks at once. Gives nothing when there is no answer, or a newer request has overtaken it. */
  async function refresh(): Promise<Quote | null> {
    stopWaiting()
    const asked = content.value
    if (!asked) return null
    const request = ++newest
    busy.value = true
    let answer: Quote | ApiError | null
    try {
      answer = await apiCall<Quote>(asked.url, { method: 'POST', body: asked.body })
    } catch (failure) {
      answer = failure instanceof ApiError ? failure : null
    }
    if (request !== newest) return null
    busy.value = timer !== undefined
    hold(asked, answer)
    return quote.value
  }

  function hold(asked: typeof content.value, answer: Quote | ApiError | null) {
    const failed = answer instanceof ApiError
    error.value = failed ? answer : null
    quote.value = failed ? null : answer
    quoted.value = quote.value && asked
  }

  function stopWaiting() {
    clearTimeout(timer)
    timer = undefined
  }

  watch(() => content.value?.key, contentChanged, { immediate: true })
  // The same lines may cost something else by now.
  onLive(['menu.changed', 'reconnected'], refresh, { debounce: delay })
  onScopeDispose(stopWaiting)

  return {
    quote,
    error,
    /** A request runs, or waits for the next change to settle. */
    busy,
    fresh: computed(() => !busy.value && !!quote.value && quoted.value?.key === content.value?.key),
    /** Each line's part of the quote, also while the next one is on its way. */
    byUid: computed(() => {
      const priced = quote.value?.lines ?? []
      const uids = quoted.value?.uids ?? []
      return new Map(priced.map((line, index): [number, QuoteLine] => [uids[index] ?? 0, line]))
    }),
    refresh,
  }
}
