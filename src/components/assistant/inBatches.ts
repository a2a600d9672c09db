import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'

/**
 * Sends many records a few at a time, one request after the other. A failure ends it there: what
 * the requests before it brought stays, and the rest can be sent again.
 */
export async function inBatches<Item>(
  items: readonly Item[],
  size: number,
  send: (batch: Item[], end: number) => Promise<void>,
): Promise<void> {
  for (let start = 0; start < items.length; start += size) {
    const end = Math.min(start + size, items.length)
    await send(items.slice(start, end), end)
  }
}

/** How far the questions to an assistant are. */
export function askingProgress(labels: Labels, end: number, total: number): string {
  return fillText(labels.SBULK_AI_PROGRESS, { '%n': String(end), '%t': String(total) })
}
