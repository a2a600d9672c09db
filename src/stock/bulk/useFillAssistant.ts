/*
 * Has pack sizes, weights, prices or links proposed by the server for cards that lack them, and
 * lays them over the cards as answers yet to be saved. `propose` starts a run, `askInBatches`
 * sends the ids of the open cards, and `take` hands each reply to `setCardChange` of the shared
 * bulk state. Whether a card is open depends on its stored values and pending answers together,
 * and is judged before asking and again when a reply arrives.
 */
import { reactive, ref } from 'vue'
import { askingProgress, inBatches } from '@/components/assistant/inBatches'
import { confirmDone } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { labelText, useLabels, type LabelKey } from '@/core/i18n/labels'
import type { AnsweredCard } from './bulkTabs'
import type {
  LinkProposal,
  PackProposal,
  PriceProposal,
  StockCardAnswer,
  WeightProposal,
} from './records'
import type { StockBulk } from './useStockBulk'

export type FillKind = 'pack' | 'weight' | 'price' | 'link'

/**
 * Every list is optional, so that `answersIn` can read the replies of all kinds.
 */
type Proposal = Partial<PackProposal & WeightProposal & PriceProposal & LinkProposal>

export const fillTexts: Record<FillKind, { ask: LabelKey; done: LabelKey }> = {
  pack: { ask: 'SBULK_PACK_AI', done: 'SBULK_PACK_AI_DONE' },
  weight: { ask: 'SBULK_WEIGHT_AI', done: 'SBULK_WEIGHT_AI_DONE' },
  price: { ask: 'SBULK_PRICE_AI', done: 'SBULK_PRICE_AI_DONE' },
  link: { ask: 'SBULK_LINK_AI', done: 'SBULK_LINK_AI_DONE' },
}

/** The assistant takes no more at once, except where it answers for all. */
const batchSize = 40

/** Nobody has answered for the card yet. */
function isOpen(kind: FillKind, card: AnsweredCard): boolean {
  if (kind === 'pack') return (card.packSize ?? 1) <= 1
  // The stored link counts here: a card whose ingredient was only chosen now isn't asked about
  // until that choice is saved.
  if (kind === 'weight') return !!card.storedIngredientId && card.ingredientPerUnit === null
  if (kind === 'price') return card.price === null
  return card.linkKind === 'unlinked' && !card.ingredientId && !card.ingredientDecided
}

/** Fills in what cards lack. It waits to be saved like any other answer, and can be put right. */
export function useFillAssistant(bulk: StockBulk) {
  const labels = useLabels()
  const { failure, refuse } = bulk.failing
  const asking = ref(false)
  const progress = ref('')
  const warning = reactive({ visible: false, count: 0, note: '' })
  /** Some of the prices are guesses. */
  const estimated = ref(false)

  const openCards = (kind: FillKind) =>
    bulk.items.value.filter((item) => isOpen(kind, bulk.answered(item)))

  function answersIn({ packs, weights, prices, links }: Proposal) {
    // Should a card come up twice, its later entry replaces the earlier one whole; their fields
    // aren't merged.
    return new Map<string, StockCardAnswer>([
      ...(packs ?? []).map(({ productId, packSize, packLabelKey }) => {
        // Getting the key back means that there is no text for it, and an empty label is better
        // than a bare key.
        const text = labelText(labels, packLabelKey)
        return [productId, { packSize, packLabel: text === packLabelKey ? '' : text }] as const
      }),
      ...(weights ?? []).map(
        ({ productId, ingredientPerUnit }) => [productId, { ingredientPerUnit }] as const,
      ),
      ...(prices ?? []).map(({ productId, grossPrice, unitPrice }) => {
        // Gross goes first: null and 8 give 8, while a gross price of 0 stays 0, as only null and
        // undefined fall through.
        const price = grossPrice ?? unitPrice ?? null
        return [productId, { unitPrice: price, unitPriceEstimated: true }] as const
      }),
      ...(links ?? []).map(({ productId, ingredientId }) => [productId, { ingredientId }] as const),
    ])
  }

  /** What people have answered since the question went out is theirs. */
  function take(kind: FillKind, reply: Proposal): number {
    const answers = answersIn(reply)
    const filled = openCards(kind).filter(({ id }) => answers.has(id))
    for (const item of filled) bulk.setCardChange(item, answers.get(item.id) ?? {})
    return filled.length
  }

  // Each reply goes onto the cards as soon as it arrives, so the answers of earlier batches stay
  // even when a later request fails.
  async function askInBatches(kind: FillKind) {
    const ids = openCards(kind).map(({ id }) => id)
    const sum = { count: 0, note: '' }
    const send = async (productIds: readonly string[]) => {
      const path = `/products/bulk/ai/${kind}`
      const reply = await apiCall<Proposal>(path, { method: 'POST', body: { productIds } })
      sum.count += take(kind, reply)
      // A batch without a note doesn't wipe out what an earlier one said.
      sum.note = reply.note || sum.note
    }
    // Packs go out in one request however many cards there are.
    if (kind === 'pack') await send(ids)
    else {
      await inBatches(ids, batchSize, (batch, end) => {
        progress.value = askingProgress(labels, end, ids.length)
        return send(batch)
      })
    }
    return sum
  }

  async function propose(kind: FillKind) {
    if (asking.value) return
    asking.value = true
    failure.value = ''
    try {
      const { count, note } = await askInBatches(kind)
      Object.assign(warning, { visible: count > 0, count, note })
      // Runs of the other kinds leave this alone, so filling in packs doesn't hide that prices
      // were guessed.
      if (kind === 'price') estimated.value = count > 0
      confirmDone(`${labels[fillTexts[kind].done]}: ${count}`, 5000)
    } catch (error) {
      refuse(error)
    } finally {
      asking.value = false
      progress.value = ''
    }
  }

  /** What was saved is the people's own word. */
  function settle() {
    warning.visible = false
    estimated.value = false
  }

  return { asking, progress, warning, estimated, propose, settle }
}

export type FillAssistant = ReturnType<typeof useFillAssistant>
