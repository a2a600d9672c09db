import { labelText, type Labels } from '@/core/i18n/labels'
import type { AggregatorProvider } from '../venue/records'

/** Platforms that send orders, in the order in which lists show them, and whose couriers bring them. */
export const aggregatorCatalogue: readonly AggregatorProvider[] = [
  { key: 'pyszne', courier: 'theirs' },
  { key: 'glovo', courier: 'theirs' },
  { key: 'ubereats', courier: 'theirs' },
  { key: 'wolt', courier: 'theirs' },
  { key: 'bolt', courier: 'theirs' },
  { key: 'restaumatic', courier: 'ours' },
  { key: 'restimo', courier: 'ours' },
]

const courierSides: readonly unknown[] = ['theirs', 'ours', 'mixed']

/** The venue's platforms from a stored list: known ones only, each once, in the catalogue's order. */
export function normalizeAggregators(stored: unknown): AggregatorProvider[] {
  const entries: Partial<AggregatorProvider>[] = Array.isArray(stored) ? stored : []
  return aggregatorCatalogue.flatMap(({ key }) => {
    const entry = entries.find((one) => one?.key === key)
    if (!entry) return []
    const courier = courierSides.includes(entry.courier) ? entry.courier : undefined
    return { key, courier: courier ?? 'theirs' }
  })
}

export function aggregatorLabel(labels: Labels, provider: string | null | undefined): string {
  if (!provider) return ''
  const key = `AGG_PROVIDER_${provider.toUpperCase()}`
  const text = labelText(labels, key)
  return text === key ? provider : text
}
