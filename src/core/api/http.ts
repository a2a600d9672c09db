import { ApiError, noAnswerCodes } from './errors'

/** What the server answers, on success and on refusal. */
export interface ReplyEnvelope<Data = unknown> {
  error: string | null
  data: Data | null
  statusCode: number
}

export type QueryValue = string | number | boolean | null | undefined

export interface HttpOptions extends Omit<RequestInit, 'body'> {
  /** Sent as JSON; a form or a file goes as it is. */
  body?: unknown
  /** Added to the address; empty values are left out. */
  query?: Record<string, QueryValue>
}

/**
 * Sends one request and returns the reply's envelope; a refusal or a lost answer fails with
 * `ApiError`. `onReply` sees the headers of every reply, refusals too.
 */
export async function sendHttp<Data>(
  url: string,
  options: HttpOptions,
  onReply?: (headers: Headers) => void,
): Promise<ReplyEnvelope<Data>> {
  const { body, query, ...rest } = options
  const headers = new Headers(options.headers)
  const raw = body === undefined || isRawBody(body)
  if (!raw && !headers.has('Content-Type')) headers.set('Content-Type', 'application/json')

  const request = { ...rest, headers, body: raw ? body : JSON.stringify(body) }
  const { response, text } = await fetchText(url + queryText(url, query), request)
  onReply?.(response.headers)

  const { ok, status } = response
  const { error, data = null, statusCode = status } = parseEnvelope<Data>(text)
  if (ok) return { error: error ?? null, data, statusCode }
  const fallback = status >= 500 ? noAnswerCodes.silent : `HTTP ${status}`
  throw new ApiError(status, error ?? fallback, data)
}

/**
 * A read changes nothing, so one whose answer was lost is sent again at once: a bad moment of the
 * network leaves no screen behind. Whether to repeat a write is for its sender to say.
 */
async function fetchText(url: string, request: RequestInit) {
  let attempts = (request.method ?? 'GET') === 'GET' ? 3 : 1
  for (;;) {
    try {
      const response = await fetch(url, request)
      return { response, text: await response.text() }
    } catch (cause) {
      if (!navigator.onLine) throw new ApiError(0, noAnswerCodes.offline, null, cause)
      if (--attempts === 0) throw new ApiError(0, noAnswerCodes.silent, null, cause)
    }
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

/** A gateway's own error page is no envelope. */
function parseEnvelope<Data>(text: string): Partial<ReplyEnvelope<Data>> {
  try {
    return (JSON.parse(text) as Partial<ReplyEnvelope<Data>> | null) ?? {}
  } catch {
    return {}
  }
}
