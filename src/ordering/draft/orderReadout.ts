import type { Labels } from '@/core/i18n/labels'

interface SpokenLine {
  qty: number
  dish: string
  /** Portion, then options. */
  details: string
  note: string
}

/** The order as somebody reads it back to the guests, its total at the end. */
export function orderReadout(
  labels: Labels,
  lines: readonly SpokenLine[],
  { delay, total }: { delay: number; total: string },
): string {
  const spoken = lines
    .filter(({ qty }) => qty > 0)
    .map(({ qty, dish, details, note }) => {
      const wish = note.trim() && `${labels.GUEST_ITEM_NOTE}: ${note.trim()}`
      return [`${qty} × ${dish}`, details, wish].filter(Boolean).join(', ')
    })
  const later = `${labels.KDS_NOT_BEFORE} ${labels.GUEST_ORDER_IN} ${delay} ${labels.KDS_MIN}`
  const sentences = [labels.GUEST_CONFIRM_TITLE, ...spoken, ...(delay > 0 ? [later] : [])]
  return `${sentences.join('. ')}. ${labels.ORDER_TOTAL}: ${total}.`
}
