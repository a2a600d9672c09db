/** An ingredient that the stock doesn't cover. */
export interface ShortfallItem {
  name: string
  missing: number
  unit: string | null
}

/** What lies in the fridge and needn't be cooked again. */
export interface FridgeStock {
  qty: number
  /** Begins with the day as YYYY-MM-DD. */
  storedDay: string | null
}

/** A service that still runs after the day was closed. */
export interface CarriedOpenItem {
  id: string
  name: string
  time: string | null
}

/** Where a prepared dish goes. */
export interface BuffetSource {
  kind: 'buffet' | 'event'
  label: string
}

/*
 * Production comes from several planners of the platform, each with fields of its own habit. What
 * can't be read is left out: a cook is better served by a card without its fridge line than by none.
 */

export function normalizeShortfall(value: unknown): ShortfallItem[] | null {
  const items = fieldsOf(value).flatMap(({ name, missing, unit }) => {
    const amount = toNumberOrNull(missing) ?? 0
    return amount > 0 ? { name: textOf(name), missing: amount, unit: textOrNull(unit) } : []
  })
  return items.length ? items : null
}

export function normalizeFromFridge(value: unknown): FridgeStock | null {
  const [stock] = fieldsOf([value])
  const qty = toNumberOrNull(stock?.qty) ?? 0
  return qty > 0 ? { qty, storedDay: textOrNull(stock?.storedDay) } : null
}

export function normalizeCarriedOpen(value: unknown): CarriedOpenItem[] {
  return fieldsOf(value).flatMap(({ id, name, time }) => {
    const shown = textOf(name).trim()
    return shown ? { id: textOf(id) || shown, name: shown, time: textOrNull(time) || null } : []
  })
}

/** Each source once, although several dishes of one service may name it. */
export function normalizeBuffetSources(value: unknown): BuffetSource[] {
  const sources = new Map<string, BuffetSource>()
  for (const { kind: sent, label: text } of fieldsOf(value)) {
    const label = textOrNull(text)?.trim()
    if (!label) continue
    const kind = sent === 'event' ? 'event' : 'buffet'
    const key = `${kind} ${label}`
    if (!sources.has(key)) sources.set(key, { kind, label })
  }
  return [...sources.values()]
}

export function toNumberOrNull(value: unknown): number | null {
  if (value === null || value === undefined || value === '') return null
  const number = Number(value)
  return Number.isFinite(number) ? number : null
}

export function earliestTime(times: readonly (number | null | undefined)[]): number | null {
  const known = times.filter((time) => time !== null && time !== undefined)
  return known.length ? Math.min(...known) : null
}

export function fieldsOf(value: unknown): Record<string, unknown>[] {
  if (!Array.isArray(value)) return []
  return value.filter((entry) => typeof entry === 'object' && entry !== null)
}

export function textOf(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : ''
}

export function textOrNull(value: unknown): string | null {
  return typeof value === 'string' ? value : null
}
