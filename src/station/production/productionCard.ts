import {
  normalizeFromFridge,
  normalizeShortfall,
  toNumberOrNull,
  type FridgeStock,
  type ShortfallItem,
} from '@/prep/productionFields'

/** Something that a station makes in one go: a batch of the day's plan, a buffet's dish, a refill. */
export interface ProductionCard {
  productionId: string
  itemId: string | null
  serviceId: string | null
  serviceName: string | null
  kind: 'semi' | 'buffet' | 'event'
  name: string
  /** In the card's own unit, as everything here. */
  plannedQty: number | null
  unit: string | null
  /** A moment, or "HH:MM". */
  dueAt: string | null
  startBy: string | null
  fromFridge: FridgeStock | null
  shortfall: ShortfallItem[] | null
  requestedBy: string | null
  refillId: string | null
  /** A waiter asks for more while the guests eat. */
  refill: boolean
  /** What one guest takes. */
  portion: number | null
  portions: number | null
  potLeft: number | null
  asap: boolean
  /** Left over from another day: it goes by its own id everywhere. */
  carried: boolean
}

/** Null for a row that nobody could report as done. */
export function normalizeProductionCard(row: unknown): ProductionCard | null {
  const raw = (typeof row === 'object' && row ? row : {}) as Record<string, unknown>
  const first = (...names: string[]) => names.map((name) => idOf(raw[name])).find(Boolean) ?? null
  const number = (...names: string[]) =>
    toNumberOrNull(
      names
        .map((name) => raw[name])
        .find((value) => value !== undefined && value !== null && value !== ''),
    )
  const text = (...names: string[]) =>
    names.map((name) => raw[name]).find((value) => typeof value === 'string' && value.trim()) as
      string | undefined

  const productionId = first('productionId', 'refillId', 'id')
  if (!productionId) return null
  const refillId = first('refillId')
  const requestedBy = text('requestedBy', 'requestedByName')?.trim() ?? null
  const isRefillRow = !!raw.refill || !!raw.isRefill || raw.kind === 'refill'
  return {
    productionId,
    itemId: first('itemId', 'buffetItemId', 'taskId'),
    serviceId: first('serviceId'),
    serviceName: text('serviceName') ?? null,
    kind: kindOf(raw.kind),
    name: idOf(raw.name) ?? '',
    plannedQty: number('plannedQty', 'qty'),
    unit: text('unit', 'portionUnit') ?? null,
    dueAt: text('dueAt') ?? null,
    startBy: text('startBy') ?? null,
    fromFridge: normalizeFromFridge(raw.fromFridge),
    shortfall: normalizeShortfall(raw.shortfall),
    requestedBy,
    refillId,
    refill: isRefillRow || !!refillId || !!requestedBy,
    portion: number('portion', 'portionPerCover'),
    portions: number('portions'),
    potLeft: number('potLeft'),
    asap: raw.asap === true,
    carried: raw.carried === true,
  }
}

function idOf(value: unknown): string | null {
  const isText = typeof value === 'string' || typeof value === 'number'
  return isText ? String(value) || null : null
}

function kindOf(kind: unknown): ProductionCard['kind'] {
  if (kind === 'event') return 'event'
  return kind === 'semi' || kind === 'prep' ? 'semi' : 'buffet'
}

/** By which the platform knows what the card is about. */
export function targetId({ carried, productionId, itemId }: ProductionCard): string {
  return carried ? productionId : (itemId ?? productionId)
}
