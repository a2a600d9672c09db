/*
 * Tells what guests can order, from the channels and the working day together. The separate flags
 * keep what the venue offers apart from what is possible now: delivery also needs a courier who is
 * ready, while deliveryEnabled stays true without one.
 */
import { couriersReadyOf } from '../courier/duty.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { channelsOf } from './channels.ts'
import { workingDayOf } from './workingDay.ts'

export const guestAppEndpoints: Endpoint[] = [
  /** What guests can order from their phones right now. */
  staff('GET', '/takeout/open-state', ({ venue }) => {
    const channels = channelsOf(venue)
    const { takeoutEnabled, takeoutPickup, takeoutDelivery, tableServiceEnabled } = channels
    const opened = workingDayOf(venue).open
    return {
      takeoutEnabled,
      opened,
      pickup: opened && takeoutPickup,
      delivery: opened && takeoutDelivery && couriersReadyOf(venue).size > 0,
      deliveryEnabled: takeoutDelivery,
      tableOrders: tableServiceEnabled ? opened : undefined,
    }
  }),
]
