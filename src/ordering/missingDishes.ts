import { ApiError } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import type { MissingDish, MissingDishes } from './records'

/** Of each dish that there isn't enough of, how many can still be ordered. */
export function missingTexts(
  labels: Labels,
  dishes: readonly Pick<MissingDish, 'name' | 'left'>[],
): string[] {
  return dishes.map(({ name, left }) => {
    const few = left > 0 && formatPlural(labels.TAKEOUT_STOCK_ONLY_CNT, { n: left })
    return `${name}: ${few || labels.ORDER_ITEM_GONE}`
  })
}

function missingIn(failure: unknown): readonly MissingDish[] {
  if (!(failure instanceof ApiError) || failure.message !== 'ORDER_ITEM_GONE') return []
  return ((failure.data ?? {}) as Partial<MissingDishes>).dishes ?? []
}

/** Which dishes an order was refused for, and how many are left of them; empty for another failure. */
export function missingDishesText(labels: Labels, failure: unknown): string {
  return missingTexts(labels, missingIn(failure)).join('\n')
}

/** Why an order or a sale was refused, in one line. */
export function orderErrorText(labels: Labels, failure: unknown): string {
  return joined(...missingTexts(labels, missingIn(failure))) || errorText(labels, failure)
}
