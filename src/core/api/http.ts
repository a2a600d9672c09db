import { ApiError, noAnswerCodes, wordlessCode } from './errors'
import { exchange, type Reply, type ReplyEnvelope } from './exchange'
import { readBeside } from './reader/readBeside'
import { retryRead } from './retries'

type QueryValue = string | number | boolean | null | undefined

export interface HttpOptions extends Omit<RequestInit, 'body'> {
  /** Sent as JSON; a form or a file goes as it is. */
  body?: unknown
  /** Added to the address; empty values are left out. */
  query?: Record<string, QueryValue>
  /** A read that follows every change in the venue: it must cost the page as little as it can. */
  recurring?: boolean
}

/**
 * Sends one request and returns the reply's envelope; a refusal or a lost answer fails with
 * `ApiError`. `onToken` gets the fresh token that came with the reply, with refusals too.
 */
export async function sendHttp<Data>(
  url: string,
  options: HttpOptions,
  onToken?: (fresh: string) => void,
): Promise<ReplyEnvelope<Data>> {
  const { body, query, recurring, ...rest } = options
  const headers = new Headers(options.headers)
  const raw = body === undefined || isRawBody(body)
  if (!raw && !headers.has('Content-Type')) headers.set('Content-Type', 'application/json')

  const request = { ...rest, headers, body: raw ? body : JSON.stringify(body) }
  const reply = await replyTo(url + queryText(url, query), request, recurring)
  const { ok, status, freshToken, envelope } = reply
  if (freshToken) onToken?.(freshToken)

  const { error, data = null, statusCode = status } = envelope as Partial<ReplyEnvelope<Data>>
  if (ok) return { error: error ?? null, data, statusCode }
  const fallback = status >= 500 ? noAnswerCodes.silent : wordlessCode(status)
  throw new ApiError(status, error ?? fallback, data)
}

/** Reads are repeated here; whether to repeat a write is for its sender to say. */
async function replyTo(url: string, request: RequestInit, recurring?: boolean): Promise<Reply> {
  const send = () => (recurring ? readBeside(url, request) : exchange(url, request))
  const isRead = (request.method ?? 'GET') === 'GET'
  try {
    return await (isRead ? retryRead(send) : send())
  } catch (cause) {
    const code = navigator.onLine ? noAnswerCodes.silent : noAnswerCodes.offline
    throw new ApiError(0, code, null, cause)
  }
}

function isRawBody(body: unknown): body is string | FormData | Blob {
  return typeof body === 'string' || body instanceof FormData || body instanceof Blob
}

function queryText(url: string, query: HttpOptions['query']): string {
  const filled = Object.entries(query ?? {}).filter(
    ([, value]) => value !== null && value !== undefined,
  )
  if (!filled.length) return ''
  const text = new URLSearchParams(filled.map(([key, value]) => [key, String(value)]))
  return `${url.includes('?') ? '&' : '?'}${text}`
}
