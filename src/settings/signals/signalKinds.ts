/*
 * Lists the signals that people may hear, each with its texts, icon, colour and the roles it
 * concerns. Shared role groups are combined for each entry, and the buffet entries gain further
 * roles when the venue has a buffet desk. `hears` then decides for one entry and one role, so a
 * caller builds the list first and asks about its entries after that.
 */
import {
  mdiAccountPlusOutline,
  mdiAlertOutline,
  mdiBellRing,
  mdiCalendarAlert,
  mdiCalendarPlus,
  mdiCalendarRemove,
  mdiCashRegister,
  mdiCheckDecagram,
  mdiClipboardListOutline,
  mdiCloseCircleOutline,
  mdiHandWave,
  mdiHelpCircleOutline,
  mdiMessageText,
  mdiMoped,
  mdiPrinterAlert,
  mdiSilverwareForkKnife,
  mdiTimerAlertOutline,
  mdiTrayPlus,
} from '@mdi/js'
import type { LabelKey } from '@/core/i18n/labels'
import type { VenueRole } from '@/core/session/roles'
import type { SignalKind } from '@/device/signals/tones'

/**
 * One row of the list. The texts are label keys and not words, so the list itself doesn't depend
 * on the language.
 */
export interface SignalInfo {
  /**
   * Ties the row to the tone that is played and to the venue's own recording; each kind occurs
   * once in the list.
   */
  kind: SignalKind
  label: LabelKey
  /** When it sounds. */
  when: LabelKey
  icon: string
  /**
   * A colour by its name, such as `success` or `error`, not a colour value.
   */
  color: string
  /** Who hears it; "me" for what only its addressee hears. */
  roles: readonly VenueRole[] | 'me'
}

/**
 * These arrays are shared by several entries and by every call, so changing one in place would
 * change who hears all of those signals.
 */
const tables: VenueRole[] = ['owner', 'manager', 'waiter']
const stations: VenueRole[] = ['kitchen', 'bar']
/**
 * Comes to owner, manager, waiter and bar. The kitchen is left out, so it doesn't hear of new
 * guests or reservations.
 */
const floor: VenueRole[] = [...tables, 'bar']

