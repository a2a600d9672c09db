/*
 * Turns a session summary into the text and the icon that stand for it, both chosen by object type
 * and channel.
 */
import { mdiBagChecked, mdiGlassCocktail, mdiMoped, mdiNumeric, mdiTableFurniture } from '@mdi/js'
import type { Labels } from '@/core/i18n/labels'
import { stoolLabel } from '@/floor/barStools'
import type { SessionSummary } from './records'

/** Where a party sits, or the number by which its order is called. */
export function sessionPlace(labels: Labels, session: SessionSummary | undefined): string {
  if (!session) return '—'
  const { objectType, channel, label, stoolNo, pickupCode } = session
  if (objectType === 'bar') return stoolLabel(labels, label, stoolNo)
  // `||` lets an empty label end in the dash too, not just a missing one.
  if (!pickupCode) return label || '—'
  return channel === 'counter' ? `${labels.COUNTER_NR_SHORT} ${pickupCode}` : `#${pickupCode}`
}

export function sessionIcon({ objectType, channel }: SessionSummary): string {
  if (objectType === 'bar') return mdiGlassCocktail
  if (objectType === 'table') return mdiTableFurniture
  if (channel === 'counter') return mdiNumeric
  // A missing channel ends up with the bag as well.
  return channel === 'delivery' ? mdiMoped : mdiBagChecked
}
