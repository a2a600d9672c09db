/*
 * Builds the alerts about goods: costly write-offs, shortages found at a stocktake, dishes in
 * critical supply and ingredients missing for a buffet. Losses go to those who run the venue and
 * to platform admins, the rest to the stations concerned. The buffet alert does the most work: it
 * flattens the rows of the event, normalises them, adds up equal ingredients and only then writes
 * the list.
 */
import {
  mdiAlertOutline,
  mdiCartOff,
  mdiClipboardAlertOutline,
  mdiDeleteAlertOutline,
} from '@mdi/js'
import { fillText } from '@/core/i18n/fillText'
import { formatMoney, formatPercent } from '@/core/i18n/numbers'
import { runsVenue } from '@/core/session/roles'
import { shortfallItemsText } from '@/prep/productionTexts'
import { kitchenUnits } from '@/station/stationTexts'
import { normalizeShortfall, type ShortfallItem } from '@/prep/productionFields'
import { alertLine, type AlertOf, type Listener } from './alert'

/**
 * The admin flag is checked on its own because a platform admin may have no role at the venue.
 */
const mayDecide = ({ role, isPlatformAdmin }: Listener) => runsVenue(role) || isPlatformAdmin

interface WrittenOff {
  /**
   * The event itself says whether the value is high; no threshold is applied here.
   */
  highValue: boolean
  name: string
  saleValue: number
  costValue: number
  byName: string
}

export const highWriteOff: AlertOf<WrittenOff> = (detail, listener) => {
  const { highValue, name = '', saleValue = 0, costValue = 0, byName = '' } = detail
  if (!highValue || !mayDecide(listener)) return null
  // Goods without a sale price are counted at cost: no saleValue and a costValue of 12.5 give
  // "12,50 zł".
  const value = formatMoney(saleValue > 0 ? saleValue : costValue)
  return {
    text: `${listener.labels.WRITEOFF_ALERT}: ${name} — ${value} (${byName})`,
    color: 'error',
    icon: mdiDeleteAlertOutline,
    timeout: 8000,
    inPlace: true,
  }
}

interface StocktakeVariance {
  shortValue: number
  /**
   * In percent and not as a fraction: 6.2 is shown as "6,2 %".
   */
  pct: number
  byName: string
  approvedByName: string
}

export const stocktakeShortage: AlertOf<StocktakeVariance> = (detail, listener) => {
  if (!mayDecide(listener)) return null
  const { labels } = listener
  const { shortValue = 0, pct = 0, byName, approvedByName } = detail
  // An empty title is filtered out like any other part, so an approver alone has no dot in front.
  // With neither name the result is empty, and the outer alertLine leaves out its dash.
  const people = alertLine(byName ? `${labels.STOCKTAKE_BY}: ${byName}` : '', [
    approvedByName && `${labels.STOCKTAKE_APPROVED_BY}: ${approvedByName}`,
  ])
  const loss = `${formatMoney(shortValue)} (${formatPercent(pct)})`
  return {
    text: alertLine(`${labels.STOCKTAKE_VARIANCE_ALERT}: ${loss}`, [], people),
    color: 'error',
    icon: mdiClipboardAlertOutline,
    timeout: 8000,
    inPlace: true,
  }
}

/** Each station hears of its own dishes, the store of all. */
export const criticalStock: AlertOf<Record<'kitchen' | 'bar' | 'names', string[]>> = (
  { kitchen, bar, names },
  { labels, role, go },
) => {
  const own = { kitchen, bar, supply: names }
  // Other roles get an empty list here, which ends in null just as a missing list does.
  const dishes = role === 'kitchen' || role === 'bar' || role === 'supply' ? own[role] : []
  if (!dishes?.length) return null
  const path = role === 'supply' ? '/shopping' : '/availability'
  return {
    text: `${labels.RESTOCK_ALARM_TOAST}: ${dishes.join(', ')}`,
    color: 'error',
    icon: mdiCartOff,
    timeout: 0,
    inPlace: true,
    actions: [{ text: labels.SHOPPING_ALARM_OPEN, run: () => go(path) }],
  }
}

interface BuffetShortfall {
  rows: unknown
  serviceName: string
  name: string
}

/** A buffet service for which the kitchen lacks goods. */
export const buffetShortfall: AlertOf<BuffetShortfall> = (detail, { labels, role }) => {
  if (role !== 'kitchen') return null
  // The field is typed as unknown, so anything but an array counts as no rows.
  const rows = Array.isArray(detail.rows) ? (detail.rows as Record<string, unknown>[]) : []
  // Rows come in two shapes: a dish with its own list of shortfalls, or a row that is itself one
  // missing item.
  const missing = rows.flatMap((row) => (Array.isArray(row.shortfall) ? row.shortfall : [row]))
  // Normalising goes first, because merging compares names and units and adds the amounts as
  // numbers.
  const items = merge(normalizeShortfall(missing) ?? [])
  if (!items.length) return null
  const list = { '{items}': shortfallItemsText(labels, kitchenUnits(labels), items, 3) }
  // A single dish is named itself; with several, the name of the service stands for them.
  const dish = onlyDish(rows) || detail.serviceName || detail.name
  return {
    text: dish
      ? fillText(labels.KDS_SHORTFALL_TOAST, { ...list, '{name}': dish })
      : fillText(labels.KDS_SHORTFALL_TOAST_PLAIN, list),
    color: 'error',
    icon: mdiAlertOutline,
    timeout: 15_000,
  }
}

/** The same ingredient may be short for several dishes. */
function merge(items: readonly ShortfallItem[]): ShortfallItem[] {
  const merged = new Map<string, ShortfallItem>()
  for (const item of items) {
    // The unit belongs to the key, so that grams are not added to millilitres. JSON keeps the two
    // fields apart whatever characters a name contains.
    const key = JSON.stringify([item.name, item.unit])
    const { missing = 0 } = merged.get(key) ?? {}
    // 700 g for one dish and 800 g for another become 1500 g. Setting an existing key keeps its
    // place in the map, so the goods stay in the order in which they first appeared.
    merged.set(key, { ...item, missing: missing + item.missing })
  }
  return [...merged.values()]
}

function onlyDish(rows: readonly Record<string, unknown>[]): string {
  // A dish that is missing or blank becomes an empty string, which is removed next so that it does
  // not count as a second dish.
  const dishes = new Set(rows.map(({ dish }) => (typeof dish === 'string' ? dish.trim() : '')))
  dishes.delete('')
  const [dish = ''] = dishes
  return dishes.size === 1 ? dish : ''
}
