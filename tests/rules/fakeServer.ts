import { vi } from 'vitest'

interface FakeRequest {
  url: string
  /** Such as "POST /auth/login". */
  call: string
  headers: Headers
  credentials?: RequestCredentials
  body: unknown
}

/**
 * What comes back: "lost" when the connection breaks, "silent" when nothing ever comes. A `page` is what
 * somebody else answers in the server's place.
 */
type FakeReply =
  | 'lost'
  | 'silent'
  | {
      status?: number
      error?: string
      data?: unknown
      headers?: Record<string, string>
      page?: string
    }

/**
 * Answers every request of a test, and returns the list of those that came in. The answer may be a
 * promise, so that a test decides in which order replies arrive.
 */
export function fakeServer(answer: (request: FakeRequest) => FakeReply | Promise<FakeReply>) {
  const requests: FakeRequest[] = []
  vi.stubGlobal('fetch', async (url: string, init: RequestInit = {}) => {
    const request = {
      url,
      call: `${init.method ?? 'GET'} ${url.split('/api/v1')[1]}`,
      headers: new Headers(init.headers),
      credentials: init.credentials,
      body: typeof init.body === 'string' ? (JSON.parse(init.body) as unknown) : init.body,
    }
    requests.push(request)
    const reply = await answer(request)
    if (reply === 'lost') throw new TypeError('Failed to fetch')
    if (reply === 'silent') return untilGivenUp(init.signal)
    const { status = 200, error = null, data = error ? null : {}, headers, page } = reply
    if (page !== undefined) return new Response(page, { status })
    return Response.json({ error, data, statusCode: status }, { status, headers })
  })
  return requests
}

function untilGivenUp(signal?: AbortSignal | null): Promise<never> {
  return new Promise((_, fail) =>
    signal?.addEventListener('abort', () => fail(new DOMException('Aborted', 'AbortError'))),
  )
}
