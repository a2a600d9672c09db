import { plainDigits } from './i18n/numbers'

const byteOrderMark = '\uFEFF'

/** A spreadsheet takes a text with such a beginning for a formula, and runs it. */
const formula = /^[=+\-@\t\r]/

/** A file that every spreadsheet opens; each row has cells made by the functions below. */
export function csvText(rows: readonly (readonly string[])[]): string {
  return fileOf(rows.map((cells) => cells.map(quoted)))
}

/** The same for a table of figures: its numbers stay numbers, with which a spreadsheet counts on. */
export function csvTable(
  headers: readonly string[],
  rows: readonly (readonly (string | number | null | undefined)[])[],
): string {
  return fileOf(
    [headers, ...rows].map((cells) =>
      cells.map((cell) => (typeof cell === 'number' ? numberCell(cell) : quoted(textCell(cell)))),
    ),
  )
}

function fileOf(rows: readonly (readonly string[])[]): string {
  return byteOrderMark + rows.map((cells) => cells.join(';')).join('\r\n')
}

const quoted = (cell: string) => `"${cell.replaceAll('"', '""')}"`

/** All its decimals; nothing for what is no number. */
function numberCell(value: number): string {
  return Number.isFinite(value) ? decimalComma(plainDigits(value, 0, 20)) : ''
}

/** What people have typed stays a text, whatever it begins with. */
export function textCell(value: string | null | undefined): string {
  const text = value ?? ''
  return formula.test(text) ? `'${text}` : text
}

/** A number with its two decimals; nothing for none. */
export function amountCell(amount: number | null | undefined): string {
  return typeof amount === 'number' ? decimalComma(plainDigits(amount, 2, 2)) : ''
}

/** Polish spreadsheets read no other sign, whatever language the page has. */
export function decimalComma(digits: string): string {
  return digits.replace('.', ',')
}
