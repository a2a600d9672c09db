import type { BuffetBoard, BuffetDayItem, BuffetDayService } from '@/buffet/records'
import { serviceDisplayNames } from '@/buffet/serviceNames'
import { roundTo2 } from '@/core/i18n/units'
import { serveSortKey } from './serveTime'

interface BuffetTask {
  id: string
  name: string
  serviceName: string
  qty: number | null
  unit: string
  storageName?: string
}

/** A dish that waits to be carried out to the buffet. */
export interface BuffetCarryRow extends BuffetTask {
  /** It comes from the store; nobody cooks it. */
  fromStore: boolean
  serveAt?: string
  fridge?: { qty: number; day?: string }
}

/** More of a dish that ran out. */
export interface BuffetRefillRow extends BuffetTask {
  portions?: number
  askedBy?: string
}

/** A dish on the buffet of which the kitchen can make more. */
export interface RefillableBuffetItem {
  id: string
  serviceId: string
  name: string
  serviceName: string
  /** What one guest takes. */
  portion: number
  /** How many times more of it is asked for already. */
  asked: number
}

/** What the buffet wants from the waiters now. */
interface BuffetWork {
  toCarry: readonly BuffetCarryRow[]
  refills: readonly BuffetRefillRow[]
  refillable: readonly RefillableBuffetItem[]
}

export const noBuffetWork: BuffetWork = { toCarry: [], refills: [], refillable: [] }

export function buffetWork({ services }: BuffetBoard): BuffetWork {
  const names = serviceDisplayNames(
    services.map((service) => ({ ...service, eventLabel: service.eventLabel || service.label })),
  )
  const running = services.filter((service) => service.state === 'on' && !isFinished(service))
  const dishes = running.flatMap(({ id: serviceId, items }) =>
    items.map((item) => ({ item, serviceId, serviceName: names.get(serviceId) ?? '' })),
  )
  return {
    refills: dishes
      .filter(({ item }) => isLaidOut(item))
      .flatMap(({ item, serviceName }) => refillRows(item, serviceName)),
    toCarry: dishes
      .filter(({ item }) => item.released && !item.delivered && isAtHand(item))
      .map(({ item, serviceName }) => carryRow(item, serviceName))
      .sort((a, b) => serveSortKey(a.serveAt) - serveSortKey(b.serveAt)),
    refillable: dishes.flatMap(({ item, serviceId, serviceName }) => {
      const { id, name, portionPerCover: portion } = item
      const onBuffet = item.released && item.delivered && !item.closed && !isLaidOut(item)
      return onBuffet && portion && portion > 0
        ? [{ id, serviceId, name, serviceName, portion, asked: item.refillPending.length }]
        : []
    }),
  }
}

function isFinished({ items }: BuffetDayService): boolean {
  return items.length > 0 && items.every(({ status, closed }) => status === 'done' && closed)
}

/** Taken from the store and laid out, with nothing to cook. */
function isLaidOut({ handledBy }: BuffetDayItem): boolean {
  return handledBy === 'buffet'
}

function isAtHand(item: BuffetDayItem): boolean {
  return isLaidOut(item) || item.status === 'done'
}

function refillRows(item: BuffetDayItem, serviceName: string): BuffetRefillRow[] {
  const { name, portionUnit: unit, portionPerCover: portion, storageName } = item
  return item.refillPending.map(({ id, qty, requestedByName }) => ({
    id,
    name,
    serviceName,
    qty,
    unit,
    storageName: storageName ?? undefined,
    portions: portion && portion > 0 ? Math.round((qty / portion) * 10) / 10 : undefined,
    askedBy: requestedByName,
  }))
}

function carryRow(item: BuffetDayItem, serviceName: string): BuffetCarryRow {
  const { id, name, prepareTotal, portionUnit: unit, storageName, serveAt, fromFridge } = item
  return {
    id,
    name,
    serviceName,
    qty: prepareTotal ?? null,
    unit,
    storageName: storageName ?? undefined,
    fromStore: isLaidOut(item),
    serveAt: serveAt ?? undefined,
    fridge:
      fromFridge && fromFridge.qty > 0
        ? { qty: fromFridge.qty, day: fromFridge.storedDay ?? undefined }
        : undefined,
  }
}

/** So many portions in the dish's own unit. */
export function refillQuantity(
  { portion }: Pick<RefillableBuffetItem, 'portion'>,
  portions: number,
): number {
  return roundTo2(portions * portion)
}
