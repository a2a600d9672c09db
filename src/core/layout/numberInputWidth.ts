/** How wide a short number field must be for its number: "63px" for 12,5. */
export function numberInputWidth(value: number | null | undefined, min = 44, max = 120): string {
  const text = String(value ?? '').replace('.', ',')
  const width = 18 + 9 * Math.max(2, text.length + 1)
  return `${Math.min(max, Math.max(min, width))}px`
}
