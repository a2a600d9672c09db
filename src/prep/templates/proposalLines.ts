import type { Labels } from '@/core/i18n/labels'
import { shownAmount } from '../shownAmount'
import type { PrepAiBatchEntry, PrepAiLine, PrepAiProposal } from '../records'

export interface ProposedDish extends PrepAiBatchEntry {
  ticked: boolean
}

export interface ProposedLine extends PrepAiLine {
  key: number
  ticked: boolean
  /** As its field shows it: in kilograms from a thousand grams on. */
  typed: number | null
}

export function readProposal(labels: Labels, { batch, lines }: PrepAiProposal) {
  return {
    dishes: batch.map((dish): ProposedDish => ({ ...dish, ticked: true })),
    lines: lines.map((line, key): ProposedLine => {
      const typed = shownAmount(labels, line.quantity, line.unit).value
      return { ...line, key, ticked: true, typed }
    }),
  }
}

/** Nobody cooks a pot ahead of a dish that isn't to be cooked in pots. */
export function isBlocked({ refType, menuItemId }: PrepAiLine, dishes: readonly ProposedDish[]) {
  if (refType !== 'dish' || !menuItemId) return false
  return dishes.some((dish) => dish.menuItemId === menuItemId && !dish.ticked)
}

export function hasQuantity({ typed }: ProposedLine): boolean {
  return (typed ?? 0) > 0
}

/** A line as the template takes it over, with the assistant's reason as its note. */
export function acceptedLine(labels: Labels, line: ProposedLine) {
  const { refType, ingredientId, menuItemId, name, unit, minutesBeforeOpen, weekdays, why } = line
  return {
    refType,
    ingredientId,
    menuItemId,
    name,
    quantity: shownAmount(labels, line.quantity, unit).read(line.typed),
    unit,
    minutesBeforeOpen: minutesBeforeOpen ?? undefined,
    weekdays,
    note: why || undefined,
  }
}
