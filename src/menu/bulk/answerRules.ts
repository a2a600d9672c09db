import type { SalesChannel } from '../../core/session/channels'
import type { BulkGroupChange, BulkItemChange, MenuBulkCategory, MenuBulkItem } from './records'

/** The fields of a dish that answers in bulk change. */
type Dish = Pick<
  MenuBulkItem,
  | 'vatCode'
  | 'prepStationId'
  | 'prepTimeMinutes'
  | 'prepMode'
  | 'isAlcohol'
  | 'channelOverrides'
  | 'fiscalCode'
>
type Category = Pick<MenuBulkCategory, 'vatCode' | 'channelsOff'>

const switched = (before: readonly SalesChannel[], after: readonly SalesChannel[]) =>
  [...before, ...after].filter((channel) => before.includes(channel) !== after.includes(channel))

/**
 * A dish after its whole category was given an answer: it takes what concerns it, and its own
 * exceptions to that go. Bottles aren't cooked ahead, and only what is taxed in full is alcohol.
 */
export function withCategoryAnswer<Item extends Dish>(
  item: Item,
  isResale: boolean,
  category: Category,
  change: Omit<BulkGroupChange, 'categoryId'>,
  basicVat: string,
): Item {
  const { vatCode, prepStationId, prepTimeMinutes, prepMode, isAlcohol, channelsOff } = change
  const next: Item = { ...item }
  if (vatCode !== undefined) next.vatCode = null
  if (prepStationId !== undefined) next.prepStationId = prepStationId
  if (prepTimeMinutes !== undefined) next.prepTimeMinutes = prepTimeMinutes
  if (prepMode && !(prepMode === 'batch' && isResale)) next.prepMode = prepMode
  if (isAlcohol === false) next.isAlcohol = false
  if (isAlcohol && (next.vatCode ?? vatCode ?? category.vatCode) === basicVat) {
    next.isAlcohol = true
    next.vatCode = basicVat
  }
  if (channelsOff && item.channelOverrides) {
    const overrides = { ...item.channelOverrides }
    for (const channel of switched(category.channelsOff, channelsOff)) delete overrides[channel]
    next.channelOverrides = Object.keys(overrides).length ? overrides : null
  }
  return next
}

/** A dish with an answer of its own. An empty text clears a code. */
export function withOwnAnswer<Item extends Dish>(
  item: Item,
  change: Omit<BulkItemChange, 'itemId'>,
  basicVat: string,
): Item {
  const { vatCode, fiscalCode, ...answers } = change
  return {
    ...item,
    ...answers,
    ...(vatCode !== undefined && { vatCode: vatCode || null }),
    ...(fiscalCode !== undefined && { fiscalCode: fiscalCode.trim() || null }),
    ...(change.isAlcohol && basicVat && { vatCode: basicVat }),
  }
}
