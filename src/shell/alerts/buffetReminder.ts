import { mdiBellOutline } from '@mdi/js'
import { fillText } from '@/core/i18n/fillText'
import { runsVenue } from '@/core/session/roles'
import { playSignal } from '@/device/signals/player'
import { venueClockText } from '@/station/stationTexts'
import type { AlertOf } from './alert'

interface BuffetReminder {
  serviceId: string
  name: string
  startTime: string
  /** "no_covers": nobody has said how many guests will come. */
  reason: string
}

/** What each service still lacks, the newest last. */
const reminders = new Map<string, string>()

/** One list for all services, so that no reminder hides another. */
export const buffetReminder: AlertOf<BuffetReminder> = (detail, listener) => {
  const { labels, role, isPlatformAdmin, zone, go } = listener
  if (role !== 'kitchen' && !runsVenue(role) && !isPlatformAdmin) return null
  const { serviceId, name = '', startTime = '', reason } = detail
  const label =
    reason === 'no_covers' ? labels.BUFFET_REMIND_NO_COVERS : labels.BUFFET_REMIND_NOT_RELEASED
  const text = fillText(label, { '{name}': name, '{time}': venueClockText(startTime, zone) })
  const key = serviceId || text
  reminders.delete(key)
  reminders.set(key, text)
  playSignal('staff.message')
  return {
    text: [...reminders.values()],
    color: 'warning',
    icon: mdiBellOutline,
    timeout: 0,
    inPlace: true,
    actions: [{ text: labels.BUFFET_REMIND_OPEN, run: () => go('/buffet') }],
    onClose: () => reminders.clear(),
  }
}
