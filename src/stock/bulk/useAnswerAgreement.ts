import { computed, watch } from 'vue'
import { sameEditValue } from '@/components/editing/editValue'
import { useEditConflict } from '@/components/editing/useEditConflict'
import type { usePendingEdits } from '@/components/editing/usePendingEdits'
import { useLabels, type LabelKey } from '@/core/i18n/labels'
import { stockCategoryLabel } from '../cardState'
import { bulkChoices, type BulkChoices } from './bulkChoices'
import { answeredCard } from './bulkTabs'
import type { StockBulkBoard, StockBulkItem, StockCardAnswer, StockGroupAnswer } from './records'

/** What is asked of a card. The other fields of an answer only say how it was given. */
const questionLabels = {
  minQuantity: 'SBULK_MIN_SHORT',
  parQuantity: 'SBULK_PAR_SHORT',
  packSize: 'SBULK_PACK_SIZE',
  packLabel: 'SBULK_PACK_LABEL',
  supplierId: 'SBULK_TAB_SUPPLIER',
  warehouseId: 'SBULK_TAB_PLACE',
  ingredientId: 'SBULK_TAB_LINK',
  ingredientPerUnit: 'SBULK_TAB_WEIGHT',
  unitPrice: 'SBULK_TAB_PRICE',
} satisfies Partial<Record<keyof StockCardAnswer, LabelKey>>
type Question = keyof typeof questionLabels

const givenWith: Partial<Record<Question, keyof StockCardAnswer>> = {
  ingredientId: 'decidedNone',
  unitPrice: 'unitPriceEstimated',
}

interface Answer {
  /** The question and the card, as the group's answers name them too. */
  key: string
  /** Whose answer it is: the card's or the category's name. */
  name: string
  question: Question
  mine: unknown
  stored: unknown
  drop: () => void
}

/** "No ingredient" is an answer, and nothing at all is none. */
function valueOf(item: StockBulkItem, answer: StockCardAnswer | undefined, question: Question) {
  const card = answeredCard(item, answer)
  if (question === 'unitPrice') return card.price
  if (question === 'ingredientId')
    return card.ingredientId ?? (card.ingredientDecided ? 'none' : null)
  return card[question]
}

/**
 * Two people may answer for the same cards. What a colleague has said since somebody answered here is
 * asked about before it is overwritten; `state` belongs to an `EditConflictDialog`.
 */
export function useAnswerAgreement(
  board: () => StockBulkBoard | undefined,
  groups: ReturnType<typeof usePendingEdits<StockGroupAnswer & { onlyEmpty: boolean }>>,
  cards: ReturnType<typeof usePendingEdits<StockCardAnswer>>,
) {
  const labels = useLabels()
  const conflict = useEditConflict()
  /** What was stored when somebody here answered first. */
  const before = new Map<string, unknown>()
  /** What was sent without an answer: found on the board, it is nobody else's word. */
  let unanswered = new Map<string, unknown>()

  const answers = computed((): Answer[] =>
    (board()?.categories ?? []).flatMap(({ slug, supplierId, items }) => {
      const group = groups.changes.value.get(slug)?.supplierId
      const own: Answer[] = items.flatMap((item) => cardAnswers(item))
      if (group === undefined) return own
      const drop = () => groups.drop(slug, ['supplierId'])
      const name = stockCategoryLabel(labels, slug)
      const key = `supplierId /${slug}`
      return [{ key, name, question: 'supplierId', mine: group, stored: supplierId, drop }, ...own]
    }),
  )

  function cardAnswers(item: StockBulkItem): Answer[] {
    const answer = cards.changes.value.get(item.id)
    if (!answer) return []
    return (Object.keys(questionLabels) as Question[])
      .filter((question) => question in answer)
      .map((question) => ({
        key: `${question} ${item.id}`,
        name: item.name,
        question,
        mine: valueOf(item, answer, question),
        stored: valueOf(item, undefined, question),
        drop: () => cards.drop(item.id, [question, givenWith[question] ?? question]),
      }))
  }

  watch(answers, (given) => {
    const keys = new Set(given.map(({ key }) => key))
    for (const key of before.keys()) if (!keys.has(key)) before.delete(key)
    for (const { key, stored } of given) if (!before.has(key)) before.set(key, stored)
  })

  /** What is stored now is known here: from now on only other changes are somebody else's. */
  function catchUp() {
    unanswered.clear()
    for (const { key, stored } of answers.value) before.set(key, stored)
  }

  /**
   * To be asked once the board was read anew. False when somebody would rather go on answering. What
   * only filled a gap gives way by itself.
   */
  async function agree(isGap: (key: string) => boolean): Promise<boolean> {
    for (const { key, stored, drop } of answers.value) {
      if (unanswered.has(key) && sameEditValue(unanswered.get(key), stored)) before.set(key, stored)
      if (isGap(key) && !sameEditValue(before.get(key), stored)) drop()
    }
    const given = answers.value
    const byKey = new Map(given.map((answer) => [answer.key, answer]))
    const values = (of: (answer: Answer) => unknown) =>
      Object.fromEntries(given.map((answer) => [answer.key, of(answer)]))
    const known = board()
    const choices = known && bulkChoices(labels, known)
    const agreed = await conflict.resolve(
      {},
      values(({ key }) => before.get(key)),
      values(({ mine }) => mine),
      values(({ stored }) => stored),
      (key) => {
        const { name = '', question = 'minQuantity' } = byKey.get(key) ?? {}
        return `${name}: ${labels[questionLabels[question]]}`
      },
      (key, value) => choices && nameOf(byKey.get(key)?.question, value, choices),
    )
    if (!agreed) return false
    for (const { key, mine, stored, drop } of given) {
      if (!sameEditValue(agreed[key], mine) && sameEditValue(agreed[key], stored)) drop()
    }
    catchUp()
    return true
  }

  function noteUnanswered() {
    unanswered = new Map(answers.value.map(({ key, mine }) => [key, mine]))
  }

  return { conflict, agree, catchUp, noteUnanswered }
}

/** What was chosen from a list, by its name there. */
function nameOf(question: Question | undefined, value: unknown, choices: BulkChoices) {
  const chosen = value === 'none' ? '' : value
  if (question === 'supplierId') return choices.suppliers.find((one) => one.value === chosen)?.title
  if (question === 'warehouseId') return choices.places.find((one) => one.value === chosen)?.title
  if (question === 'ingredientId') return choices.ingredients.find(({ id }) => id === chosen)?.name
  return undefined
}
