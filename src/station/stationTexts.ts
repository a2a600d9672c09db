import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import type { UnitLabels } from '@/core/i18n/units'
import { parseVenueTime } from '@/core/time/parseVenueTime'
import { venueClock } from '@/core/time/venueTime'
import type { CarriedOpenItem } from '@/prep/productionFields'

/*
 * The few texts that a station needs at once. Whoever makes something ahead finds the others in
 * `productionTexts`, which the first screen doesn't wait for.
 */

export type TimeValue = Parameters<typeof parseVenueTime>[0]

/** The units as kitchens read them. */
export function kitchenUnits(labels: Labels): UnitLabels {
  return {
    g: labels.UNIT_G,
    ml: labels.UNIT_ML,
    szt: labels.PUNIT_SZT,
    kg: labels.PUNIT_KG,
    l: labels.PUNIT_L,
    porcja: labels.BUFFET_PORTIONS_SHORT,
  }
}

/** "HH:MM" on the venue's clock; empty when there is no time. */
export function venueClockText(value: TimeValue, zone: string): string {
  const moment = parseVenueTime(value, zone)
  return moment === null ? '' : venueClock(moment, zone)
}

/** "Obiad · 13:00"; many services carry their time in their name already. */
export function carriedOpenLabel({ name, time }: CarriedOpenItem, zone: string): string {
  const clock = venueClockText(time, zone)
  return clock && !name.includes(clock) ? `${name} · ${clock}` : name
}

export function dayClosedRunningText(
  labels: Labels,
  items: readonly CarriedOpenItem[],
  zone: string,
): string {
  const list = items.map((item) => carriedOpenLabel(item, zone)).join(', ')
  return fillText(labels.KDS_DAY_CLOSED_RUNNING, { '{list}': list })
}
