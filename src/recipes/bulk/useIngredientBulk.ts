/*
 * Holds the bulk board together with two sets of pending edits, allergen marks and stock
 * decisions, and saves both in one go. Nothing reaches the server until `save`, which sends the
 * allergens first and the stock after them, and shows the board that each reply brings. Allergen
 * lists are joined with what is stored by then; stock answers go through a write that can be
 * repeated. Refused stock answers, and marks changed while they were being sent, stay pending.
 */
import { computed, ref, watch } from 'vue'
import { usePendingEdits } from '@/components/editing/usePendingEdits'
import { showNotice } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { isAlike } from '@/core/keepUnchanged'
import { sameSession } from '@/core/session/sessionReset'
import { joinAllergens, type Marked } from './allergenRows'
import type {
  AllergenAnswer,
  IngredientAllergenRow,
  IngredientBulkBoard,
  StockAnswerReply,
} from './records'
import { stockAnswer, type StockDecision } from './stockDecisions'

export type IngredientBulk = ReturnType<typeof useIngredientBulk>

const address = '/ingredients/bulk'

/** Allergens and missing stock of all ingredients, answered here and saved together. */
export function useIngredientBulk(onLoaded: () => void) {
  const labels = useLabels()
  const {
    answer: board,
    loading,
    failure: loadError,
    load,
    show,
  } = useLiveAnswer(() => apiCall<IngredientBulkBoard>(address))
  // Only the first board sets this off; later loads and saves replace `board` without it.
  watch(board, () => onLoaded(), { once: true })
  const { running: saving, error, run: attempt } = useTask()
  const answers = usePendingEdits<{ marked: Marked }>()
  const decisions = usePendingEdits<{ decision: StockDecision }>()
  /** Why some ingredients are still without stock. */
  const skipped = ref('')

  function giveUp() {
    answers.clear()
    decisions.clear()
  }

  /** Says which allergens an ingredient has of its own; null takes that back. */
  function mark({ id, allergens }: IngredientAllergenRow, own: string[] | null) {
    // `from` stays what was stored at the first mark, however often the row is tapped afterwards.
    // Otherwise a later mark would take a refreshed board for its starting point and lose sight of
    // what a colleague added.
    const from = answers.changes.value.get(id)?.marked?.from ?? allergens
    // An empty list is an answer as well: looked at, and none. Only null drops the mark.
    if (own) answers.change(id, { marked: { own, from } })
    else answers.drop(id)
  }

  function decide(id: string, decision: StockDecision | null) {
    if (decision) decisions.change(id, { decision })
    else decisions.drop(id)
  }

  const settled = computed(() =>
    (board.value?.stock ?? []).flatMap(({ id }) => {
      // A decision that still lacks its card or target gives null and drops out here, so it
      // neither counts as pending nor is sent.
      const decision = decisions.changes.value.get(id)?.decision
      return (decision && stockAnswer(id, decision)) ?? []
    }),
  )
  const pending = computed(() => answers.count.value + settled.value.length)
  const merges = computed(() => settled.value.filter(({ action }) => action === 'merge').length)

  /** Lists that went out without an answer: found stored, they are no colleague's word. */
  const unanswered = new Map<string, readonly string[]>()

  async function sendAllergens(items: AllergenAnswer[]) {
    const path = `${address}/allergens`
    const reply = apiCall<{ board: IngredientBulkBoard }>(path, { method: 'POST', body: { items } })
    return reply.catch((failure) => {
      if (outcomeUnknown(failure)) {
        for (const { ingredientId, allergens } of items) unanswered.set(ingredientId, allergens)
      }
      // Passed on, so that the marks aren't dropped and the failure still reaches the task.
      throw failure
    })
  }

  /** The lists are sent whole: they must hold what colleagues have marked meanwhile. */
  async function saveAllergens(isSame: () => boolean) {
    const sent = answers.changes.value
    const now = await apiCall<IngredientBulkBoard>(address)
    if (!isSame()) return
    const stored = new Map(now.groups.flatMap(({ items }) => items).map((row) => [row.id, row]))
    const items = [...sent].flatMap(([ingredientId, { marked }]): AllergenAnswer[] => {
      const row = stored.get(ingredientId)
      if (!row || !marked) return []
      const own = unanswered.get(ingredientId)
      // If the last list went unanswered but is what is stored now, it becomes the starting point.
      // Say `from` was [], [gluten] got no answer and was then unmarked: with [gluten] as `from`
      // the join gives [], while with [] the stored gluten would pass for a colleague's mark and
      // come back.
      const from = own && isAlike(own, row.allergens) ? own : marked.from
      return [{ ingredientId, allergens: joinAllergens({ ...marked, from }, row.allergens) }]
    })
    const reply = items.length ? await sendAllergens(items) : { board: now }
    unanswered.clear()
    show(reply.board)
    for (const [id, { marked }] of sent) {
      // `mark` makes a new object each time, so the same one means that nothing was changed while
      // the request ran. A newer mark stays pending and starts from what was just sent.
      const newer = answers.changes.value.get(id)?.marked
      if (newer === marked) answers.drop(id)
      else if (newer && marked) answers.change(id, { marked: { ...newer, from: marked.own } })
    }
  }

  // It makes cards, and none of them twice.
  const { write } = createRepeatableWrite()

  async function saveStock(before: IngredientBulkBoard) {
    const sent = decisions.changes.value
    const items = settled.value
    const reply = await write<StockAnswerReply>(`${address}/stock`, { body: { items } })
    const left = new Map(reply.skipped.map((one) => [one.ingredientId, one.reason]))
    const done = items.filter(({ ingredientId }) => !left.has(ingredientId))
    decisions.settle(new Map(done.map(({ ingredientId: id }) => [id, sent.get(id) ?? {}])))
    show(reply.board)
    const nameOf = (id: string) => before.stock.find((one) => one.id === id)?.name ?? '?'
    const reasons = [...left].map(([id, code]) => `${nameOf(id)} — ${errorText(labels, code)}`)
    if (reasons.length) skipped.value = `${labels.IBULK_SKIPPED} ${reasons.join('; ')}`
    return reply.done
  }

  /** Whether everything was sent. */
  async function save(): Promise<boolean> {
    const before = board.value
    if (saving.value || !pending.value || !before) return false
    const isSame = sameSession()
    skipped.value = ''
    const said: string[] = []
    const isSent = await attempt(async () => {
      if (answers.count.value) {
        await saveAllergens(isSame)
        said.push(labels.MBULK_SAVED)
      }
      // Both are read after the allergens are through: by now the session may be another one, and
      // the board that came with them decides which stock answers still count.
      if (isSame() && settled.value.length) {
        const n = await saveStock(before)
        if (n) said.push(formatPlural(labels.IBULK_STOCK_DONE_CNT, { n }))
      }
    })
    // Tells what got through even if a later step failed, such as allergens saved before the stock
    // request broke off.
    showNotice({ text: said.join(' '), color: 'success', kind: 'ingredient-bulk' })
    return isSent
  }

  return {
    board,
    answers: answers.changes,
    decisions: decisions.changes,
    loading,
    loadError,
    load,
    error,
    skipped,
    saving,
    pending,
    merges,
    mark,
    decide,
    save,
    giveUp,
  }
}
