/*
 * Connects the live events with the functions that word them, shows the resulting notices and
 * speaks those that have words to be spoken while the staff speaker is on. An event passes through
 * hear, which waits for the texts and an optional filter, and then through tell, which does the
 * showing and speaking. The marks on the room maps take a separate path with no regard to role or
 * day.
 */
import { useRouter } from 'vue-router'
import { showNotice } from '@/components/notices/notices'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { LiveEventType } from '@/core/live/events'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { sameSession } from '@/core/session/sessionReset'
import { canMarkNoShow, isReservationToday } from '@/core/time/businessDay'
import { venueTimeZone } from '@/core/time/venueTime'
import { speechLangTag } from '@/device/voice/speechLangTag'
import { useStaffSpeaker } from '@/device/voice/speaking/useStaffSpeaker'
import { useTextToSpeech } from '@/device/voice/speaking/useTextToSpeech'
import { useReservationMarks } from '@/reservations/reservationMarks'
import type { Alert, AlertOf, Listener } from './alert'
import { bookingAlerts, type BookingEvent } from './bookingAlerts'
import { buffetReminder } from './buffetReminder'
import { escalatedChat } from './chatRelay'
import { bulkOrder, guestArrived, guestJoined, guestPaid, unclaimedDelivery } from './guestAlerts'
import { buffetShortfall, criticalStock, highWriteOff, stocktakeShortage } from './stockAlerts'

/** Tells those who must act what happens in the venue, whatever page they are on. */
export function useLiveAlerts() {
  const labels = useLabels()
  const auth = useAuthStore()
  const router = useRouter()
  const { speakerOn } = useStaffSpeaker()
  const { speak } = useTextToSpeech()

  // Built anew for each alert, so role, rights and time zone are those of the moment and not those
  // from when the composable was set up.
  function listener(): Listener {
    return {
      labels,
      role: auth.venueRole,
      isPlatformAdmin: auth.isPlatformAdmin,
      mayMarkNoShow: canMarkNoShow(auth.venueRole, auth.isTrain),
      zone: venueTimeZone(auth.venueTimezone),
      go: (to) => void router.push(to),
    }
  }

  function tell(type: LiveEventType, { speech, text = '', ...look }: Alert) {
    // Kind and hook are only defaults, which an alert can override, as guestArrived does with
    // 'guest'. An alert without a text arrives here with an empty one.
    showNotice({ kind: type, hook: type, ...look, text })
    if (!speech || !speakerOn.value) return
    // The language of the alert goes first, such as 'pl-PL' for dish names, and otherwise the
    // user's own is spoken.
    void speak(speech.text, speech.lang ?? speechLangTag(auth.language.toLowerCase()))
  }

  function hear<Detail>(
    type: LiveEventType,
    alertOf: AlertOf<Detail>,
    isMeant: (detail: Partial<Detail>) => boolean | Promise<boolean> = () => true,
  ) {
    // Some events come without data; the empty object lets the alert functions take their fields
    // apart all the same.
    onLive<Partial<Detail> | undefined>(type, async (detail = {}) => {
      // Taken before the first await, to remember whose session the event arrived in. A failure to
      // load the texts is swallowed below, so the alert still goes on.
      const isSameSession = sameSession()
      // Right after the start the texts are still on their way.
      await loadPolishLabels().catch(() => undefined)
      // The session is compared after both waits, since somebody else may have signed in meanwhile
      // and must not get this alert. The listener is read last, for the same moment.
      const alert = (await isMeant(detail)) && isSameSession() && alertOf(detail, listener())
      if (alert) tell(type, alert)
    })
  }

  // All events are subscribed to whatever the role, because the alert functions decide who is
  // concerned, and the role can change while this runs.
  hear('guest.paid', guestPaid)
  hear('guest.arrived', guestArrived)
  hear('guest.joined', guestJoined)
  hear('order.bulk', bulkOrder)
  hear('chat.escalated', escalatedChat)
  hear('delivery.unclaimed', unclaimedDelivery)

  hear('writeoff.created', highWriteOff)
  hear('stocktake.variance.alert', stocktakeShortage)
  hear('restock.critical', criticalStock)
  hear('buffet.shortfall', buffetShortfall)
  hear('buffet.plan.reminder', buffetReminder)

  const isMoved = ({ kind }: BookingEvent) => kind === 'moved'
  // A booking for another day raises no alert when it is made, moved or cancelled.
  hear('reservation.created', bookingAlerts['reservation.created'], isReservationToday)
  hear('reservation.cancelled', bookingAlerts['reservation.cancelled'], isReservationToday)
  // Changes of any other kind than a move are passed over in silence.
  hear(
    'reservation.changed',
    bookingAlerts['reservation.changed'],
    (booking) => isMoved(booking) && isReservationToday(booking),
  )
  // These have no filter for the day, so they are told whenever the event comes.
  hear('reservation.held', bookingAlerts['reservation.held'])
  hear('reservation.sign', bookingAlerts['reservation.sign'])
  hear('reservation.conflict', bookingAlerts['reservation.conflict'])
  hear('reservation.noshow', bookingAlerts['reservation.noshow'])
  hear('reservation.unverified', bookingAlerts['reservation.unverified'])

  // The marks on the room maps are for everybody, and for every day.
  const { note } = useReservationMarks()
  // Calls onLive directly, because hear would drop the events that mean nothing to this person's
  // role.
  onLive<BookingEvent>(['reservation.created', 'reservation.held'], (booking) =>
    note('new', booking),
  )
  onLive<BookingEvent>('reservation.cancelled', (booking) => note('cancelled', booking))
  // The same condition as for the alert, but without the one for today.
  onLive<BookingEvent>('reservation.changed', (booking) => {
    if (isMoved(booking)) note('moved', booking)
  })
}
