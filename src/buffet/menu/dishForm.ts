/*
 * Turns a dish into what its dialog edits and back into what the server takes. `newDishForm` or
 * `dishForm` fills the form, `withHandler` keeps the station in step with whoever makes the dish,
 * and `dishInput` prepares the request. Times are shown on the clock but stored as minutes from
 * the event's time, so the same event time has to be given on the way in and out.
 */
import type { LabelKey } from '@/core/i18n/labels'
import type { BuffetItem, BuffetItemInput } from './records'
import { serveOffset, serveTime } from './serveTimes'

type DishFields = Pick<
  BuffetItem,
  | 'name'
  | 'category'
  | 'handledBy'
  | 'prepStationId'
  | 'portionPerCover'
  | 'portionUnit'
  | 'productId'
  | 'menuItemRefId'
  | 'weekdays'
  | 'prepMinutes'
>

export interface DishForm extends DishFields {
  takeRate: number | null
  /** On the clock; empty where the event has no time. */
  serveAt: string
  /** What nobody touched isn't sent: the server's own times stay as they are. */
  isServeTyped: boolean
  isPrepTyped: boolean
}

/** How the dialog names its fields. */
export const dishFieldLabels: Readonly<Record<keyof DishForm, LabelKey>> = {
  name: 'NAME',
  category: 'PROD_CATEGORY',
  handledBy: 'BUFFET_HANDLED_BY',
  prepStationId: 'BUFFET_WHICH_KITCHEN',
  portionPerCover: 'BUFFET_PORTION_ONE',
  portionUnit: 'UNIT_LABEL',
  productId: 'BUFFET_PRODUCT',
  menuItemRefId: 'BUFFET_PICK_DISH',
  weekdays: 'BUFFET_DAYS',
  prepMinutes: 'BUFFET_PREP_MINUTES',
  takeRate: 'BUFFET_TAKE',
  serveAt: 'EVENT_SERVE_AT',
  isServeTyped: 'EVENT_SERVE_AT',
  isPrepTyped: 'BUFFET_PREP_MINUTES',
}

interface StationChoice {
  id: string
  name: string
  kind: string
}

/** Where it can be made, if there is a choice. */
export function stationsFor(
  stations: readonly StationChoice[],
  handledBy: BuffetItem['handledBy'],
): readonly StationChoice[] {
  // The kind doesn't matter for 'buffet', which gets an empty list on the next line.
  const kind = handledBy === 'bar' ? 'bar' : 'kitchen'
  const fitting = handledBy === 'buffet' ? [] : stations.filter((one) => one.kind === kind)
  // One station is no choice, so it isn't offered, and `withHandler` then stores null instead of
  // its id.
  return fitting.length > 1 ? fitting : []
}

/** Whoever makes it now has other stations. */
export function withHandler<Form extends { prepStationId?: string | null }>(
  form: Form,
  handledBy: BuffetItem['handledBy'],
  stations: readonly StationChoice[],
) {
  // A dish that moves from the kitchen to the bar loses its kitchen station, as that id isn't
  // among the bar's.
  const isOffered = stationsFor(stations, handledBy).some(({ id }) => id === form.prepStationId)
  return { ...form, handledBy, prepStationId: isOffered ? form.prepStationId : null }
}

export function newDishForm(isPlated: boolean): DishForm {
  return {
    name: '',
    category: 'hot',
    handledBy: 'kitchen',
    prepStationId: null,
    portionPerCover: isPlated ? 1 : null,
    portionUnit: isPlated ? 'porcja' : 'g',
    takeRate: 100,
    productId: null,
    menuItemRefId: null,
    weekdays: null,
    prepMinutes: null,
    serveAt: '',
    isServeTyped: false,
    isPrepTyped: false,
  }
}

export function dishForm(
  dish: BuffetItem,
  eventTime: string,
  stations: readonly StationChoice[],
): DishForm {
  // "pcs" becomes "szt" here, so the next save writes the newer word.
  const form = {
    name: dish.name,
    category: dish.category,
    handledBy: dish.handledBy,
    prepStationId: dish.prepStationId,
    portionPerCover: dish.portionPerCover,
    portionUnit: dish.portionUnit === 'pcs' ? ('szt' as const) : dish.portionUnit,
    takeRate: dish.takeRate,
    productId: dish.productId,
    menuItemRefId: dish.menuItemRefId,
    weekdays: dish.weekdays,
    prepMinutes: dish.prepMinutes,
    serveAt: serveTime(eventTime, dish),
    isServeTyped: false,
    isPrepTyped: false,
  }
  // A stored station that is no longer offered comes up as null as soon as the form opens.
  return withHandler(form, dish.handledBy, stations)
}

export function dishInput(form: DishForm, isPlated: boolean, eventTime: string): BuffetItemInput {
  const { serveAt, isServeTyped, isPrepTyped, prepMinutes, menuItemRefId, ...fields } = form
  // Null also where a time was typed but can't be counted, for example when the event has none;
  // then no offset is sent.
  const offset = isServeTyped ? serveOffset(eventTime, serveAt) : null
  // A portion of 0 goes out as null, but a take rate of 0 stays 0. A plated service sends the dish
  // of the card even when it is null, so that it can be unset; others send it only if there is
  // one.
  return {
    ...fields,
    portionPerCover: form.portionPerCover || null,
    takeRate: form.takeRate ?? 100,
    ...((isPlated || menuItemRefId) && { menuItemRefId }),
    ...(offset !== null && { serveOffsetMin: offset }),
    ...(isPrepTyped && { prepMinutes }),
  }
}
