import { useActs } from '@/components/useActs'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import type { PendingProduct, StockProduct, StockProductInput } from '../records'
import type { StockCards } from './useStockCards'

/** What is changed about a card without its editor: one value, whatever else others change. */
export function useCardActs(stock: StockCards) {
  const categories = useActs(stock.load, stock.failing)
  const contents = useActs(stock.load, stock.failing)

  const change = (id: string, body: StockProductInput, isMade: () => boolean) => () =>
    changeOrLook(apiCall(`/products/${id}`, { method: 'PATCH', body }), stock.load, isMade)
  const find = (id: string) => stock.cards.find((card) => card.id === id)

  return {
    /** The cards whose category, or whose content, is on its way. */
    changing: categories.busy,
    filling: contents.busy,
    changeCategory: ({ id }: StockProduct, categorySlug: string) =>
      categories.act(
        id,
        change(id, { categorySlug }, () => find(id)?.categorySlug === categorySlug),
      ),
    /** Says how much of its ingredient one unit holds. */
    fillContent: ({ id }: PendingProduct, ingredientPerUnit: number) =>
      contents.act(
        id,
        change(id, { ingredientPerUnit }, () => find(id)?.ingredientPerUnit === ingredientPerUnit),
      ),
  }
}

export type CardActs = ReturnType<typeof useCardActs>
