/** A monthly amount as people write it, such as "1 200,50"; null when it is none. It is kept whole. */
export function readOverheadAmount(text: string): number | null {
  const digits = text.replace(/[^\d.,-]/g, '').replace(',', '.')
  const amount = Number(digits)
  return digits && Number.isFinite(amount) && amount >= 0 ? Math.round(amount) : null
}
