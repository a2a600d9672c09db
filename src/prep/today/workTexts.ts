import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { fromFridgeText, shortfallText, startByText, toCookText } from '../productionTexts'
import { kitchenUnits } from '@/station/stationTexts'
import type { FridgeStock, ShortfallItem } from '../productionFields'

interface Work {
  startBy: number | null
  fromFridge: FridgeStock | null
  shortfall: ShortfallItem[] | null
  unit?: string | null
}

/** What a cook has to know of some work beside its quantity; empty where there is nothing to say. */
export function workTexts(
  labels: Labels,
  work: Work,
  /** What is to be made in all, the fridge's part included. */
  planned: number | null,
  { now, zone }: { now: number; zone: string },
) {
  const { startBy, fromFridge, shortfall, unit = null } = work
  const units = kitchenUnits(labels)
  const isLater = startBy !== null && startBy > now
  return {
    startBy: isLater ? startByText(labels, startBy, zone) : '',
    /** Its time to begin has come. */
    isDue: startBy !== null && !isLater,
    fridge: joined(
      fromFridgeText(labels, units, fromFridge, unit),
      toCookText(labels, units, fromFridge, planned, unit),
    ),
    shortfall: shortfallText(labels, units, shortfall),
  }
}
