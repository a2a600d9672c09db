/*
 * Flattens groups of options into the dishes and lines of a recipe book. A group becomes a line
 * without a quantity, and its options follow indented, with their marks in place of the quantity.
 * Shared groups stand first in their category as a dish of their own.
 */
import type { Labels } from '@/core/i18n/labels'
import { plainDigits } from '@/core/i18n/numbers'
import type { RecipeDish, RecipeGroup } from '@/device/print/papers/printRecipeBook'
import type { MenuPrintGroup, MenuPrintOptions } from './records'
import { none } from './menuSheetColumns'

type Line = RecipeDish['lines'][number]

/** Paper keeps no ordinary blanks at the beginning of a line. */
const indent = '\u00a0'.repeat(3)

/** What guests are asked with each dish, and which dishes ask nothing. */
export function optionsSheet(labels: Labels, sheet: MenuPrintOptions): RecipeGroup[] {
  function marksOf(option: MenuPrintGroup['options'][number]): string {
    const { priceDelta, factor, isDefault, isActive, isSet } = option
    // Only a negative number brings its own sign, so 4 becomes +4.00 and -2.5 stays -2.50. A delta
    // of zero prints nothing.
    const marks = [
      priceDelta !== 0 && `${priceDelta > 0 ? '+' : ''}${plainDigits(priceDelta, 2, 2)}`,
      factor !== null && `×${factor}`,
      isDefault && labels.MBULK_FILLED,
      !isActive && none,
      isSet && labels.SET_CREATE,
    ]
    return marks.filter(Boolean).join(' ')
  }

  // A maxSelect of null or 0 prints no limit.
  const linesOf = (groups: readonly MenuPrintGroup[]): Line[] =>
    groups.flatMap(({ name, required, maxSelect, options }) => [
      {
        name: `— ${name}${required ? ' *' : ''}${maxSelect ? ` (max ${maxSelect})` : ''}`,
        qty: '',
      },
      ...options.map((option) => ({ name: indent + option.name, qty: marksOf(option) })),
    ])

  const categories = sheet.categories.map(({ name, shared, items }) => ({
    heading: name,
    dishes: [
      ...(shared.length ? [{ name: labels.MENU_OPTIONS_SHARED, lines: linesOf(shared) }] : []),
      ...items.map((item) => ({ name: item.name, lines: linesOf(item.groups) })),
    ],
  }))
  const without = sheet.without.map(({ name, category }) => ({ name, sub: category, lines: [] }))
  // Added even when the list is empty, so this heading closes the sheet in either case.
  return [...categories, { heading: labels.MENU_OPTIONS_NONE, dishes: without }]
}
