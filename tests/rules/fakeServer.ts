import { vi } from 'vitest'

interface FakeRequest {
  url: string
  /** Such as "POST /auth/login". */
  call: string
  headers: Headers
  credentials?: RequestCredentials
  body: unknown
}

/** What comes back; "lost" for a request that gets no answer. */
type FakeReply =
  'lost' | { status?: number; error?: string; data?: unknown; headers?: Record<string, string> }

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
    const { status = 200, error = null, data = error ? null : {}, headers } = reply
    return Response.json({ error, data, statusCode: status }, { status, headers })
  })
  return requests
}
