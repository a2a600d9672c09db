/*
 * Sends a request whose URL matches the platform's address to the fetch handler, through a
 * listener that translates between Node's request and response objects and the web's. Every other
 * request goes on to the next middleware untouched. It also words the list of sign-in accounts
 * shown at the start.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { getRequestListener, type HttpBindings } from '@hono/node-server'
import { demoPassword, demoPeople } from './seed/people.ts'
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

/** Who can sign in, for the message with which the server starts. */
export function demoAccounts(): string {
  const people = demoPeople.map(({ email, firstName, works }) => {
    // Only the first role counts, even for somebody who works at several venues.
    const role = Object.values(works)[0] ?? 'no venue yet'
    return `    ${email.padEnd(20)}${firstName}, ${role}`
  })
  return `\n  Sign in with the password ${demoPassword} as\n${people.join('\n')}\n`
}
