import type { Labels } from '@/core/i18n/labels'

/**
 * Whether two values mean the same to whoever typed them: "7", " 7,0" and the number 7 do, and so do
 * an empty text, an empty list and nothing at all. The order of a list doesn't count.
 */
export function sameEditValue(one: unknown, other: unknown): boolean {
  return editValueMark(one) === editValueMark(other)
}

/** The same text for values that mean the same. */
export function editValueMark(value: unknown): string {
  return JSON.stringify(normalizeEditValue(value))
}

function normalizeEditValue(value: unknown): unknown {
  if (value === undefined || value === null) return null
  if (typeof value === 'string') return normalizeText(value.trim())
  if (typeof value !== 'object') return value
  if (Array.isArray(value)) {
    return value.length ? value.map((one) => JSON.stringify(normalizeEditValue(one))).sort() : null
  }
  const fields = Object.entries(value).sort(([one], [other]) => (one < other ? -1 : 1))
  if (!fields.length) return null
  return Object.fromEntries(fields.map(([key, field]) => [key, normalizeEditValue(field)]))
}

function normalizeText(text: string): string | number | null {
  const [, sign, whole, fraction] = /^(-?)0*(\d+)(?:[.,](?=\d)(\d*?)0*)?$/.exec(text) ?? []
  if (whole === undefined) return text || null
  const digits = `${sign}${whole}${fraction ? `.${fraction}` : ''}`
  const number = Number(digits) + 0
  // A barcode may have more digits than a number can tell apart: then they count themselves.
  return number === 0 || String(number) === digits ? number : digits
}

/** A value as people read it beside another person's. */
export function editValueText(labels: Labels, value: unknown): string {
  if (value === undefined || value === null || value === '') return '—'
  if (typeof value === 'boolean') return value ? labels.YES : labels.NO
  if (Array.isArray(value)) return value.join(', ') || '—'
  return typeof value === 'object' ? '…' : String(value)
}
