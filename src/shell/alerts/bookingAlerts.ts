/*
 * Turns booking events into alerts for the staff who work at the tables. A shared wrapper sorts
 * out the roles, formats place, time and party size, and hands them to the wording of the event,
 * which returns the text and whatever should differ from the usual look. The wrapper then adds a
 * button that opens the reservation list. Buttons here navigate, except the one that confirms a
 * guest's presence, which writes to the server from the notice itself.
 */
import { mdiBookmarkOutline, mdiBookmarkRemoveOutline, mdiCalendarAlert } from '@mdi/js'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { fillText } from '@/core/i18n/fillText'
import { formatPlural } from '@/core/i18n/plural'
import type { Labels } from '@/core/i18n/labels'
import { formatVenueClock } from '@/core/time/venueTime'
import type { ReservationEvent } from '@/reservations/reservationMarks'
import { alertLine, atTables, guestCalled, type Alert, type AlertOf, type Listener } from './alert'

/** Guests who have sat down without an answer would be turned away the second time. */
const { write } = createRepeatableWrite()

/**
 * Table, room, start and id come from ReservationEvent. Fields may be missing, so the wordings
 * below have to cope with gaps.
 */
export interface BookingEvent extends ReservationEvent {
  partySize?: number
  guestName?: string
  minutesLate?: number
  /** Until when a last-minute table is kept. */
  holdUntil?: string
  /** What becomes of the "reserved" sign on the table. */
  sign?: 'bring' | 'remove' | 'move'
  /** Who cancelled. */
  by?: 'guest' | 'staff' | 'expired'
  /**
   * The value 'lastminute' changes what a cancellation says about the sign.
   */
  origin?: string
  /**
   * useLiveAlerts looks for 'moved' here before it announces or marks a change.
   */
  kind?: string
}

/**
 * A field that a wording leaves out keeps the default set in alertOf. The parts may be empty
 * strings, which alertLine drops together with their separators.
 */
type Wording = (
  booking: BookingEvent,
  listener: Listener,
  parts: { place: string; time: string; people: string },
) => Pick<Alert, 'text' | 'color' | 'icon' | 'actions'> & { timeout?: number }

/**
 * Without a sign the advice is empty, and alertLine then leaves out the dash too.
 */
function signAdvice(labels: Labels, sign: BookingEvent['sign']): string {
  if (sign === 'bring') return labels.RES_NEW_SIGN
  if (sign === 'remove') return labels.RES_CANCELLED_SIGN
  return sign === 'move' ? labels.RES_MOVED_SIGN : ''
}

/**
 * An unknown or missing value gives an empty part, so the line simply does not say who cancelled.
 */
function cancelledBy(labels: Labels, by: BookingEvent['by']): string {
  if (by === 'guest') return labels.RES_CANCELLED_BY_GUEST
  if (by === 'staff') return labels.RES_CANCELLED_BY_STAFF
  return by === 'expired' ? labels.RES_CANCELLED_EXPIRED : ''
}

/**
 * Wraps a wording into a function that useLiveAlerts can call with any booking event and the
 * current listener.
 */
function alertOf(word: Wording): AlertOf<BookingEvent> {
  return (booking, listener) => {
    const { labels, role, zone, go } = listener
    // A null role is not in the list, so a platform admin without a role at the venue hears
    // nothing of bookings, unlike the losses in stockAlerts.
    if (!atTables.includes(role)) return null
    const { tableLabel, roomName, startAt, partySize } = booking
    // Table 4 in the room Taras gives "4 · Taras", and either of them alone stands without a dot.
    // A party size of 0 is treated like a missing one.
    const alert = word(booking, listener, {
      place: [tableLabel, roomName].filter(Boolean).join(' · '),
      time: formatVenueClock(startAt, zone),
      people: partySize ? formatPlural(labels.PEOPLE_CNT, { n: partySize }) : '',
    })
    const view = {
      text: labels.RES_NEW_VIEW,
      run: () => go({ path: '/admin/reservations', query: { view: 'list' } }),
    }
    // The order matters: the wording's fields override the defaults, and actions comes after the
    // spread so that view is added to the wording's own buttons instead of being replaced by them.
    return {
      color: 'primary',
      icon: mdiBookmarkOutline,
      timeout: 30_000,
      ...alert,
      actions: [...(alert.actions ?? []), view],
    }
  }
}

