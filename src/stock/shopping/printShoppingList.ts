/*
 * Turns the entries still to be bought into a printed checklist and into plain text for sharing.
 * Both are built from the same items, so names and amounts agree, while notes, events and the
 * critical mark are handed over for the checklist alone.
 */
import { dateLocale, localizeDates } from '@/core/i18n/dates'
import { dateFormat } from '@/core/i18n/formatters'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { printChecklist } from '@/device/print/papers/printChecklist'
import type { ShoppingEntry } from './records'
import { amountText, noteText } from './shoppingTexts'

/** The list for whoever goes to the shops: on paper, or sent to their phone. */
export function printShoppingList(labels: Labels, entries: readonly ShoppingEntry[]) {
  const date = dateFormat(dateLocale(), {}).format(new Date())
  const open = entries.filter(({ status }) => status === 'todo')
  const items = open.map((entry) => ({
    name: entry.name,
    qty: amountText(labels, entry),
    sub: joined(localizeDates(entry.eventName), noteText(entry)),
    critical: entry.worst === 'critical',
  }))
  // An entry without a known amount gets no dash: "• Masło — 2,5 kg", but "• Masło".
  const lines = items.map(({ name, qty }) => (qty ? `• ${name} — ${qty}` : `• ${name}`))
  printChecklist(
    labels.NAV_SHOPPING,
    date,
    [{ heading: labels.SHOPPING_TAB_BUY, count: items.length, items }],
    undefined,
    {
      label: labels.SHOPPING_SHARE,
      text: [`${labels.NAV_SHOPPING} (${date})`, ...lines].join('\n'),
    },
  )
}
