/*
 * Sends the ingredients that nobody has checked yet to the assistant in batches and turns its
 * suggestions into pending marks through `mark`, so that they are saved with the rest. It shares
 * the board, the pending answers and the error with the bulk state it is given. Whether a row is
 * still open is judged twice: before asking, and again when a reply arrives.
 */
import { reactive, ref } from 'vue'
import { askingProgress, inBatches } from '@/components/assistant/inBatches'
import { showNotice } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { sameSession } from '@/core/session/sessionReset'
import { isVerified } from './allergenRows'
import type { AllergenProposal, IngredientAllergenRow } from './records'
import type { IngredientBulk } from './useIngredientBulk'

/** So many ingredients go into one request. */
const batchSize = 40

/** Marks the allergens that names tell of. Like other answers they wait to be saved. */
export function useAllergenAssistant({ board, answers, mark, error }: IngredientBulk) {
  const labels = useLabels()
  const asking = ref(false)
  const progress = ref('')
  const warning = reactive({ visible: false, count: 0, note: '' })

  const ownOf = (id: string) => answers.value.get(id)?.marked?.own

  /** What somebody has marked meanwhile, here or elsewhere, stays as it is. */
  function take({ suggestions }: AllergenProposal): number {
    // Read anew for each reply, since the board and the marks can change while the request runs. A
    // suggestion for an ingredient that isn't open any more, or isn't on the board, is dropped and
    // not counted.
    const rows = (board.value?.groups ?? []).flatMap(({ items }) => items)
    const open = new Map(
      rows.filter((row) => !isVerified(row, ownOf(row.id))).map((row) => [row.id, row]),
    )
    const taken = suggestions.filter(({ ingredientId, allergens }) => {
      const row = open.get(ingredientId)
      // An empty list is marked too: the row then counts as looked at, with none.
      if (row) mark(row, allergens)
      return row
    })
    return taken.length
  }

  /** Asks about those of the rows that nobody has looked at. */
  async function propose(rows: readonly IngredientAllergenRow[]) {
    if (asking.value || !board.value) return
    const isSame = sameSession()
    asking.value = true
    error.value = ''
    const ids = rows.filter((row) => !isVerified(row, ownOf(row.id))).map(({ id }) => id)
    let count = 0
    let note = ''
    try {
      await inBatches(ids, batchSize, async (ingredientIds, end) => {
        // After a change of session nothing more is asked, and a reply still on its way is not
        // taken into the new one.
        if (!isSame()) return
        progress.value = askingProgress(labels, end, ids.length)
        const reply = await apiCall<AllergenProposal>('/ingredients/bulk/ai/allergens', {
          method: 'POST',
          body: { ingredientIds },
        })
        if (!isSame()) return
        count += take(reply)
        note = reply.note || note
      })
      if (!isSame()) return
      Object.assign(warning, { visible: count > 0, count, note })
      const text = formatPlural(labels.IBULK_AI_DONE_CNT, { n: count })
      showNotice({ text, color: 'success', kind: 'ingredient-bulk' })
    } catch (failure) {
      if (isSame()) error.value = errorText(labels, failure)
    } finally {
      asking.value = false
      progress.value = ''
    }
  }

  return { asking, progress, warning, propose }
}
