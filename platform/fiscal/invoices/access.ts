/*
 * Keeps for each venue the end of a pasted token together with the tax number it was entered
 * under, and works out from these whether the venue may send invoices. accessOf compares the
 * stored number with the current settings on each call, so a change of tax number shows at once
 * without the token being touched.
 */
import type { KsefAccess, KsefStatus } from '../../../src/fiscal/invoices/records.ts'
import { Refusal, type Endpoint } from '../../server/endpoint.ts'
import { textOf } from '../../server/inputs.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { management, owners } from '../../venue/rights.ts'
import { settingsOf } from '../../venue/settings.ts'

interface Token {
  tail: string
  verifiedAt: string
  /** The company that it was made for. */
  nip: string
}

const tailLength = 4

/** Only the end of the token is kept: nothing here sends invoices anywhere. */
const tokenOf = stateOf((venue: Venue): { token?: Token } => {
  // A venue whose settings already name 'morenta' and a tax number starts with a token; others
  // start without one.
  const { nip, invoiceIssuer } = settingsOf(venue)
  if (!nip || invoiceIssuer !== 'morenta') return {}
  return { token: { tail: '7f3a', verifiedAt: new Date().toISOString(), nip } }
})

function accessOf(venue: Venue): KsefAccess | null {
  const { token } = tokenOf(venue)
  if (!token) return null
  // A token made for another number stays stored but has no source, so sendsInvoices gives false
  // until the settings return to that number or a new token is put in.
  if (token.nip !== settingsOf(venue).nip) return { otherNip: token.nip }
  return { source: 'venue', tokenTail: token.tail, verifiedAt: token.verifiedAt }
}

export function sendsInvoices(venue: Venue): boolean {
  return !!accessOf(venue)?.source
}

export const accessEndpoints: Endpoint[] = [
  management('GET', '/ksef/status', ({ venue }): KsefStatus => {
    const { invoiceIssuer, nip } = settingsOf(venue)
    return {
      configured: sendsInvoices(venue),
      invoiceIssuer: invoiceIssuer ?? 'accountant',
      access: accessOf(venue),
      nip: nip ?? null,
    }
  }),

  owners<{ token?: unknown }>('PUT', '/ksef/access', ({ venue, body }) => {
    const pasted = textOf(body.token, 'KSEF_TOKEN_EMPTY')
    const { nip } = settingsOf(venue)
    if (!nip) throw new Refusal(409, 'KSEF_VENUE_NO_NIP')
    if (pasted.startsWith('bad')) throw new Refusal(409, 'KSEF_TOKEN_REJECTED')
    const verifiedAt = new Date().toISOString()
    // The number is stored beside the token because accessOf needs it later. Of "abcd1234" only
    // "1234" stays.
    tokenOf(venue).token = { tail: pasted.slice(-tailLength), verifiedAt, nip }
    return accessOf(venue)
  }),

  owners('DELETE', '/ksef/access', ({ venue }) => {
    tokenOf(venue).token = undefined
  }),
]
