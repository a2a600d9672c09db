import { serviceDisplayNames } from '@/buffet/serviceNames'
import { groupBy } from '@/core/groupBy'
import type { Labels } from '@/core/i18n/labels'
import { parseVenueTime, workingDay } from '@/core/time/parseVenueTime'
import { dueAtText, startByText } from '@/prep/productionTexts'
import { earliestTime } from '@/prep/productionFields'
import type { ProductionCard } from './productionCard'

/** The screen's clock (ms) on the venue's wall. */
export interface VenueNow {
  now: number
  zone: string
  /** The working day, which outlasts midnight. */
  day?: string
}

export interface ProductionGroup extends GroupTimes {
  /** The service's id, or "prep" for what the kitchen makes for itself. */
  key: string
  kind: 'event' | 'prep' | 'buffet'
  title: string
  cards: readonly ProductionCard[]
}

interface GroupTimes {
  dueText: string
  startText: string
  startNow: boolean
}

const prepKey = 'prep'

function groupKey({ serviceId }: ProductionCard): string {
  return serviceId ?? prepKey
}

function inGroups(cards: readonly ProductionCard[]): Map<string, ProductionCard[]> {
  return groupBy(cards, groupKey)
}

interface Times {
  start: number | null
  due: number | null
}

/** The same few times stand on hundreds of cards, and to read one takes longer than to draw it. */
const read = new WeakMap<VenueNow, Map<string, number | null>>()

function momentOf(time: string | null, clock: VenueNow): number | null {
  if (!time) return null
  const known = read.get(clock) ?? new Map<string, number | null>()
  read.set(clock, known)
  let moment = known.get(time)
  if (moment === undefined) {
    moment = parseVenueTime(time, clock.zone, clock.day || workingDay(clock.now, clock.zone))
    known.set(time, moment)
  }
  return moment
}

function timesOf({ startBy, dueAt }: ProductionCard, clock: VenueNow): Times {
  return { start: momentOf(startBy, clock), due: momentOf(dueAt, clock) }
}

/** When something is wanted and when to begin, as far as that lies ahead. */
function timeTexts(labels: Labels, { start, due }: Times, { now, zone }: VenueNow): GroupTimes {
  return {
    dueText: due !== null && due > now ? dueAtText(labels, due, now, zone) : '',
    startText: start !== null && start > now ? startByText(labels, start, zone) : '',
    startNow: start !== null && start <= now && (due === null || due > now),
  }
}

/** The same for one card, of which a late one only says so. */
export function cardTimes(
  labels: Labels,
  card: ProductionCard,
  clock: VenueNow,
): GroupTimes & { asap: boolean } {
  const times = timesOf(card, clock)
  if (card.asap || (times.due !== null && times.due <= clock.now)) {
    return { asap: true, dueText: '', startText: '', startNow: false }
  }
  return { asap: false, ...timeTexts(labels, times, clock) }
}

/** What the station makes ahead, by the service it is for, the most urgent first. */
export function productionGroups(
  labels: Labels,
  cards: readonly ProductionCard[],
  clock: VenueNow,
  language: string,
): ProductionGroup[] {
  const { compare } = new Intl.Collator(language, { numeric: true })
  const byKey = inGroups(cards)
  const names = serviceDisplayNames(
    [...byKey].flatMap(([id, [first]]) =>
      id !== prepKey && first?.serviceName ? { id, name: first.serviceName } : [],
    ),
  )
  const groups = [...byKey].map(([key, members]) => {
    const timed = members.map((card) => {
      const times = timesOf(card, clock)
      return { card, times, at: urgency(times) }
    })
    const times = {
      start: earliestTime(timed.map((one) => one.times.start)),
      due: earliestTime(timed.map((one) => one.times.due)),
    }
    const kind = kindOf(key, members)
    return {
      at: urgency(times),
      group: {
        key,
        kind,
        title: titleOf(labels, kind, names.get(key)),
        cards: timed
          .sort((a, b) => a.at - b.at || compare(a.card.name, b.card.name))
          .map(({ card }) => card),
        ...timeTexts(labels, times, clock),
      },
    }
  })
  return groups
    .sort((a, b) => a.at - b.at || compare(a.group.title, b.group.title))
    .map(({ group }) => group)
}

/** What has no time at all comes last. */
function urgency({ start, due }: Times): number {
  return earliestTime([start, due]) ?? Number.MAX_SAFE_INTEGER
}

function kindOf(key: string, cards: readonly ProductionCard[]): ProductionGroup['kind'] {
  if (cards.some(({ kind }) => kind === 'event')) return 'event'
  return key === prepKey || cards.every(({ kind }) => kind === 'semi') ? 'prep' : 'buffet'
}

function titleOf(labels: Labels, kind: ProductionGroup['kind'], name = ''): string {
  if (kind === 'buffet') return `${name || labels.NAV_BUFFET} · ${labels.KDS_KIND_BUFFET}`
  return name || labels.NAV_PREP
}

const horizon = 90 * 60_000

/**
 * Whether each new group lies open: whatever has to be begun soon, and the next one in any case
 * while nothing else does.
 */
export function openGroups(
  open: Map<string, boolean>,
  cards: readonly ProductionCard[],
  clock: VenueNow,
) {
  const starts = [...inGroups(cards)].map(([key, members]) => {
    // What is wanted at once must not hide behind what can wait.
    const start = earliestTime(
      members.map((card) => (card.asap ? clock.now : timesOf(card, clock).start)),
    )
    return {
      key,
      start: start ?? Number.MAX_SAFE_INTEGER,
      isSoon: (start ?? 0) <= clock.now + horizon,
    }
  })
  for (const { key, isSoon } of starts) if (!open.has(key)) open.set(key, isSoon)
  const [next] = starts.sort((a, b) => a.start - b.start)
  if (next && !starts.some(({ key }) => open.get(key))) open.set(next.key, true)
}
