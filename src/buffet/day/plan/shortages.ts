import type { Labels } from '@/core/i18n/labels'
import { formatUnitAmount, roundTo2 } from '@/core/i18n/units'
import { kitchenUnits } from '@/station/stationTexts'
import type { BuffetDayPlan, ShortageLine } from '../records'

interface ServiceShortages {
  /** Dishes that lack something. */
  dishes: number
  /** Ingredients that are missing. */
  ingredients: number
  lines: readonly ShortageLine[]
}

/** Servers tell the missing ingredients, or only how many these are; then the dishes know them. */
export function shortagesOf({ shortages, totals, items }: BuffetDayPlan): ServiceShortages {
  const told = shortages ?? totals.shortages
  const lines = Array.isArray(told?.items)
    ? named(told.items)
    : merged(items.flatMap(({ shortage }) => named(shortage)))
  return {
    dishes: told
      ? Number(told.rows) || 0
      : items.filter(({ shortage }) => named(shortage).length).length,
    ingredients: typeof told?.items === 'number' ? told.items : lines.length,
    lines,
  }
}

export const named = (lines: readonly ShortageLine[] | undefined) =>
  (lines ?? []).filter(({ name }) => name)

/** Every ingredient once, with what all dishes together lack of it. */
function merged(lines: readonly ShortageLine[]): ShortageLine[] {
  const sums = new Map<string, ShortageLine>()
  for (const line of lines) {
    const key = line.ingredientId || line.name
    const missing = roundTo2((sums.get(key)?.missing ?? 0) + line.missing)
    sums.set(key, { ...(sums.get(key) ?? line), missing })
  }
  return [...sums.values()]
}

/** "Śmietana 2 l, Masło 400 g +3" */
export function shortageText(labels: Labels, lines: readonly ShortageLine[], most = 2): string {
  const units = kitchenUnits(labels)
  const text = lines
    .slice(0, most)
    .map(({ name, missing, unit }) => `${name} ${formatUnitAmount(missing, unit, units)}`)
    .join(', ')
  return lines.length > most ? `${text} +${lines.length - most}` : text
}
