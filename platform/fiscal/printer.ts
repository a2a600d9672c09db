import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { channelsOf } from '../venue/channels.ts'

interface ReceiptLine {
  qty: number
  name: string
  /** In złoty, the whole line. */
  value: number
  plu: string | null
}

/** Sold, but not printed yet: the printer is out of paper, switched off or busy. */
export interface WaitingReceipt {
  id: string
  number: number
  total: number
  items: ReceiptLine[]
}

interface Printer {
  lastNumber: number
  waiting: WaitingReceipt[]
  alerts: { kind: string }[]
}

export const printerOf = stateOf((_venue: Venue): Printer => ({
  lastNumber: 1046,
  waiting: [],
  alerts: [],
}))

/** A guest has paid and the receipt doesn't come out. */
export function failReceipt(venue: Venue): WaitingReceipt {
  const printer = printerOf(venue)
  const items = [
    { qty: 2, name: 'Żurek', value: 44, plu: '101' },
    { qty: 1, name: 'Pierogi ruskie', value: 32, plu: null },
  ]
  const receipt = { id: newId(), number: ++printer.lastNumber, total: 76, items }
  printer.waiting.push(receipt)
  return receipt
}

export const printerEndpoints: Endpoint[] = [
  staff('GET', '/fiscal/pending', ({ venue }) => ({ count: printerOf(venue).waiting.length })),

  staff('GET', '/fiscal/receipts/to-punch', ({ venue }) =>
    printerOf(venue).waiting.map((receipt) => ({
      ...receipt,
      missingPlu: receipt.items.filter(({ plu }) => plu === null).length,
    })),
  ),

  staff('POST', '/fiscal/receipts/:id/punched', ({ venue, params, publish }) => {
    const printer = printerOf(venue)
    const others = printer.waiting.filter(({ id }) => id !== params.id)
    if (others.length === printer.waiting.length) throw new Refusal(409, 'FEMG_PUNCH_REFUSED')
    printer.waiting = others
    publish('fiscal.pending_changed')
  }),

  staff('GET', '/fiscal/posnet/health', ({ venue }) => ({ alerts: printerOf(venue).alerts })),

  staff<{ on: boolean }>(
    'POST',
    '/venue/fiscal-emergency',
    ({ venue, role, user, body, publish }) => {
      if (role !== 'owner' && role !== 'manager') throw new Refusal(403, 'FORBIDDEN')
      const on = body.on === true
      const byName = on ? user.firstName : null
      Object.assign(channelsOf(venue), {
        fiscalEmergency: on,
        fiscalEmergencySince: on ? new Date().toISOString() : null,
        fiscalEmergencyBy: byName,
      })
      publish('fiscal.emergency', { on })
      return { on, byName }
    },
  ),

  ...['/fiscal/device/drawer', '/fiscal/posnet/drawer'].map((path) =>
    staff('POST', path, ({ venue }) => {
      if (!channelsOf(venue).drawerAvailable) throw new Refusal(409, 'FISCAL_ERR_ADDRESS_MISSING')
    }),
  ),
]
