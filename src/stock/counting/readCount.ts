import { readQuantity } from '@/components/fields/readQuantity'

/** What somebody counted, from what they wrote down; null for an empty field and for what is no count. */
export function readCount(text: string): number | null {
  const quantity = readQuantity(text)
  return quantity !== null && quantity >= 0 ? quantity : null
}
