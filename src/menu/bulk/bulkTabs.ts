/*
 * Holds the rules by which each tab of the bulk page reads a category: which dishes it lists,
 * which count as answered and which as exceptions. The functions take dishes and categories as
 * they will be after saving, so unsaved answers count at once. They change nothing and keep no
 * state. Tax and channels compare a dish with its category, while station and time, which a
 * category has no value for, compare the dishes with each other.
 */
import type { LabelKey } from '@/core/i18n/labels'
import { alcoholChannelLocked, itemChannelOn } from '../salesChannels'
import type { SalesChannel } from '@/core/session/channels'
import type { BulkDimension } from './records'
import type { ShownCategory, ShownDish } from './bulkView'

export type BulkTab = BulkDimension | 'portions'

/** What each tab asks. */
export const bulkTabs: Record<BulkTab, { label: LabelKey; hint?: LabelKey; counter?: LabelKey }> = {
  vat: { label: 'MBULK_TAB_VAT', hint: 'MBULK_HINT_VAT', counter: 'MBULK_FILLED' },
  station: { label: 'MBULK_TAB_STATION', hint: 'MBULK_HINT_STATION', counter: 'MBULK_FILLED' },
  prep: { label: 'MBULK_TAB_PREP', hint: 'MBULK_HINT_PREP', counter: 'MBULK_MARKED' },
  time: { label: 'MBULK_TAB_TIME', hint: 'MBULK_HINT_TIME', counter: 'MBULK_FILLED' },
  channels: { label: 'MBULK_TAB_CHANNELS', hint: 'MBULK_HINT_CHANNELS' },
  alcohol: { label: 'MBULK_TAB_ALCOHOL', hint: 'MBULK_HINT_ALCOHOL', counter: 'MBULK_MARKED' },
  plu: { label: 'MBULK_TAB_PLU', hint: 'MBULK_HINT_PLU', counter: 'MBULK_FILLED' },
  photo: { label: 'MBULK_TAB_PHOTO', hint: 'MBULK_HINT_PHOTO', counter: 'MBULK_FILLED' },
  portions: { label: 'PARAMS_PORTION_TITLE' },
}

export function isBulkTab(value: unknown): value is BulkTab {
  return typeof value === 'string' && value in bulkTabs
}

/**
 * Null on the dish means that it follows its category; the result is null when neither has a
 * group.
 */
const vatOf = (item: ShownDish, category: ShownCategory) => item.vatCode ?? category.vatCode

/** Whether a dish has what the tab asks for. */
export function isAnswered(tab: BulkTab, item: ShownDish, category: ShownCategory): boolean {
  switch (tab) {
    case 'vat':
      return !!vatOf(item, category)
    case 'station':
      return !!item.prepStationId
    case 'prep':
      return item.prepMode === 'batch'
    case 'time':
      // Zero minutes is an answer as well; only null means that nobody has said anything.
      return item.prepTimeMinutes !== null
    case 'alcohol':
      return item.isAlcohol
    case 'plu':
      return !!item.fiscalCode
    case 'photo':
      return item.hasPhoto
    default:
      // Channels and portions have no counter, so nothing in them counts as answered.
      return false
  }
}

export function isSoldIn(channel: SalesChannel, item: ShownDish, category: ShownCategory): boolean {
  // The lock on alcohol comes first: where it applies, an override of the dish can't open the
  // channel.
  return (
    !alcoholChannelLocked(item.isAlcohol, channel) &&
    itemChannelOn(item.channelOverrides, category.channelsOff, channel)
  )
}

/** Whether the dish says otherwise than its category. */
export function isException(tab: BulkTab, item: ShownDish, category: ShownCategory): boolean {
  // A group of its own that equals the category's is no exception.
  if (tab === 'vat') return !!item.vatCode && item.vatCode !== category.vatCode
  if (tab !== 'channels') return false
  return Object.entries(item.channelOverrides ?? {}).some(([channel, way]) => {
    // An override counts only where it turns the category's setting round. With takeout off for
    // the category, takeout 'on' is an exception, while dine_in 'on' merely repeats what holds
    // anyway.
    return (way === 'off') !== category.channelsOff.includes(channel as SalesChannel)
  })
}

/** The value that all dishes of a category share; undefined when they differ. */
export function sharedValue<Value>(
  items: readonly ShownDish[],
  read: (item: ShownDish) => Value,
): Value | undefined {
  const [first, ...others] = items.map(read)
  // A shared null comes back as null, which differs from undefined. An empty category gives
  // undefined too.
  return others.every((one) => one === first) ? first : undefined
}

/** How many dishes don't have what most of them have. */
function strays(values: readonly unknown[]): number {
  const counts = new Map<unknown, number>()
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1)
  // For 10, 10, 5 and null the largest count is 2, so 4 - 2 = 2 dishes stray; null is a value like
  // the others. The 0 covers an empty category, where Math.max of nothing would be -Infinity.
  return values.length - Math.max(0, ...counts.values())
}

/** The number of exceptions that the heading of a category tells. */
export function exceptionCount(tab: BulkTab, category: ShownCategory): number {
  const { items } = category
  switch (tab) {
    case 'station':
      return strays(items.map((item) => item.prepStationId))
    case 'time':
      return strays(items.map((item) => item.prepTimeMinutes))
    case 'prep':
      // Here cooking ahead is itself the exception, even when most of the dishes do it.
      return items.filter((item) => item.prepMode === 'batch').length
    default:
      // Only tax and channels can count something here; the remaining tabs have no exceptions and
      // give 0.
      return items.filter((item) => isException(tab, item, category)).length
  }
}

/** The dishes that the tab lists of a category. */
export function listedDishes(
  tab: BulkTab,
  category: ShownCategory,
  basicVat: string,
  onlyExceptions: boolean,
): ShownDish[] {
  const { items } = category
  if (tab === 'alcohol') {
    // Dishes already marked stay listed whatever their tax, so that the mark can be taken away.
    // Without a basicVat they are the only ones.
    return items.filter(
      (item) => item.isAlcohol || (basicVat && vatOf(item, category) === basicVat),
    )
  }
  if (tab !== 'channels' || !onlyExceptions) return items
  // A row stays under the finger that has just taken its exception away.
  return items.filter((item) => item.exception?.channels || isException(tab, item, category))
}
