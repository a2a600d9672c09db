/*
 * Plays the connection of a venue to a card processor. The owner asks for a link, which creates
 * the account id and leads to processorPage; sending the form there enables charges and payouts
 * and returns the browser to the application. Both sides change the same account object, kept per
 * venue by payoutsOf, so the owner's next read shows the result.
 */
import type { PayoutAccount } from '../../src/venue/records.ts'
import type { Endpoint } from '../server/endpoint.ts'
import { newId, stateOf, type Venue, type World } from '../server/world.ts'
import { owners } from './rights.ts'

export const payoutsOf = stateOf((_venue: Venue): PayoutAccount => ({
  configured: true,
  accountId: null,
  chargesEnabled: false,
  payoutsEnabled: false,
  formDue: false,
  fees: { venue: 1.5, delivery: 3 },
}))

export const payoutEndpoints: Endpoint[] = [
  owners('GET', '/venue/stripe', ({ venue }) => payoutsOf(venue)),

  owners<{ returnPath?: unknown }>('POST', '/venue/stripe/onboarding-link', (call) => {
    const { world, venue, origin, body } = call
    const account = payoutsOf(venue)
    // Asking for another link keeps the id that the account already has.
    account.accountId ??= `acct_${newId()}`
    // The form stays due until processorPage has enabled payouts.
    account.formDue = !account.payoutsEnabled
    const query = new URLSearchParams({ venue: venue.id, back: String(body.returnPath ?? '/') })
    return { url: `${origin}${world.base}/outside/payouts?${query}` }
  }),
]

/** Plays the card processor's own pages: one button, and the account is connected. */
export function processorPage(world: World, { searchParams }: URL, method: string): Response {
  const venue = world.venues.find(({ id }) => id === searchParams.get('venue'))
  const back = searchParams.get('back') ?? ''
  // Back into the application, and nowhere else: browsers read "/", a tab and "/other.site" as that site.
  if (!venue || !/^\/(?![/\\])\S*$/.test(back)) return new Response(null, { status: 404 })
  if (method === 'POST') {
    const connected = { chargesEnabled: true, payoutsEnabled: true, formDue: false }
    // Written into the stored account, so its id and fees stay as they are.
    Object.assign(payoutsOf(venue), connected)
    // A 303 makes the browser fetch the next page with GET, so reloading it doesn't send the form
    // again. From "/owner/payments" it goes to "/owner/payments?stripe=done".
    return new Response(null, { status: 303, headers: { Location: `${back}?stripe=done` } })
  }
  const page = `<!doctype html><meta charset="utf-8"><title>Konto wypłat</title>
    <form method="post"><button>Połącz konto</button></form>`
  // The form has no action, so it posts to this same address and the venue and way back in the
  // query come along.
  return new Response(page, { headers: { 'Content-Type': 'text/html; charset=utf-8' } })
}
