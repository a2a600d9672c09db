/*
 * Suggests which ingredient a product should be linked to, going by the likeness of their names.
 * At most three candidates are answered, and the first of them also decides how much of the
 * ingredient one unit of the product holds. That amount comes from the two units where they settle
 * it, and otherwise from a size read out of the product's name.
 */
import type { SuggestLinkReply } from '../../src/stock/records.ts'
import { autoUnitFactor } from '../../src/stock/units.ts'
import { ingredientsOf } from '../recipes/ingredients.ts'
import { mostAlike } from '../recipes/likeness.ts'
import type { Endpoint } from '../server/endpoint.ts'
import { textOf } from '../server/inputs.ts'
import { goodsReceivers } from '../venue/rights.ts'

const sizes: Partial<Record<string, number>> = { g: 1, kg: 1000, ml: 1, l: 1000 }

/** "Masło 200 g" holds 200 g. */
function contentInName(name: string): number | null {
  // The lookahead keeps a unit from being the start of a word: "5 gałek" is not 5 grams, while
  // "Olej 1,5 l" gives 1500.
  const [, number = '', unit = ''] = /(\d+(?:[.,]\d+)?)\s*(kg|g|ml|l)(?!\p{L})/iu.exec(name) ?? []
  const size = sizes[unit.toLowerCase()]
  return size ? Number(number.replace(',', '.')) * size : null
}

export const linkSuggestionEndpoints: Endpoint[] = [
  goodsReceivers<{ name?: string; unit?: string }>(
    'POST',
    '/products/suggest-link',
    (call): SuggestLinkReply => {
      const name = textOf(call.body.name)
      const library = new Map(ingredientsOf(call.venue))
      const candidates: SuggestLinkReply['candidates'] = []
      // Each round deletes its find from the copied map, so the next round yields the runner-up.
      while (candidates.length < 3) {
        const ready = [...library.values()].filter(({ isSemiFinished }) => !isSemiFinished)
        const found = mostAlike(ready, name)
        if (!found) break
        library.delete(found.id)
        candidates.push({ id: found.id, name: found.name, unit: found.unit })
      }
      const [first] = candidates
      const known = first ? autoUnitFactor(call.body.unit ?? 'szt', first.unit) : null
      return {
        candidates,
        ingredientId: first?.id ?? null,
        ingredientName: first?.name ?? null,
        ingredientPerUnit: first ? (known ?? contentInName(name)) : null,
      }
    },
  ),
]
