/** A stock level as it was typed, in whole units; an empty field is none. Null can't be read. */
export function readStockLevel(text: string): number | null {
  const level = Math.round(Number(text))
  return Number.isFinite(level) && level >= 0 ? level : null
}