/** What happens to a booking, as those hear it who bring the guests to their table. */
export const bookingAlerts = {
  'reservation.created': alertOf(({ guestName, sign = 'bring' }, { labels }, parts) => {
    const { place, time, people } = parts
    // An event that says nothing of the sign counts as 'bring', which ends the line with the
    // advice to carry the sign to the table.
    const advice = signAdvice(labels, sign)
    return {
      text: alertLine(labels.RES_NEW_TITLE, [place, time, people, guestCalled(guestName)], advice),
    }
  }),

  'reservation.changed': alertOf(({ guestName, sign = 'move' }, { labels }, parts) => {
    const { place, time, people } = parts
    // Here the default is 'move', since the sign has to follow the booking.
    const advice = signAdvice(labels, sign)
    return {
      text: alertLine(
        labels.RES_MOVED_TITLE,
        [place, time, people, guestCalled(guestName)],
        advice,
      ),
    }
  }),

  'reservation.cancelled': alertOf((booking, { labels }, { place, time }) => {
    const { by, origin } = booking
    // Nobody has put a sign on a table that was given away at the last minute.
    const sign = booking.sign ?? (origin === 'lastminute' ? undefined : 'remove')
    // Party size and guest name are left out; a last-minute table that ran out reads "4 · Taras ·
    // 19:30 · wygasła" after the title.
    const parts = [place, time, cancelledBy(labels, by)]
    return {
      text: alertLine(labels.BOOK_CANCELLED, parts, signAdvice(labels, sign)),
      color: 'info',
      icon: mdiBookmarkRemoveOutline,
    }
  }),

  'reservation.held': alertOf(({ holdUntil, guestName }, { labels, zone }, { place }) => {
    const until = formatVenueClock(holdUntil, zone)
    // The label is joined on only when there is a time to show, so it never stands alone.
    const held = until && `${labels.RES_LM_HOLD_UNTIL} ${until}`
    return { text: alertLine(labels.RES_LM_BADGE, [place, held, guestCalled(guestName)]) }
  }),

  'reservation.sign': alertOf(({ minutesUntil, guestName }, { labels }, parts) => {
    const { place, time, people } = parts
    // A missing number of minutes becomes an empty string, as the template would otherwise print
    // the word undefined.
    const soon = fillText(labels.RES_SIGN_SOON, { '{n}': `${minutesUntil ?? ''}` })
    return {
      text: alertLine(soon, [place, time, people, guestCalled(guestName)], labels.RES_NEW_SIGN),
    }
  }),

  'reservation.conflict': alertOf((_booking, { labels }, { place, time }) => ({
    text: alertLine(labels.RES_CONFLICT_TITLE, [place, time], labels.RES_CONFLICT_HINT),
    color: 'error',
    icon: mdiCalendarAlert,
    timeout: 60_000,
  })),

  'reservation.noshow': alertOf((booking, { labels, mayMarkNoShow, go }, { place }) => {
    const { reservationId, guestName, minutesLate } = booking
    // The test is for a number and not for truth, so 0 minutes are still shown. Otherwise late is
    // false and becomes an empty part below.
    const late = typeof minutesLate === 'number' && `${minutesLate} ${labels.BOOK_MIN}`
    const advice = mayMarkNoShow ? labels.NOSHOW_ALERT_HINT : labels.NOSHOW_ALERT_HINT_INFO
    const query = { view: 'list', mark: reservationId }
    // This button marks nothing by itself: it opens the list with the booking's id in the query.
    // It is offered only with both the permission and an id.
    const mark = { text: labels.NOSHOW_MARK, run: () => go({ path: '/admin/reservations', query }) }
    return {
      text: alertLine(
        labels.NOSHOW_ALERT_TITLE,
        [guestCalled(guestName), place, late || ''],
        advice,
      ),
      color: 'warning',
      icon: mdiCalendarAlert,
      timeout: 60_000,
      actions: mayMarkNoShow && reservationId ? [mark] : [],
    }
  }),

  'reservation.unverified': alertOf((booking, { labels }, { place, time }) => {
    const { reservationId, guestName } = booking
    const confirm = {
      text: labels.UNVERIF_CONFIRM,
      // The id is part of the path, so the button is left out below when the event has none.
      run: () => write(`/reservations/${reservationId}/confirm-presence`),
    }
    return {
      text: alertLine(
        labels.UNVERIF_TITLE,
        [place, guestCalled(guestName), time],
        labels.UNVERIF_HINT,
      ),
      color: 'error',
      icon: mdiCalendarAlert,
      timeout: 60_000,
      actions: reservationId ? [confirm] : [],
    }
  }),
} satisfies Record<string, AlertOf<BookingEvent>>
