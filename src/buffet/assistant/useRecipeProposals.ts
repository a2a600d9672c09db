/*
 * Asks the server for recipe proposals in batches, keeps them as rows that people can edit, and
 * posts the ticked, complete ones to be stored. A dish of the input with neither a row nor a
 * stored recipe is unasked until a batch with it has been answered, and silent afterwards. Asking
 * and saving both go through run and do nothing while busy is set. A saved batch moves its dishes
 * from rows to stored, so they don't turn up as unasked or silent before the page brings new
 * items.
 */
import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { askingProgress, inBatches } from '@/components/assistant/inBatches'
import { useAssistant } from '@/components/assistant/useAssistant'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { sameSession } from '@/core/session/sessionReset'
import { newGoods } from '@/recipes/wizard/proposals'
import type { BuffetRecipeApplyResult, BuffetRecipeProposal } from './records'
import {
  addRecipeProposalRow,
  draftBody,
  isDraftComplete,
  lineStockFlags,
  type BuffetRecipeDraft,
  type Larder,
} from './recipeDrafts'

const askedAtOnce = 25
const savedAtOnce = 50

interface RecipeAssistantInput extends Larder {
  /** A service, a template or an event. */
  serviceId: string
  /** Its dishes without a recipe. */
  items: readonly { id: string; name: string }[]
}

const nothing = { saved: 0, created: 0, skipped: 0, skippedLines: 0, noCardLines: 0, semiLines: 0 }

/** What came of a save, over all its requests. */
export type RecipesSaved = typeof nothing

const countOf = (counted: readonly unknown[] | number | undefined, otherwise = 0) =>
  typeof counted === 'object' ? counted.length : (counted ?? otherwise)

/** Recipes for the buffet's dishes that have none: proposed, put right by people and stored. */
export function useRecipeProposals(
  open: Ref<boolean>,
  input: () => RecipeAssistantInput,
  onSaved: () => void,
) {
  const labels = useLabels()
  const { write } = createRepeatableWrite()
  const rows = ref<BuffetRecipeDraft[]>([])
  const progress = ref('')
  const result = shallowRef<RecipesSaved>()
  /** The dishes that the assistant has answered for, with a recipe or without. */
  const asked = shallowRef<readonly string[]>([])
  /** Their recipes are stored, but the page doesn't know it yet. */
  const stored = shallowRef<readonly string[]>([])
  // A new items array is the page's fresh word on which dishes lack a recipe, so the ids held back
  // until then are dropped.
  watch(
    () => input().items,
    () => (stored.value = []),
  )

  const { error, run, isRunning, busy } = useAssistant<'asking' | 'saving'>(open, () => {
    rows.value = []
    progress.value = ''
    result.value = undefined
    asked.value = stored.value = []
  })
  const path = () => `/buffet/services/${encodeURIComponent(input().serviceId)}/recipes/ai`

  const idsWithoutRow = computed(() => {
    const withRow = new Set([...rows.value.map(({ itemId }) => itemId), ...stored.value])
    return input().items.flatMap(({ id }) => (withRow.has(id) ? [] : id))
  })
  const silent = computed(() => idsWithoutRow.value.filter((id) => asked.value.includes(id)))
  const unasked = computed(() => idsWithoutRow.value.filter((id) => !asked.value.includes(id)))

  async function askRecipeProposals(ids: readonly string[]) {
    if (!ids.length || busy.value) return
    // Taken before the first request and tested at the start of each batch, so that batches not
    // yet begun send nothing once it turns false.
    const isTheirs = sameSession()
    result.value = undefined
    await run('asking', () =>
      inBatches(ids, askedAtOnce, async (itemIds, end) => {
        if (!isTheirs()) return
        progress.value = askingProgress(labels, end, ids.length)
        const { proposals } = await apiCall<{ proposals: BuffetRecipeProposal[] }>(path(), {
          method: 'POST',
          body: { itemIds },
        })
        // Read after the await, because the input can change while the request runs.
        const { items } = input()
        for (const proposal of proposals) {
          rows.value = addRecipeProposalRow(rows.value, proposal, items, input())
        }
        // Set only after the reply is in the rows: a batch that fails stays unasked and can be
        // asked again, while a dish that the reply leaves out becomes silent.
        asked.value = [...asked.value, ...itemIds]
      }),
    )
    progress.value = ''
  }

  const complete = computed(() => rows.value.filter(isDraftComplete))
  const wanted = computed(() => complete.value.filter(({ ticked }) => ticked))
  const wantedLines = computed(() => wanted.value.flatMap(({ lines }) => lines))
  const withoutCard = computed(
    () => wantedLines.value.filter((line) => lineStockFlags(line, input()).noCard).length,
  )

  async function saveRecipeProposals() {
    if (!wanted.value.length || busy.value) return
    const isTheirs = sameSession()
    // The bodies are built before the first batch goes, so edits made during the save don't change
    // what is sent.
    const proposals = wanted.value.map((row) => draftBody(row, input()))
    const sums = { ...nothing }
    await run('saving', async () => {
      try {
        await inBatches(proposals, savedAtOnce, async (batch) => {
          if (!isTheirs()) return
          const reply = await write<BuffetRecipeApplyResult>(`${path()}/apply`, {
            body: { proposals: batch },
          })
          const lines = batch.flatMap((proposal) => proposal.lines)
          sums.saved += reply.saved ?? 0
          sums.skipped += reply.skipped ?? 0
          sums.skippedLines += reply.skippedLines ?? 0
          sums.created += countOf(reply.createdIngredients)
          // Without this count in the reply, the flags that were sent are counted instead; a 0 or
          // an empty list in the reply still means none.
          sums.noCardLines += countOf(reply.noCardLines, lines.filter((one) => one.noCard).length)
          sums.semiLines += countOf(reply.semiLines, lines.filter((one) => one.semi).length)
          const sent = batch.map(({ itemId }) => itemId)
          // The whole batch leaves the rows, skipped dishes included, while rows of other batches
          // stay and can be saved again after a failure.
          stored.value = [...stored.value, ...sent]
          rows.value = rows.value.filter(({ itemId }) => !sent.includes(itemId))
        })
      } finally {
        // What was stored before a failure is stored.
        if (sums.saved || sums.skipped) {
          // If two batches were answered and a third fails, the sums of the two are still shown
          // and the page is told.
          result.value = sums
          onSaved()
        }
      }
    })
  }

  return {
    error,
    isRunning,
    busy,
    rows,
    progress,
    result,
    silent,
    unasked,
    wanted,
    withoutCard,
    hasIncomplete: computed(() => complete.value.length < rows.value.length),
    created: computed(() => newGoods(wantedLines.value)),
    askRecipeProposals,
    saveRecipeProposals,
  }
}
