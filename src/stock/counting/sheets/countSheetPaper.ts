/*
 * Turns the record of a count sheet into the texts that printCountSheet lays out, with units and
 * group titles in words and quantities already formatted. The texts stay unescaped, as escaping
 * belongs to the step that builds the HTML.
 */
import type { Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import type { CountSheetDoc } from '@/stock/counting/sheets/printCountSheet'
import { countedUnit, groupTitle, momentText } from '../countingTexts'
import type { CountSheet } from '../records'

/** A count sheet as it is printed. */
export function countSheetPaper(labels: Labels, sheet: CountSheet): CountSheetDoc {
  const { code, createdAt, blind, groups } = sheet
  const day = momentText(createdAt, { day: 'numeric', month: 'numeric', year: 'numeric' })
  // A blind sheet still carries its theoretical figures: linesTable leaves the column out by the
  // flag. Spreading false adds no key, so other sheets have no note.
  return {
    title: labels.STOCKTAKE_SHEET_TITLE,
    meta: [
      { label: labels.SHEET_CODE, value: code },
      { label: labels.PO_DOC_DATE, value: day },
    ],
    blind,
    ...(blind && { note: labels.SHEET_BLIND_NOTE }),
    head: {
      lp: labels.SHEET_LP,
      name: labels.PROD_NAME,
      unit: labels.SHEET_UNIT,
      theoretical: labels.SHEET_THEORETICAL,
      counted: labels.SHEET_COUNTED,
    },
    groups: groups.map((group) => ({
      heading: groupTitle(labels, group),
      lines: group.lines.map(({ seq, name, unit, theoretical }) => ({
        seq,
        name,
        unit: countedUnit(labels, unit),
        theoretical: formatNumber(theoretical),
      })),
    })),
  }
}
