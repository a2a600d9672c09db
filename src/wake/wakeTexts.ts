/*
 * Turns raw input into a complete `WakeAlert`, and that into the words for the board and the phone
 * shell. The other functions rely on the known kind and the numeric count that
 * `normalizeWakeAlert` ensures. The payload takes its title and body from `wakeAlertText`, so both
 * places say the same.
 */
import { useLabels, type LabelKey, type Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import type { WakePayload } from '@/device/push/wakePlugin'
import { wakeKinds, type WakeAlert, type WakeKind } from './records'

/**
 * `satisfies` makes a kind without a label fail to compile.
 */
const wakeKindLabelKeys = {
  order: 'WAKE_NEW_ORDER',
  ready: 'SIGNAL_FOOD_READY',
  call: 'SIGNAL_GUEST_CALL',
  bill: 'SIGNAL_GUEST_BILL',
  message: 'SIGNAL_STAFF_MESSAGE',
  test: 'WAKE_TEST_TITLE',
} as const satisfies Record<WakeKind, LabelKey>

/** "Nowe zamówienie", "4 · 3 pozycje" */
export function wakeAlertText(alert: WakeAlert, labels: Labels = useLabels()) {
  return { title: labels[wakeKindLabelKeys[alert.kind]], body: bodyOf(alert, labels) }
}

function bodyOf(alert: WakeAlert, labels: Labels): string {
  const { kind, table, number, station, dishes, from, text, count } = alert
  // The first that is there wins: number 12 at the station "Bar" without a table gives "#12".
  const place = table || (number && `#${number}`) || station
  // Empty parts are dropped first, so no separator is left hanging.
  const join = (parts: (string | null)[], between = ' · ') => parts.filter(Boolean).join(between)
  switch (kind) {
    case 'order':
      return join([place, formatPlural(labels.ITEMS_CNT, { n: count })])
    case 'ready':
      return join([place, dishes])
    case 'message':
      return join([from, text], ': ')
    case 'test':
      return labels.WAKE_TEST_BODY
    // Calls and bills name just the place, or nothing if none is known.
    default:
      return place ?? ''
  }
}

/** "Dzwoniło 3 minuty temu" */
export function wakeAgoText({ at }: Pick<WakeAlert, 'at'>, now: number, labels: Labels): string {
  // Rounded down, so 59 seconds give 0. A device clock that runs behind gives a negative number,
  // which also reads as "just now".
  const minutes = Math.floor((now - new Date(at).getTime()) / 60_000)
  return minutes >= 1 ? formatPlural(labels.WAKE_RANG_AGO, { n: minutes }) : labels.WAKE_RANG_NOW
}

/** Makes an alert of what the server or the phone shell hands over, which may lack anything. */
export function normalizeWakeAlert(raw: Record<string, unknown>): WakeAlert {
  // The shell's payload writes a missing value as '', so every falsy value becomes null here.
  const text = (value: unknown) => (value ? String(value) : null)
  // An unknown kind counts as an order, and a count that is no number as 0. A missing key becomes
  // '', which `addWakeAlert` ignores.
  return {
    key: text(raw.key) ?? '',
    kind: wakeKinds.find((kind) => kind === raw.kind) ?? 'order',
    table: text(raw.table),
    number: text(raw.number),
    station: text(raw.station),
    count: Number(raw.count) || 0,
    dishes: text(raw.dishes),
    from: text(raw.from),
    text: text(raw.text),
    at: text(raw.at) ?? new Date().toISOString(),
    route: text(raw.route) ?? '',
  }
}

/** The same for the phone shell, which also shows it while the page sleeps. */
export function wakeAlertPayload(alert: WakeAlert): WakePayload {
  // A count of 3 becomes '3' and null becomes ''; `normalizeWakeAlert` turns both back.
  const fields = Object.entries(alert).map(([name, value]) => [name, String(value ?? '')])
  return { ...Object.fromEntries(fields), ...wakeAlertText(alert) }
}

/** What the phone's own settings call each kind of alert. */
export function wakeChannelNames(labels: Labels): Record<WakeKind | 'notice', string> {
  const names = wakeKinds.map((kind) => [kind, labels[wakeKindLabelKeys[kind]]])
  return { ...Object.fromEntries(names), notice: labels.SCHED_TITLE }
}
