import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import type { Labels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { lastKnown } from '@/core/session/lastKnown'
import { runsVenue } from '@/core/session/roles'

/** Whether guests can order now, and who decided it. */
export interface ServiceHoursState {
  status: {
    status: 'open' | 'closed'
    /** Closing time while open, "HH:MM". */
    until?: string | null
    /** Who changed the plan by hand. */
    overrideBy?: string | null
  }
  /** The state follows the opening hours. */
  automatic: boolean
  hoursConfigured?: boolean
}

/** What the guests' application takes now. */
interface TakeoutOpenState {
  takeoutEnabled: boolean
  opened: boolean
  pickup: boolean
  delivery: boolean
  deliveryEnabled: boolean
  /** Absent where tables don't order. */
  tableOrders?: boolean
}

type ServiceAction = 'open' | 'close' | 'reset' | 'extend'

const hours = lastKnown(() => askAsDecider<ServiceHoursState>('/venue/hours/service'))
export const { state: serviceHours, failure: hoursFailure, load: loadServiceHours } = hours

export const { state: takeoutState, load: loadTakeoutState } = lastKnown(() =>
  askAsDecider<TakeoutOpenState>('/takeout/open-state'),
)

/** Only those who run the venue see and change when guests can order. */
async function askAsDecider<State>(path: string): Promise<State | null> {
  return runsVenue(useAuthStore().venueRole)
    ? apiCall<State>(path, { silentBackground: true })
    : null
}

export async function changeService(action: ServiceAction) {
  const until = quarterLater(serviceHours.value?.status.until)
  const body = action === 'extend' ? { until } : undefined
  await changeOrLook(
    hours.change(() => apiCall(`/venue/hours/service/${action}`, { method: 'POST', body })),
    loadServiceHours,
    () => serviceHours.value !== null && isAsWanted(action, serviceHours.value, until),
  )
}

function isAsWanted(action: ServiceAction, now: ServiceHoursState, until: string): boolean {
  if (action === 'reset') return now.automatic
  if (action === 'extend') return now.status.until === until
  return now.status.status === (action === 'open' ? 'open' : 'closed')
}

/** A quarter of an hour after "HH:MM"; after now without one. 23:50 gives 00:05. */
export function quarterLater(until: string | null | undefined, now = new Date()): string {
  const [hours = now.getHours(), minutes = now.getMinutes()] = until?.split(':').map(Number) ?? []
  const later = (hours * 60 + minutes + 15) % (24 * 60)
  const twoDigits = (part: number) => String(part).padStart(2, '0')
  return `${twoDigits(Math.floor(later / 60))}:${twoDigits(later % 60)}`
}

/** What guests can order in their application now, a line for takeout and one for tables. */
export function guestAppLines(
  labels: Labels,
  takeout: TakeoutOpenState | null,
  hours: ServiceHoursState | null,
  tableService: boolean,
): string[] {
  if (!takeout) return []
  const lines = takeout.takeoutEnabled ? [takeoutLine(labels, takeout)] : []
  if (takeout.tableOrders !== undefined && tableService) {
    const taken = takeout.tableOrders && hours?.status.status !== 'closed'
    lines.push(taken ? labels.APP_ORDERS_TABLES_ON : labels.APP_ORDERS_TABLES_OFF)
  }
  return lines
}

function takeoutLine(labels: Labels, takeout: TakeoutOpenState): string {
  const { opened, pickup, delivery, deliveryEnabled } = takeout
  if (!opened) return labels.APP_ORDERS_OFF_DAY
  if (pickup && delivery) return labels.APP_ORDERS_ON
  if (pickup && deliveryEnabled) return labels.APP_ORDERS_PICKUP_ONLY
  if (pickup) return labels.APP_ORDERS_PICKUP
  return delivery ? labels.APP_ORDERS_DELIVERY : labels.APP_ORDERS_OFF
}
