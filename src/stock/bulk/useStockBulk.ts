/*
 * Keeps the answers that people give about stock cards in bulk, and saves them. They wait in two
 * stores, one by category and one by card, and are laid over the board without changing it. Saving
 * reads the board anew, lets `useAnswerAgreement` settle what others have changed since, and sends
 * what remains in one request. Saving and hiding share the `saving` flag, so neither starts while
 * the other runs.
 */
import { computed, ref } from 'vue'
import { usePendingEdits } from '@/components/editing/usePendingEdits'
import { confirmDone } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useLabels } from '@/core/i18n/labels'
import { answeredCard, isFieldEmpty } from './bulkTabs'
import type {
  StockBulkBoard,
  StockBulkGroup,
  StockBulkItem,
  StockCardAnswer,
  StockGroupAnswer,
  StockHideReply,
} from './records'
import { useAnswerAgreement } from './useAnswerAgreement'

type GroupAnswer = StockGroupAnswer & { onlyEmpty: boolean }

/** One question about every stock card at a time: answers for categories, others for single cards. */
export function useStockBulk() {
  const labels = useLabels()
  const failing = useBoardFailure()
  const { failure, refuse } = failing
  const {
    answer: board,
    loading,
    load,
    show,
  } = useLiveAnswer(() => apiCall<StockBulkBoard>('/products/bulk'), { failing })
  const saving = ref(false)

  const groups = usePendingEdits<GroupAnswer>()
  const cards = usePendingEdits<StockCardAnswer>()
  /** What a group's answer has filled in, its next one may change again; true where it filled a gap. */
  const filledByGroup = new Map<string, boolean>()
  const lastEdited = ref<string | null>(null)
  /** The category whose answer may still be half typed. */
  const lastAnswered = ref<string | null>(null)
  const onlyEmpty = ref(true)
  /** The cards to be deleted. */
  const marked = ref<ReadonlySet<string>>(new Set())
  /** Those that had to stay. */
  const kept = ref<readonly string[]>([])

  const items = computed(() => (board.value?.categories ?? []).flatMap((group) => group.items))
  const answered = (item: StockBulkItem) => answeredCard(item, cards.changes.value.get(item.id))
  // Null is an answer that takes the supplier away; only undefined means that nobody has answered,
  // and then the stored one holds.
  const supplierOf = ({ slug, supplierId }: StockBulkGroup) => {
    const answer = groups.changes.value.get(slug)?.supplierId
    return answer === undefined ? supplierId : answer
  }

  // A supplier stays with the category, and its cards are set to null so that they fall back on
  // it. Other fields are noted for the category and also copied onto each card that may take them.
  function answerGroup({ slug, items: own }: StockBulkGroup, answer: StockGroupAnswer) {
    groups.change(slug, { ...answer, onlyEmpty: onlyEmpty.value })
    lastAnswered.value = slug
    if (answer.supplierId !== undefined) {
      for (const { id } of own) cards.change(id, { supplierId: null })
      return
    }
    for (const item of own) {
      const card = answered(item)
      const taken = (Object.keys(answer) as (keyof StockGroupAnswer)[]).filter((field) => {
        // While 12 is typed for a category, a card without a minimum may take 1 first. Its field
        // is then no longer empty, and only the entry in `filledByGroup` lets the 12 follow.
        const isFree = isFieldEmpty(field, card) || filledByGroup.has(`${field} ${item.id}`)
        return !onlyEmpty.value || isFree
      })
      if (!taken.length) continue
      for (const field of taken) filledByGroup.set(`${field} ${item.id}`, onlyEmpty.value)
      cards.change(item.id, Object.fromEntries(taken.map((field) => [field, answer[field]])))
    }
  }

  function setCardChange({ id }: Pick<StockBulkItem, 'id'>, answer: StockCardAnswer) {
    // From now on the value is the card's own, and a category's answer for gaps alone passes it by
    // unless it is empty.
    for (const field of Object.keys(answer)) filledByGroup.delete(`${field} ${id}`)
    cards.change(id, answer)
    lastEdited.value = id
  }

  function giveUp() {
    groups.clear()
    cards.clear()
    // Entries left behind would let the next answer for a category overwrite stored values as if
    // it had filled them in itself.
    filledByGroup.clear()
  }

  /** Nothing has to stay in view any more. */
  function forgetLast() {
    lastEdited.value = null
    lastAnswered.value = null
  }

  const pending = computed(() => groups.count.value + cards.count.value)

  const agreement = useAnswerAgreement(() => board.value, groups, cards)

  /** Whether it can be saved: a deleted card is nobody's, and a colleague's word isn't overwritten unasked. */
  async function makeWay(): Promise<boolean> {
    // The fresh board has to be shown first: both the search for deleted cards and the comparison
    // with a colleague's values read from it.
    show(await apiCall<StockBulkBoard>('/products/bulk'))
    const known = new Set(items.value.map(({ id }) => id))
    for (const id of cards.changes.value.keys()) if (!known.has(id)) cards.drop(id)
    // The keys of `filledByGroup`, a field and a card's id with a space between, have to match
    // those that the agreement builds, or no gap would be recognised.
    return agreement.agree((key) => !!filledByGroup.get(key))
  }

  /** Whether everything that was there to save is stored. */
  async function saveStockBulk(): Promise<boolean> {
    if (saving.value || !pending.value) return false
    saving.value = true
    failure.value = ''
    try {
      if (!(await makeWay())) return false
      // Read only after `makeWay`, which may have dropped answers that gave way to a colleague's.
      const sent = { groups: groups.changes.value, cards: cards.changes.value }
      const body = {
        groups: [...sent.groups].map(([categorySlug, answer]) => ({ categorySlug, ...answer })),
        items: [...sent.cards].map(([productId, answer]) => ({ productId, ...answer })),
      }
      show(await apiCall<StockBulkBoard>('/products/bulk', { method: 'PATCH', body }))
      // What the assistant has proposed meanwhile still waits.
      groups.settle(sent.groups)
      cards.settle(sent.cards)
      // Comes after the new board is shown and the sent answers are settled: what is stored now
      // becomes the starting point for those still waiting.
      agreement.catchUp()
      filledByGroup.clear()
      forgetLast()
      confirmDone(labels.SBULK_SAVED, 4000)
      return true
    } catch (error) {
      // The server may have stored the answers although no reply came. Noted here, they aren't
      // taken for a colleague's when the next attempt finds them on the board.
      if (outcomeUnknown(error)) agreement.noteUnanswered()
      refuse(error)
      return false
    } finally {
      saving.value = false
    }
  }

  const { write } = createRepeatableWrite()

  async function hideSelectedCards() {
    const productIds = [...marked.value]
    if (!productIds.length || saving.value) return
    saving.value = true
    failure.value = ''
    try {
      const reply = await write<StockHideReply>('/products/bulk/hide', { body: { productIds } })
      // The reply gives only the names of cards that had to stay, so pending answers are dropped
      // for all that were marked, these included.
      for (const id of productIds) cards.drop(id)
      marked.value = new Set()
      kept.value = reply.kept.map(({ name }) => name)
      show(reply.board)
      confirmDone(`${labels.SBULK_HIDE_DONE}: ${reply.hidden}`, 5000)
    } catch (error) {
      refuse(error)
    } finally {
      saving.value = false
    }
  }

  return {
    failing,
    board,
    items,
    loading,
    saving,
    groupAnswers: groups.changes,
    cardAnswers: cards.changes,
    answered,
    supplierOf,
    lastEdited,
    lastAnswered,
    forgetLast,
    onlyEmpty,
    marked,
    kept,
    pending,
    conflict: agreement.conflict,
    load,
    answerGroup,
    setCardChange,
    giveUp,
    saveStockBulk,
    hideSelectedCards,
  }
}

export type StockBulk = ReturnType<typeof useStockBulk>
