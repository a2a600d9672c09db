/*
 * Offers simulations that write straight into a venue's state, past the checks that its endpoints
 * make. They change the same objects that the endpoints read, such as the working day and the
 * geocoder's status. Those that publish do so after the change, so whoever reads again on the
 * event finds the new state.
 */
import type { VenueChannels } from '../../src/core/session/channels.ts'
import type { HoursStatus } from '../../src/venue/hours/records.ts'
import { isOpenLine, isUnpaidLine } from '../../src/waiter/orderLines.ts'
import { settleServices } from '../buffet/openServices.ts'
import { sim, type Simulation } from '../server/simulation.ts'
import { serviceOf } from '../service/service.ts'
import { useGoodsOf } from '../stock/stockChanges.ts'
import { routerSimulations } from './backupWifi.ts'
import { changeChannels } from './channels.ts'
import { deviceBookOf, makePairingCode } from './devices.ts'
import { reopenSetup } from './onboarding.ts'
import { openingHoursOf } from './openingHours.ts'
import { geocoderOf } from './registers.ts'
import { workingDayOf, type WorkingDay } from './workingDay.ts'

/**
 * The opening time arrives as text and becomes a Date in the handler.
 */
type DayChange = Partial<Omit<WorkingDay, 'openedAt'>> & { openedAt?: string }

/** The venue as somebody else has just arranged it. */
export const venueSimulations: Simulation[] = [
  ...routerSimulations,

  sim<DayChange>('/day', ({ venue, body, publish }) => {
    const { openedAt, ...day } = body
    // Without openedAt the last argument is undefined, which Object.assign skips, so the old time
    // stays.
    Object.assign(workingDayOf(venue), day, openedAt && { openedAt: new Date(openedAt) })
    publish('presence.changed')
  }),

  /** The last guests have paid and gone, so that the day can be closed. */
  sim('/last-guests-leave', (call) => {
    const { venue, publish } = call
    const paidAt = new Date().toISOString()
    for (const session of serviceOf(venue).sessions.filter(({ status }) => status === 'seated')) {
      session.status = 'closed'
      const lines = session.lines.filter(isUnpaidLine)
      // Goods are used for open lines before the next loop writes 'served' over their status.
      // Unpaid lines that aren't open are only marked as paid.
      useGoodsOf(call, lines.filter(isOpenLine))
      for (const line of lines) Object.assign(line, { status: 'served', paidAt })
    }
    // Closing the day also refuses running services unless it is forced, so dealing with the
    // tables isn't enough.
    settleServices(venue)
    publish('session.changed')
    publish('order.changed')
    publish('buffet.changed')
  }),

  sim<{ status?: HoursStatus['status'] }>('/hours', ({ venue, body, publish }) => {
    // A call without a status sets this to undefined and so takes an earlier forced one back.
    openingHoursOf(venue).forcedStatus = body.status
    publish('hours.changed')
  }),

  sim<Partial<VenueChannels>>('/channels', ({ venue, body }) => {
    changeChannels(venue, body)
  }),

  sim<{ missing?: string[] }>('/setup', ({ venue, body: { missing = ['channels'] } }) => {
    // The default holds only when the field is left out; an empty list is passed on as it is.
    reopenSetup(venue, missing)
  }),

  sim<{ status?: string }>('/geocoder', ({ venue, body: { status = 'ok' } }) => {
    geocoderOf(venue).status = status
  }),

  /** Locks the venue's devices, and tells the code that lets one more in. */
  sim<{ on?: boolean }>('/device-lock', ({ venue, body: { on = true } }) => {
    deviceBookOf(venue).lockEnabled = on
    return makePairingCode(venue)
  }),
]
