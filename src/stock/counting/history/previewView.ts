/*
 * Brings each shape of the reply to one list and adds to its lines what was expected at the count,
 * what has moved since and what will be left. Figures from the server win over those worked out
 * here.
 */
import { round3 } from '@/core/money'
import type { StocktakePreviewLine } from '../records'

/** Older servers wrap the lines. */
export type PreviewReply =
  | readonly StocktakePreviewLine[]
  | { lines?: readonly StocktakePreviewLine[]; items?: readonly StocktakePreviewLine[] }

/** What the approval will do to each good, with the figures that the server leaves out. */
export function previewLines(reply: PreviewReply) {
  const lines = 'length' in reply ? reply : (reply.lines ?? reply.items ?? [])
  return lines.map((line) => {
    // The default steps in only for undefined, so a newQty of 0 stands.
    const { currentQty, appliedDelta, newQty = afterApproval(currentQty, appliedDelta) } = line
    const atCount = Number(line.theoreticalAtCount ?? line.theoreticalQty ?? 0)
    // With 12 now and 10 at the count, 2 have moved.
    const moved = line.movedSinceCount ?? (currentQty === undefined ? 0 : currentQty - atCount)
    const after = newQty === undefined ? undefined : Math.max(0, newQty)
    return { ...line, atCount, moved: round3(moved), after }
  })
}

export type PreviewLine = ReturnType<typeof previewLines>[number]

function afterApproval(currentQty: number | undefined, change: number): number | undefined {
  return currentQty === undefined ? undefined : round3(currentQty + change)
}
