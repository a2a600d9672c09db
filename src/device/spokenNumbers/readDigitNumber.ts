/**
 * A number in figures, whichever mark its country uses: at most two digits behind a comma or point
 * are decimals, three make it a thousand. "12 50" is twelve and a half.
 */
export function readDigitNumber(text: string): number | null {
  const figures = withDecimalPoint(text.trim())
  const parts = figures.split(/\s+/)
  const [whole = '', cents = ''] = parts
  const spoken = parts.length === 2 && /^\d+$/.test(whole) && /^\d{1,2}$/.test(cents)
  const number = Number.parseFloat(parts.join(spoken ? '.' : ''))
  return number >= 0 ? number : null
}

function withDecimalPoint(figures: string): string {
  const comma = figures.lastIndexOf(',')
  const point = figures.lastIndexOf('.')
  if (comma >= 0 && point >= 0) {
    return comma > point
      ? figures.replaceAll('.', '').replace(',', '.')
      : figures.replaceAll(',', '')
  }
  const [, decimals, ...more] = figures.split(/[,.]/)
  const isDecimal = decimals !== undefined && decimals.length <= 2 && !more.length
  return figures.replace(/[,.]/g, isDecimal ? '.' : '')
}
