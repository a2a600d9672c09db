/*
 * Decides how each kind of history event looks: its label, icon and colour. The table is typed by
 * the full list of kinds, so one that is added there without a look here doesn't compile. Lookups
 * take any string, and a kind outside the table gets a neutral look without a label. `eventLabel`
 * then shows the type itself.
 */
import {
  mdiAccountArrowRightOutline,
  mdiAccountCheckOutline,
  mdiAccountPlus,
  mdiBellRingOutline,
  mdiBroom,
  mdiCalendarRemove,
  mdiCash,
  mdiCashClock,
  mdiCashRegister,
  mdiCellphoneCheck,
  mdiCheckBold,
  mdiCircleSmall,
  mdiCloseCircleOutline,
  mdiExitRun,
  mdiMessageTextOutline,
  mdiRoomServiceOutline,
  mdiSeat,
  mdiSilverwareForkKnife,
  mdiTableArrowRight,
  mdiTicketPercentOutline,
} from '@mdi/js'
import type { LabelKey } from '@/core/i18n/labels'
import type { HistoryEventType } from './records'

/**
 * `label` is a key that whoever shows it has to translate, `icon` is the path data of an icon, and
 * `color` is either the name of a theme colour or a hex value.
 */
interface HistoryEventLook {
  label: LabelKey
  icon: string
  color: string
}

// The theme has neither; these can be told from both of its grounds.
const purple = '#ab47bc'
const grey = '#8a8a8a'

/**
 * Colours carry meaning across kinds: purple is for bills and payments, "warning" for a move to
 * another place, grey for what needs no attention. The two payments made online or in the app
 * share their icon and differ only by label.
 */
const historyEventKinds: Record<HistoryEventType, HistoryEventLook> = {
  opened: { label: 'HIST_OPENED', icon: mdiAccountPlus, color: 'primary' },
  order_added: { label: 'HIST_ORDERED', icon: mdiSilverwareForkKnife, color: 'info' },
  item_ready: { label: 'HIST_READY', icon: mdiCheckBold, color: 'success' },
  item_served: { label: 'HIST_SERVED', icon: mdiRoomServiceOutline, color: 'success' },
  item_cancelled: { label: 'HIST_CANCELLED', icon: mdiCloseCircleOutline, color: 'error' },
  bill_closed: { label: 'HIST_BILL_PAID', icon: mdiCash, color: purple },
  closed: { label: 'HIST_PAID', icon: mdiCashRegister, color: purple },
  paid_online: { label: 'HIST_PAID_ONLINE', icon: mdiCellphoneCheck, color: purple },
  paid_in_app: { label: 'HIST_PAID_IN_APP', icon: mdiCellphoneCheck, color: purple },
  moved: { label: 'HIST_MOVED', icon: mdiTableArrowRight, color: 'warning' },
  seat_moved: { label: 'HIST_SEAT_MOVED', icon: mdiSeat, color: 'warning' },
  cleaned: { label: 'HIST_CLEANED', icon: mdiBroom, color: grey },
  waiter_called: { label: 'HIST_CALLED', icon: mdiBellRingOutline, color: 'error' },
  bill_requested: { label: 'HIST_BILL_REQ', icon: mdiCashClock, color: purple },
  kitchen_note: { label: 'HIST_KITCHEN_NOTE', icon: mdiMessageTextOutline, color: 'info' },
  attended: { label: 'HIST_ATTENDED', icon: mdiAccountCheckOutline, color: 'success' },
  res_transferred: {
    label: 'HIST_RES_TRANSFERRED',
    icon: mdiAccountArrowRightOutline,
    color: 'info',
  },
  promo_code: { label: 'HIST_PROMO_CODE', icon: mdiTicketPercentOutline, color: 'success' },
  guest_left: { label: 'HIST_GUEST_LEFT', icon: mdiExitRun, color: grey },
  reservation_cancelled: {
    label: 'HIST_RESERVATION_CANCELLED',
    icon: mdiCalendarRemove,
    color: 'error',
  },
}

/**
 * The same table under a looser type: any string may be looked up, and the compiler then insists
 * that a missing entry is dealt with.
 */
const looks: Partial<Record<string, HistoryEventLook>> = historyEventKinds

/** The look of an event; one that this build doesn't know is called by its own name. */
export function historyEventLook(type: string): Omit<HistoryEventLook, 'label'> & {
  label?: LabelKey
} {
  // Each entry of the table has a label, so its absence tells the caller that the kind is unknown.
  return looks[type] ?? { icon: mdiCircleSmall, color: grey }
}
