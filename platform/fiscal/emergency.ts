/*
 * Shows which receipts wait for the printer, lets staff mark one as punched elsewhere, and lets
 * management switch the emergency on and off. Marking changes the waiting receipt in place, and
 * both kinds of change are published as events.
 */
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { changeChannels } from '../venue/channels.ts'
import { management } from '../venue/rights.ts'
import { waitingReceipts } from './printer.ts'

/** What waits for the printer, and the backup till on which it can be punched. */
export const emergencyEndpoints: Endpoint[] = [
  staff('GET', '/fiscal/pending', ({ venue }) => ({ count: waitingReceipts(venue).length })),

  staff('GET', '/fiscal/receipts/to-punch', ({ venue }) =>
    waitingReceipts(venue).map((receipt) => ({
      ...receipt,
      missingPlu: receipt.items.filter(({ plu, markup }) => !plu && !markup).length,
    })),
  ),

  staff('POST', '/fiscal/receipts/:id/punched', ({ venue, params, publish }) => {
    const receipt = waitingReceipts(venue).find(({ id }) => id === params.id)
    // An unknown id and a receipt that no longer waits get the same answer.
    if (!receipt) throw new Refusal(409, 'FEMG_PUNCH_REFUSED')
    receipt.status = 'emerg'
    publish('fiscal.pending_changed')
  }),

  management<{ on: boolean }>(
    'POST',
    '/venue/fiscal-emergency',
    ({ body, user, venue, publish }) => {
      // Only a real true switches it on; anything else switches it off, which also clears the time
      // and the name.
      const on = body.on === true
      const byName = on ? user.firstName : null
      changeChannels(venue, {
        fiscalEmergency: on,
        fiscalEmergencySince: on ? new Date().toISOString() : null,
        fiscalEmergencyBy: byName,
      })
      // Published after the change, so whoever asks again on this event meets the new state.
      publish('fiscal.emergency', { on })
      return { on, byName }
    },
  ),
]
