import { sessionOf } from '../account/sessions.ts'
import type { World } from './world.ts'

const heartbeatEvery = 25_000

/** One page's stream of the venue's changes. Every event goes unnamed, with its type inside. */
export function liveStream(world: World, request: Request): Response {
  const session = sessionOf(world, request.headers, new URL(request.url).searchParams)
  if (!session) {
    return Response.json({ error: 'UNAUTHORIZED', data: null, statusCode: 401 }, { status: 401 })
  }
  const encoder = new TextEncoder()
  let leave: () => void
  const body = new ReadableStream<Uint8Array>({
    start(controller) {
      const send = (frame: string) => controller.enqueue(encoder.encode(frame))
      const heartbeat = setInterval(send, heartbeatEvery, 'data: {"type":"heartbeat"}\n\n')
      const unsubscribe = world.events.subscribe({
        session,
        send,
        end() {
          leave()
          controller.close()
        },
      })
      leave = () => {
        clearInterval(heartbeat)
        unsubscribe()
      }
      // The first bytes open the stream in the browser.
      send(': open\n\n')
    },
    cancel: () => leave(),
  })
  return new Response(body, {
    headers: { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' },
  })
}
