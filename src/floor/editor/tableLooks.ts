/*
 * Gives each table shape and seating type its label key; a type added to either union won't
 * compile without one.
 */
import type { LabelKey } from '@/core/i18n/labels'
import type { SeatingType, TableShape } from '../records'

export const tableShapes: Record<TableShape, LabelKey> = {
  round: 'SHAPE_ROUND',
  square: 'SHAPE_SQUARE',
  rectangular: 'SHAPE_RECTANGULAR',
}

export const seatingTypes: Record<SeatingType, LabelKey> = {
  chairs: 'SEATING_CHAIRS',
  armchairs: 'SEATING_ARMCHAIRS',
  benches: 'SEATING_BENCHES',
}
