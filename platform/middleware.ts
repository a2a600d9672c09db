import type { IncomingMessage, ServerResponse } from 'node:http'
import { getRequestListener, type HttpBindings } from '@hono/node-server'
import { platformAddress, platformFetch } from './server/app.ts'

const listener = getRequestListener(
  (request, node) => platformFetch(request, node as HttpBindings),
  { overrideGlobalObjects: false },
)

export async function platformMiddleware(
  request: IncomingMessage,
  response: ServerResponse,
  next: () => void,
) {
  if (platformAddress.test(request.url ?? '')) await listener(request, response)
  else next()
}
