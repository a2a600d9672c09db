/*
 * Prints count sheets and answers a scan of one. Printing stores the numbered lines with their
 * book quantities and hands out a copy, without those quantities if the counter is blind. The
 * stored lines keep them in either case, because a later scan finds the sheet by its id and works
 * out its counted figures from them.
 */
import type {
  CountSheet,
  CountSheetSummary,
  SheetGrouping,
  SheetScanResult,
} from '../../../src/stock/counting/records.ts'
import { findById } from '../../server/findById.ts'
import { newId, stateOf, type Venue } from '../../server/world.ts'
import { countableIn, countingBoard, type Counted } from './board.ts'

interface StoredSheet extends CountSheetSummary {
  code: string
  lines: (Counted & { seq: number })[]
}

/** Printed lists, the newest first. */
export const sheetsOf = stateOf((_venue: Venue): StoredSheet[] => [])

export function printSheet(venue: Venue, groupBy: SheetGrouping, blind: boolean): CountSheet {
  // Runs on across the groups: groups of 3 and 2 lines are numbered 1 to 3 and 4 to 5, and the
  // last number serves as the line count.
  let seq = 0
  const groups = countableIn(countingBoard(venue, groupBy)).map(({ lines, ...head }) => ({
    ...head,
    lines: lines.map((line) => ({ ...line, seq: ++seq })),
  }))
  // The code is numbered from the sheets stored so far, before this one joins them: with 3 in the
  // list the next is K0004.
  const sheets = sheetsOf(venue)
  const sheet: StoredSheet = {
    id: newId(),
    code: `K${String(sheets.length + 1).padStart(4, '0')}`,
    createdAt: new Date().toISOString(),
    groupBy,
    lineCount: seq,
    applied: false,
    lines: groups.flatMap(({ lines }) => lines),
  }
  sheets.unshift(sheet)
  return {
    code: sheet.code,
    createdAt: sheet.createdAt,
    blind,
    groups: groups.map(({ lines, ...head }) => ({
      ...head,
      lines: lines.map(({ seq: no, name, unit, theoretical }) => {
        return blind ? { seq: no, name, unit } : { seq: no, name, unit, theoretical }
      }),
    })),
  }
}

/** Handwriting isn't read here: the first lines come back as the books have them, one a unit off. */
export function readSheet(venue: Venue, sheetId: unknown, blind: boolean): SheetScanResult {
  const { lines, lineCount } = findById(sheetsOf(venue), sheetId)
  // At most eight lines come back, so a sheet of 20 reports 8 read out of 20. The second line is a
  // unit short but never negative: 0.5 on the books reads as 0.
  const items = lines.slice(0, 8).map(({ theoretical, ...line }, index) => ({
    ...line,
    ...(!blind && { theoretical }),
    countedQty: index === 1 ? Math.max(0, theoretical - 1) : theoretical,
  }))
  return { items, read: items.length, totalLines: lineCount, blind }
}
