/*
 * Turns the menu's print parameters into a titled table with a group of rows for each category.
 * The text of every needed column is worked out once for all dishes, and those texts then decide
 * whether a column stays in the table or shrinks to a phrase in the subtitle. The list of gaps
 * feeds both the counts in a category's heading and the alarm on a row, so a new gap belongs there
 * and nowhere else.
 */
import type { LabelKey, Labels } from '@/core/i18n/labels'
import type { TableGroup } from '@/device/print/papers/printGroupedTables'
import { allergenLabel, allergenSlugs } from '../allergens'
import type { MenuPrintItem, MenuPrintParameters } from './records'
import { allergenNumbers, mark, menuSheetColumns, none } from './menuSheetColumns'

type PrintedCategory = MenuPrintParameters['categories'][number]

/**
 * Drops false and empty parts, so a condition that fails leaves no stray separator behind.
 */
const parted = (...parts: (string | false)[]) => parts.filter(Boolean).join('  ·  ')

/** What a dish can lack, and whether it can't be sold well without it. */
const gaps: readonly {
  label: LabelKey
  isMissing: (item: MenuPrintItem, pluMode: boolean) => boolean
  isUrgent: boolean
}[] = [
  { label: 'STATION', isMissing: (item) => item.station === null, isUrgent: true },
  { label: 'MSHEET_C_TIME', isMissing: (item) => item.prepTimeMinutes === null, isUrgent: true },
  { label: 'MENU_SHEET_RECIPE', isMissing: (item) => !item.hasRecipe, isUrgent: true },
  { label: 'ITEM_PHOTO', isMissing: (item) => !item.hasPhoto, isUrgent: false },
  { label: 'ITEM_ALLERGENS', isMissing: (item) => !item.allergens.length, isUrgent: false },
  {
    label: 'MENU_SHEET_PLU',
    // Outside pluMode a null fiscalCode is no gap: it adds neither to the count nor to the alarm.
    isMissing: (item, pluMode) => pluMode && item.fiscalCode === null,
    isUrgent: true,
  },
]

/** The settings of every dish on paper, with what is missing marked. */
export function itemSheet(labels: Labels, sheet: MenuPrintParameters, today: string) {
  const { pluMode } = sheet
  const items = sheet.categories.flatMap((category) => category.items)
  // The cells are keyed by the item object, not by its name, so two dishes of one name keep their
  // own texts. The rows below must look them up with the same objects.
  const texts = menuSheetColumns
    .filter(({ isNeeded }) => !isNeeded || isNeeded(sheet))
    .map((column) => ({
      ...column,
      heading: labels[column.label],
      cells: new Map(items.map((item) => [item, column.cell(item, labels)])),
    }))
  // Compares the printed texts, not the raw values: (✓) and ✓ differ, so a single dish with its
  // own takeout setting keeps the column in the table.
  const isUniform = ({ isRare, cells }: (typeof texts)[number]) =>
    isRare && items.length >= 2 && new Set(cells.values()).size === 1
  const columns = texts.filter((column) => !isUniform(column))
  const uniform = texts
    .filter(isUniform)
    .map(({ heading, cells }) => `${heading}: ${[...cells.values()][0]}`)
  // Sums the remaining columns only, so the percentages fill the page whichever ones dropped out:
  // of a sum of 80, a width of 20 becomes 25.0%.
  const width = columns.reduce((sum, column) => sum + column.width, 0)

  function headingOf(category: PrintedCategory): string {
    const { packaging } = category
    // The empty array vanishes in flatMap, so a gap that no dish of the category has isn't listed.
    const missing = gaps.flatMap(({ label, isMissing }) => {
      const count = category.items.filter((item) => isMissing(item, pluMode)).length
      return count ? `${labels[label]}: ${count}` : []
    })
    return parted(
      category.name,
      `${labels.MSHEET_C_VAT}: ${category.vatCode ?? none}`,
      `${labels.MENU_TAKEOUT_ITEM}: ${mark(category.takeoutEnabled)}`,
      `${labels.MENU_ITEM_NO_PORTIONS}: ${mark(!category.portionsEnabled)}`,
      packaging !== null && `${labels.PACKGEN_TITLE}: ${packaging.name} ×${packaging.qty}`,
      missing.length > 0 && `${labels.MENU_SHEET_GAPS} — ${missing.join(', ')}`,
    )
  }

  // The numbers begin at 1, hence the step back to the slug's index. Only allergens that some dish
  // has are explained.
  const allergens = allergenNumbers(items.flatMap((item) => item.allergens)).map(
    (number) => `${number} ${allergenLabel(labels, allergenSlugs[number - 1] ?? '')}`,
  )

  return {
    title: `${labels.MENU_SHEET_TITLE} — ${sheet.venueName}`,
    subtitle: parted(
      today,
      labels.MENU_SHEET_LEGEND,
      allergens.length > 0 && `${labels.ITEM_ALLERGENS}: ${allergens.join(', ')}`,
      uniform.length > 0 && `${labels.MSHEET_UNIFORM}: ${uniform.join(', ')}`,
    ),
    headers: columns.map(({ heading }) => heading),
    numeric: columns.flatMap(({ isNumeric }, index) => (isNumeric ? index : [])),
    widths: columns.map((column) => `${((column.width / width) * 100).toFixed(1)}%`),
    groups: sheet.categories.map((category): TableGroup => ({
      heading: headingOf(category),
      rows: category.items.map((item) => ({
        alarm: gaps.some(({ isUrgent, isMissing }) => isUrgent && isMissing(item, pluMode)),
        cells: columns.map(({ cells }) => cells.get(item) ?? ''),
      })),
    })),
  }
}
