import type { StockProduct } from '@/stock/records'
import type { RecipeBook } from '../records'

type PricedCard = Pick<
  StockProduct,
  'ingredientName' | 'ingredientPerUnit' | 'unitPrice' | 'isActive'
>

interface NamedLine {
  name: string
  quantity: number
}

export interface RecipeCost {
  /** Net, as the venue buys. */
  amount: number
  /** Nobody knows what some of it costs, so that it is more than this. */
  isMore: boolean
}

/**
 * What ingredients cost by their names, which are unique in a venue: by their first stock card with a
 * price, or by what the venue makes them of.
 */
export function recipePricing(cards: readonly PricedCard[], semis: RecipeBook['semis']) {
  const prices = new Map<string, number | null>()
  for (const { ingredientName, ingredientPerUnit, unitPrice, isActive } of cards) {
    if (!isActive || !ingredientName || !ingredientPerUnit || !unitPrice) continue
    if (!prices.has(ingredientName)) prices.set(ingredientName, unitPrice / ingredientPerUnit)
  }

  function priceOf(name: string): number | null {
    const known = prices.get(name)
    if (known !== undefined) return known
    const batch = semis.find((semi) => semi.name === name)
    // Until it is reckoned: what contains itself has no price.
    prices.set(name, null)
    if (batch?.batchYield) {
      const { amount, isMore } = costOf(batch.lines)
      prices.set(name, isMore ? null : amount / batch.batchYield)
    }
    return prices.get(name) ?? null
  }

  function costOf(lines: readonly NamedLine[]): RecipeCost {
    const parts = lines.map(({ name, quantity }) => {
      const price = priceOf(name)
      return price === null ? null : price * quantity
    })
    return {
      amount: parts.reduce<number>((sum, part) => sum + (part ?? 0), 0),
      isMore: parts.includes(null),
    }
  }

  return costOf
}
