import type { DraftLine, OrderLineInput } from './records'

/** After how many minutes a whole order may be prepared. */
export const orderDelayChoices = [10, 15, 20, 30]

type OrderLine = Pick<DraftLine, 'menuItemId' | 'qty' | 'optionIds' | 'portionFactor' | 'note'>

let lastUid = 0

/** The next line's id, unique as long as the page lives. */
export function nextLineUid(): number {
  return ++lastUid
}

/** The lines as a request carries them. */
export function toOrderLines(lines: readonly OrderLine[]): OrderLineInput[] {
  return sentLines(lines).map(toOrderLine)
}

/** Lines that were taken down to nothing are never sent. */
export function sentLines<Line extends OrderLine>(lines: readonly Line[]): Line[] {
  return lines.filter((line) => line.qty > 0)
}

export function toOrderLine(line: OrderLine): OrderLineInput {
  const { menuItemId, qty, optionIds, portionFactor } = line
  const note = line.note.trim()
  return {
    menuItemId,
    qty,
    ...(optionIds.length > 0 && { optionIds: [...optionIds] }),
    ...(portionFactor !== 1 && { portionFactor }),
    ...(note !== '' && { note }),
  }
}
