import { showNotice } from '@/components/notices/notices'
import type { Labels } from '@/core/i18n/labels'

/**
 * Says that the venue's settings are stored. They save themselves all the time: at the upper edge the
 * words would lie on the way back, and take the tap that was meant for it.
 */
export function showSaved({ SAVED }: Labels) {
  showNotice({ text: SAVED, color: 'success', timeout: 2500, kind: 'venue-settings', low: true })
}
