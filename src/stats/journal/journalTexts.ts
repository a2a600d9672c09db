import {
  mdiGlassCocktail,
  mdiMoped,
  mdiShoppingOutline,
  mdiStorefrontOutline,
  mdiTableFurniture,
} from '@mdi/js'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import type { JournalVisit } from './records'

export const channelIcons: Record<JournalVisit['channel'], string> = {
  table: mdiTableFurniture,
  bar: mdiGlassCocktail,
  counter: mdiStorefrontOutline,
  pickup: mdiShoppingOutline,
  delivery: mdiMoped,
}

const calledNames = {
  counter: 'LIVE_CH_COUNTER',
  pickup: 'LIVE_CH_PICKUP',
  delivery: 'LIVE_CH_DELIVERY',
} as const

/** "2 h 5 min"; "—" where nobody knows. */
export function durationText(labels: Labels, minutes: number | null): string {
  if (minutes === null) return '—'
  // Rounded first: 119.6 minutes are two hours, and not one hour and sixty minutes.
  const whole = Math.round(minutes)
  const rest = `${whole % 60} ${labels.UNIT_MIN}`
  return whole < 60 ? rest : `${Math.floor(whole / 60)} h ${rest}`
}

/** "7", "Bar · 3", "Odbiór własny #41" */
export function visitLabel(labels: Labels, visit: JournalVisit): string {
  const { channel, tableName, stoolNo, pickupCode } = visit
  if (channel === 'table') return tableName || '—'
  if (channel === 'bar') return joined(labels.STATS_BAR, stoolNo)
  const name = labels[calledNames[channel]]
  return pickupCode ? `${name} #${pickupCode}` : name
}

/** How badly a visit went, as its card shows it at a glance. */
export function visitMark(visit: JournalVisit): 'error' | 'warning' | undefined {
  const { walkout, status, payFailed, slow, callUnanswered } = visit
  const isLost = status === 'noshow' || status === 'cancelled'
  if (walkout || isLost || payFailed > 0) return 'error'
  return slow || callUnanswered ? 'warning' : undefined
}

interface VisitWord {
  text: string
  color?: 'error' | 'warning'
}

/** How the visit ended, or that it goes on. */
function statusWord(labels: Labels, visit: JournalVisit): VisitWord[] {
  if (visit.status === 'cancelled') return [{ text: labels.JOURNAL_ST_CANCELLED, color: 'error' }]
  if (visit.status === 'noshow') return [{ text: labels.JOURNAL_ST_NOSHOW, color: 'error' }]
  if (visit.walkout) return [{ text: labels.JOURNAL_WALKOUT, color: 'error' }]
  return visit.paidAt || visit.stayMin ? [] : [{ text: labels.JOURNAL_OPEN }]
}

/** What there is to say of a visit before anybody opens its card. */
export function visitWords(labels: Labels, visit: JournalVisit): VisitWord[] {
  const { payFailed, slow, callUnanswered } = visit
  const words: (VisitWord | false)[] = [
    ...statusWord(labels, visit),
    payFailed > 0 && { text: labels.LIVE_PAY_FAILED, color: 'error' },
    slow && { text: labels.JOURNAL_SLOW, color: 'warning' },
    callUnanswered && { text: labels.JOURNAL_CALL_UNANSWERED, color: 'warning' },
  ]
  return words.filter((word) => word !== false)
}
