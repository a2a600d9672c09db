import { automaticSizes } from '@/menu/portionSizes'
import type { PortionSize } from '@/menu/records'
import type { VenueFields } from './groups'

type SizeFields = Pick<VenueFields, 'portionMode' | 'portionSizes'>

/** The sizes that are in force: the owner's own, or those that every venue begins with. */
export function shownSizes({ portionMode, portionSizes }: SizeFields): PortionSize[] {
  return portionMode === 'auto' ? automaticSizes : portionSizes
}

export function addSize(fields: SizeFields) {
  fields.portionSizes.push({ name: '', factor: 1, isDefault: false })
}

/** What a dish for 40 would cost in this size. */
export function sizeExample({ factor }: PortionSize): string {
  return (40 * (Number(factor) || 0)).toFixed(2)
}
