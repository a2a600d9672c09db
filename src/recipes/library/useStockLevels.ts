import { shallowReactive } from 'vue'
import { oneSaveForEach } from '@/components/editing/oneSaveAtATime'
import { usePendingEdits } from '@/components/editing/usePendingEdits'
import { tellAfterLeaving } from '@/components/notices/tellAfterLeaving'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import type { Ingredient } from '../records'
import { readStockLevel } from './readStockLevel'

type Levels = Pick<Ingredient, 'minQuantity' | 'parQuantity'>
export type StockLevel = keyof Levels
type TypedLevels = Record<StockLevel, string>

/**
 * The stock at which an ingredient is bought, and up to which: typed into the list and saved as soon
 * as the field is left. What is typed outlives every reload of the list, and a refusal.
 */
export function useStockLevels(
  change: (id: string, fields: Levels & Pick<Ingredient, 'stockQuantity'>) => void,
  nameOf: (id: string) => string,
) {
  const labels = useLabels()
  const { changes, change: type, drop, settle } = usePendingEdits<TypedLevels>()
  const tellLate = tellAfterLeaving()
  const failures = shallowReactive(new Map<string, string>())
  /** By ingredient, what is on its way. */
  const sending = shallowReactive(new Map<string, Partial<TypedLevels>>())

  function textOf(ingredient: Ingredient, level: StockLevel): string {
    const typed = changes.value.get(ingredient.id)?.[level]
    if (typed !== undefined) return typed
    const stored = Math.round(ingredient[level] ?? 0)
    return stored || level === 'minQuantity' ? String(stored) : ''
  }

  async function send(id: string) {
    const typed = changes.value.get(id)
    if (!typed) return
    const body = Object.fromEntries(
      Object.entries(typed).map(([level, text]) => [level, readStockLevel(text)]),
    )
    if (Object.values(body).includes(null)) return
    sending.set(id, typed)
    failures.delete(id)
    try {
      const path = `/ingredients/${id}`
      const stored = await apiCall<Ingredient>(path, { method: 'PATCH', body })
      const { minQuantity, parQuantity, stockQuantity } = stored
      change(id, { minQuantity, parQuantity, stockQuantity })
      settle(new Map([[id, typed]]))
    } catch (error) {
      failures.set(id, errorText(labels, error))
      tellLate(nameOf(id), error)
    } finally {
      sending.delete(id)
    }
  }

  const queue = oneSaveForEach(send)

  /** Saves what was typed for an ingredient. Leaving a field is often said twice over. */
  function save(id: string) {
    const typed = changes.value.get(id)
    if (!typed || typed === sending.get(id)) return
    void queue(id)
  }

  return { textOf, type, drop, save, sending, failures }
}

export type StockLevels = ReturnType<typeof useStockLevels>
