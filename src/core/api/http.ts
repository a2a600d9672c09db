import { ApiError, noAnswerCodes } from './errors'
import { exchange, type Reply, type ReplyEnvelope } from './exchange'
import { patienceFor } from './patience'
import { readBeside } from './reader/readBeside'
import { retryRead, retryWrite } from './retries'

type QueryValue = string | number | boolean | null | undefined

export interface HttpOptions extends Omit<RequestInit, 'body'> {
  /** Sent as JSON; a form or a file goes as it is. */
  body?: unknown
  /** Added to the address; empty values are left out. */
  query?: Record<string, QueryValue>
  /** A read that follows every change in the venue: it must cost the page as little as it can. */
  recurring?: boolean
  /** For a write that is old news, or would meet somebody else, by the time it could be sent again. */
  onlyOnce?: boolean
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
  const { body, query, recurring, onlyOnce, ...rest } = options
  const headers = new Headers(options.headers)
  const raw = body === undefined || isRawBody(body)
  if (!raw && !headers.has('Content-Type')) headers.set('Content-Type', 'application/json')

  const request = { ...rest, headers, body: raw ? body : JSON.stringify(body) }
  const address = url + queryText(url, query)
  const until = performance.now() + patienceFor(address, request.body)
  const ask = recurring ? readBeside : exchange

  async function send(): Promise<Reply> {
    const reply = await ask(address, request, until - performance.now())
    if (reply.freshToken) onToken?.(reply.freshToken)
    return reply
  }

  const { ok, status, envelope } = await withRetries(send, until, request, onlyOnce)
  if (!envelope) throw noAnswer(`HTTP ${status} from somebody else`)
  const { error, data, statusCode } = envelope as ReplyEnvelope<Data>
  if (!ok) throw new ApiError(status, error ?? '', data)
  return { error, data, statusCode }
}

async function withRetries(
  send: () => Promise<Reply>,
  until: number,
  { method = 'GET', headers }: { method?: string; headers: Headers },
  onlyOnce = false,
): Promise<Reply> {
  try {
    if (method === 'GET') return await retryRead(send, until)
    return await (headers.has('Idempotency-Key') && !onlyOnce ? retryWrite(send, until) : send())
  } catch (cause) {
    throw noAnswer(cause)
  }
}

/** Nobody spoke for the server: the device has no network, or the server is silent. */
export function noAnswer(cause: unknown): ApiError {
  return new ApiError(
    0,
    navigator.onLine ? noAnswerCodes.silent : noAnswerCodes.offline,
    null,
    cause,
  )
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
