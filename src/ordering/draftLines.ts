import type { DraftLine, OrderLineInput } from './records'

/** After how many minutes a whole order may be prepared. */
export const orderDelayChoices = [10, 15, 20, 30]

/** What a request says of a line. */
type SentLine = Pick<DraftLine, 'menuItemId' | 'qty' | 'optionIds' | 'portionFactor' | 'note'>

let lastUid = 0

/** The next line's id, unique as long as the page lives. */
export function nextLineUid(): number {
  return ++lastUid
}

/** A dish in its usual size, to be prepared at once. */
export function newDraftLine(
  line: Pick<DraftLine, 'menuItemId' | 'qty' | 'optionIds'> & { note?: string },
): DraftLine {
  const usual = { uid: nextLineUid(), portionFactor: 1, delayMinutes: 0, note: '' }
  return { ...usual, ...line, optionIds: [...line.optionIds] }
}

/** The lines as a request carries them. */
export function toOrderLines(lines: readonly SentLine[]): OrderLineInput[] {
  return sentLines(lines).map(toOrderLine)
}

/** Lines that were taken down to nothing are never sent. */
export function sentLines<Line extends SentLine>(lines: readonly Line[]): Line[] {
  return lines.filter((line) => line.qty > 0)
}

export function toOrderLine(line: SentLine): OrderLineInput {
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
