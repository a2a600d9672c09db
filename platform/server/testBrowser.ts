/*
 * Drives the platform in the same process by handing requests to `platformFetch`, with no server
 * listening. Calls, downloads, simulations and the sign-in all pass through `send`, which adds the
 * cookie held by this browser and picks up a new one from the reply. A random base address gives
 * each browser its own world unless one is passed in.
 */
import { randomUUID } from 'node:crypto'
import { IncomingMessage, ServerResponse } from 'node:http'
import { Socket } from 'node:net'
import { demoPassword } from '../seed/people.ts'
import { platformFetch } from './app.ts'

interface Reply<Data> {
  /** 0 when no answer came. */
  status: number
  error: string | null
  data: Data
}

/** For tests: a browser that keeps its cookies, in a fresh world unless it shares another's. */
export function openBrowser({ world = `/_s/${randomUUID()}`, headers = {} } = {}) {
  let cookie = ''

  async function send(method: string, path: string, body: unknown, more = {}) {
    const incoming = new IncomingMessage(new Socket())
    // Headers of a single call override those of the browser, and a GET must not carry a body.
    const request = new Request(`http://localhost${world}${path}`, {
      method,
      headers: { ...headers, ...more, cookie },
      body: method === 'GET' ? undefined : JSON.stringify(body),
    })
    const reply = await platformFetch(request, { incoming, outgoing: new ServerResponse(incoming) })
    // Only the last cookie set is kept, without its attributes; a reply that sets none leaves the
    // session as it was.
    cookie = reply.headers.getSetCookie().at(-1)?.split(';')[0] ?? cookie
    return reply
  }

  /** `call('POST /auth/switch', { userId })` gives the reply's envelope. */
  async function call<Data = unknown>(request: string, body?: unknown, more?: HeadersInit) {
    const [method = '', path = ''] = request.split(' ')
    const reply = await send(method, `/api/v1${path}`, body, more)
    const text = await reply.text()
    const envelope = JSON.parse(text || '{}') as Reply<Data>
    // An empty text means the answer was lost, so the status becomes 0 whatever the response said.
    return { ...envelope, status: text ? reply.status : 0 }
  }

  /** A file that is handed out as it is. */
  async function download(path: string): Promise<Uint8Array> {
    const reply = await send('GET', `/api/v1${path}`, null)
    return new Uint8Array(await reply.arrayBuffer())
  }

  async function simulate(path: string, body: unknown = {}): Promise<unknown> {
    return (await send('POST', `/sim${path}`, body)).json()
  }

  const signIn = (name: string) =>
    call('POST /auth/login', { email: `${name}@demo.pl`, password: demoPassword })

  return { world, call, download, simulate, signIn }
}
