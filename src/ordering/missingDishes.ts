import { ApiError } from '@/core/api/errors'
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import type { MissingDishes } from './records'

/** Which dishes an order was refused for, and how many are left of them; empty for another failure. */
export function missingDishesText(labels: Labels, failure: unknown): string {
  if (!(failure instanceof ApiError) || failure.message !== 'ORDER_ITEM_GONE') return ''
  const { dishes = [] } = (failure.data ?? {}) as Partial<MissingDishes>
  return dishes
    .map(({ name, left }) => {
      const few = left > 0 && formatPlural(labels.TAKEOUT_STOCK_ONLY_CNT, { n: left })
      return `${name}: ${few || labels.ORDER_ITEM_GONE}`
    })
    .join('\n')
}