/** Every signal that people may hear, with those whom it concerns. */
export function signalKinds(buffetDesk: boolean): SignalInfo[] {
  // Without a buffet desk the list is empty and a refill concerns kitchen and bar alone. With one,
  // it concerns kitchen, bar, waiter, supply, owner and manager.
  const buffetRefill: VenueRole[] = buffetDesk ? ['waiter', 'supply', 'owner', 'manager'] : []
  // Narrower than the refill: owner and manager don't hear of the plan, with or without a desk.
  const buffetPlan: VenueRole[] = buffetDesk ? ['waiter', 'supply'] : []
  // Built anew on each call, as the two buffet entries depend on the argument. A new kind needs
  // its entry here, or `hears` has nothing to be asked about.
  return [
    {
      kind: 'food.ready',
      label: 'SIGNAL_FOOD_READY',
      when: 'SIGNAL_FOOD_READY_WHEN',
      icon: mdiBellRing,
      color: 'success',
      roles: floor,
    },
    {
      kind: 'guest.call',
      label: 'SIGNAL_GUEST_CALL',
      when: 'SIGNAL_GUEST_CALL_WHEN',
      icon: mdiHandWave,
      color: 'primary',
      roles: tables,
    },
    {
      kind: 'guest.bill',
      label: 'SIGNAL_GUEST_BILL',
      when: 'SIGNAL_GUEST_BILL_WHEN',
      icon: mdiCashRegister,
      color: 'primary',
      roles: tables,
    },
    {
      kind: 'order.bulk',
      label: 'SIGNAL_ORDER_BULK',
      when: 'SIGNAL_ORDER_BULK_WHEN',
      icon: mdiAlertOutline,
      color: 'warning',
      roles: tables,
    },
    {
      kind: 'guest.paid',
      label: 'SIGNAL_GUEST_PAID',
      when: 'SIGNAL_GUEST_PAID_WHEN',
      icon: mdiCheckDecagram,
      color: 'success',
      roles: tables,
    },
    {
      kind: 'guest.new',
      label: 'SIGNAL_GUEST_NEW',
      when: 'SIGNAL_GUEST_NEW_WHEN',
      icon: mdiAccountPlusOutline,
      color: 'info',
      roles: floor,
    },
    {
      kind: 'staff.message',
      label: 'SIGNAL_STAFF_MESSAGE',
      when: 'SIGNAL_STAFF_MESSAGE_WHEN',
      icon: mdiMessageText,
      color: 'info',
      roles: 'me',
    },
    {
      kind: 'station.new',
      label: 'SIGNAL_STATION_NEW',
      when: 'SIGNAL_STATION_NEW_WHEN',
      icon: mdiSilverwareForkKnife,
      color: 'info',
      roles: stations,
    },
    {
      kind: 'station.overdue',
      label: 'SIGNAL_STATION_OVERDUE',
      when: 'SIGNAL_STATION_OVERDUE_WHEN',
      icon: mdiTimerAlertOutline,
      color: 'error',
      roles: stations,
    },
    {
      kind: 'buffet.refill',
      label: 'SIGNAL_BUFFET_REFILL',
      when: 'SIGNAL_BUFFET_REFILL_WHEN',
      icon: mdiTrayPlus,
      color: 'warning',
      roles: [...stations, ...buffetRefill],
    },
    {
      kind: 'buffet.plan',
      label: 'SIGNAL_BUFFET_PLAN',
      when: 'SIGNAL_BUFFET_PLAN_WHEN',
      icon: mdiClipboardListOutline,
      color: 'info',
      roles: [...stations, ...buffetPlan],
    },
    {
      kind: 'restock.decide',
      label: 'SIGNAL_RESTOCK_DECIDE',
      when: 'SIGNAL_RESTOCK_DECIDE_WHEN',
      icon: mdiHelpCircleOutline,
      color: 'warning',
      roles: ['owner', 'manager'],
    },
    {
      kind: 'fiscal.failed',
      label: 'SIGNAL_FISCAL_FAILED',
      when: 'SIGNAL_FISCAL_FAILED_WHEN',
      icon: mdiPrinterAlert,
      color: 'error',
      roles: [...tables, ...stations],
    },
    {
      kind: 'reservation.new',
      label: 'SIGNAL_RESERVATION_NEW',
      when: 'SIGNAL_RESERVATION_NEW_WHEN',
      icon: mdiCalendarPlus,
      color: 'primary',
      roles: floor,
    },
    {
      kind: 'reservation.cancelled',
      label: 'SIGNAL_RESERVATION_CANCELLED',
      when: 'SIGNAL_RESERVATION_CANCELLED_WHEN',
      icon: mdiCalendarRemove,
      color: 'info',
      roles: floor,
    },
    {
      kind: 'reservation.alarm',
      label: 'SIGNAL_RESERVATION_ALARM',
      when: 'SIGNAL_RESERVATION_ALARM_WHEN',
      icon: mdiCalendarAlert,
      color: 'error',
      roles: floor,
    },
    {
      kind: 'order.cancelled',
      label: 'ORDER_CANCELLED_TITLE',
      when: 'SIGNAL_ORDER_CANCELLED_WHEN',
      icon: mdiCloseCircleOutline,
      color: 'error',
      roles: [...stations, ...tables, 'courier'],
    },
    {
      kind: 'courier.new',
      label: 'SIGNAL_COURIER_NEW',
      when: 'SIGNAL_COURIER_NEW_WHEN',
      icon: mdiMoped,
      color: 'primary',
      roles: ['courier'],
    },
  ]
}

/**
 * Entries for "me" hold for everybody, even without a role; whether a given message is addressed
 * to this person is not decided here. Other entries need a role from their list, so null hears
 * none of them. For example, `supply` hears `staff.message`, `buffet.refill` and `buffet.plan`
 * with a buffet desk, but `staff.message` alone without one.
 */
export function hears({ roles }: SignalInfo, role: VenueRole | null): boolean {
  return roles === 'me' || (role !== null && roles.includes(role))
}
