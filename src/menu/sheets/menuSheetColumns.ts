import type { LabelKey, Labels } from '@/core/i18n/labels'
import { plainDigits } from '@/core/i18n/numbers'
import { allergenSlugs } from '../allergens'
import type { MenuPrintItem, MenuPrintParameters } from './records'

interface SheetColumn {
  label: LabelKey
  /** Its share of the page. */
  width: number
  isNumeric?: boolean
  /** Told once above the tables where all dishes say the same. */
  isRare?: boolean
  /** Whether this venue has a use for it; every venue without it. */
  isNeeded?: (sheet: MenuPrintParameters) => boolean
  cell: (item: MenuPrintItem, labels: Labels) => string
}

const yes = '✓'
export const none = '—'

export const mark = (isSo: boolean) => (isSo ? yes : none)
/** What a dish only has from its category stands in parentheses. */
const followed = (text: string, isOwn: boolean) => (isOwn ? text : `(${text})`)

/** The regulation's numbers of a dish's allergens. */
export function allergenNumbers(allergens: readonly string[]): number[] {
  return allergenSlugs.flatMap((slug, index) => (allergens.includes(slug) ? index + 1 : []))
}

/** What the sheet tells of each dish. */
export const menuSheetColumns: readonly SheetColumn[] = [
  {
    label: 'MENU_ITEM_NAME',
    width: 20,
    cell: ({ name, resale }, labels) => (resale ? `${name} (${labels.MENU_RESALE_PRODUCT})` : name),
  },
  { label: 'MSHEET_C_SHORT', width: 11, cell: (item) => item.shortName ?? none },
  {
    label: 'MENU_ITEM_PRICE',
    width: 6,
    isNumeric: true,
    cell: (item) => plainDigits(item.price, 2, 2),
  },
  {
    label: 'MSHEET_C_VAT',
    width: 5,
    cell: ({ vatCode, vatOwn }) => (vatCode ? followed(vatCode, vatOwn) : none),
  },
  { label: 'STATION', width: 9, cell: (item) => item.station ?? none },
  {
    label: 'MSHEET_C_TIME',
    width: 5,
    isNumeric: true,
    cell: (item) => String(item.prepTimeMinutes ?? none),
  },
  {
    label: 'ITEM_ALLERGENS',
    width: 9,
    cell: ({ allergens }) => (allergens.length ? allergenNumbers(allergens).join(',') : none),
  },
  { label: 'MENU_SHEET_RECIPE', width: 7, cell: (item) => mark(item.hasRecipe) },
  { label: 'ITEM_PHOTO', width: 6, cell: (item) => mark(item.hasPhoto) },
  { label: 'MENU_ITEM_AVAILABLE', width: 7, cell: (item) => mark(item.available) },
  {
    label: 'MENU_TAKEOUT_ITEM',
    width: 7,
    isRare: true,
    isNeeded: (sheet) => sheet.takeoutEnabled,
    cell: (item) => followed(mark(item.takeout), item.takeoutOwn),
  },
  {
    label: 'MENU_SHEET_PLU',
    width: 6,
    isNeeded: (sheet) => sheet.pluMode,
    cell: (item) => item.fiscalCode ?? none,
  },
  {
    label: 'MSHEET_C_POT',
    width: 6,
    isRare: true,
    // Twice where the pot's portions are counted.
    cell: ({ batch, stockMonitored }) => (batch ? yes.repeat(stockMonitored ? 2 : 1) : none),
  },
  {
    label: 'MSHEET_C_STOCK',
    width: 6,
    isRare: true,
    cell: (item) => mark(item.stockMonitored),
  },
  {
    label: 'MSHEET_C_NOPROMO',
    width: 6,
    isRare: true,
    cell: (item) => mark(item.excludeFromPromotions),
  },
  {
    label: 'MSHEET_C_MINQTY',
    width: 5,
    isNumeric: true,
    isRare: true,
    cell: (item) => String(item.minOrderQty ?? none),
  },
]
