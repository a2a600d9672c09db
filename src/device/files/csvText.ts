import { plainDigits } from '@/core/i18n/numbers'

const byteOrderMark = '\uFEFF'

/** A spreadsheet takes a text with such a beginning for a formula, and runs it. */
const formula = /^[=+\-@\t\r]/

/** A file that every spreadsheet opens; each row has cells made by the functions below. */
export function csvText(rows: readonly (readonly string[])[]): string {
  const lines = rows.map((cells) =>
    cells.map((cell) => `"${cell.replaceAll('"', '""')}"`).join(';'),
  )
  return byteOrderMark + lines.join('\r\n')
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
