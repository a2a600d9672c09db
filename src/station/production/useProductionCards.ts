/*
 * Turns the queue's production rows into cards and remembers, by venue, station kind and day,
 * which planned quantity the crew knew. A new queue reply replaces the whole list, while a live
 * plan message patches the cards in between. Both paths note the quantity of a card not seen
 * before, so a later change can be told from it until somebody confirms the plan. Cards in the
 * queue's finished set stay in the list but are filtered out of what the screen gets.
 */
import { computed, ref, shallowReactive, shallowRef, watch } from 'vue'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { workingDay } from '@/core/time/parseVenueTime'
import { venueTimeZone } from '@/core/time/venueTime'
import type { StationKind, StationTab } from '../records'
import type { useStationQueue } from '../useStationQueue'
import { differs } from './madeQuantity'
import { normalizeProductionCard, type ProductionCard } from './productionCard'
import { openGroups } from './productionGroups'
import { createStationMemory } from './stationMemory'

type Queue = Pick<
  ReturnType<typeof useStationQueue>,
  'production' | 'finished' | 'now' | 'announceNew'
>

interface ReleasedPlan {
  kind?: string
  kitchen?: number
  bar?: number
  rows?: { productionId?: unknown; plannedQty?: unknown; dueAt?: unknown }[]
}

/** While the plan's own signal sounds, its cards make no sound of their own (ms). */
const planSounds = 6000

/** What the station makes in batches, and which planned quantities its crew has seen. */
export function useProductionCards(
  kind: StationKind,
  { production, finished, now, announceNew }: Queue,
) {
  const auth = useAuthStore()
  const zone = computed(() => venueTimeZone(auth.venueTimezone))
  const day = ref('')
  const clock = computed(() => ({ now: now.value, zone: zone.value, day: day.value }))

  const listed = shallowRef<readonly ProductionCard[]>([])
  const cards = computed(() =>
    listed.value.filter(({ productionId }) => !finished.has(productionId)),
  )
  const open = shallowReactive(new Map<string, boolean>())
  // Ids on screen after the last list. Undefined before the first list and after the queue was
  // emptied, so the list that follows is taken in without an announcement.
  let known: Set<string> | undefined

  const { seen, recall, save } = createStationMemory<number>(
    () => `kdsSeenQty:${auth.activeVenueId ?? ''}:${kind}:${day.value}`,
  )

  /** A row that came back unchanged is the same record, and so is its card. */
  const read = new WeakMap<object, ProductionCard | null>()
  function cardOf(row: unknown): ProductionCard | null {
    if (typeof row !== 'object' || !row) return null
    const card = read.get(row) ?? normalizeProductionCard(row)
    read.set(row, card)
    return card
  }

  function ingestProduction(rows: readonly unknown[], businessDay = '') {
    // The reply's own day wins, then the day already held; the device's time in the venue's zone
    // decides only when neither is there.
    const today = businessDay || day.value || workingDay(Date.now(), zone.value)
    if (day.value !== today) {
      // The memory's key is built from the day, so this has to change before the recall.
      day.value = today
      recall(Number.isFinite)
    }
    const sent = rows.map(cardOf).filter((card) => card !== null)
    // Cards are compared by identity and order. One patched by a live plan is a new object, so the
    // next list replaces the patch even where its row stayed the same.
    const isSame = known && sent.length === listed.value.length
    // Orders come every moment, plans now and then.
    if (isSame && sent.every((card, at) => card === listed.value[at])) return
    const before = listed.value.map(({ productionId }) => productionId)
    listed.value = sent
    // Needs the new list in place and the old ids still in `known`; one line later nothing would
    // count as arrived.
    announceSince(known)
    known = new Set(cards.value.map(({ productionId }) => productionId))
    cards.value.forEach(noteFirstSight)
    // Finished cards count as gone too, since `known` is taken from the filtered cards.
    const gone = before.filter((id) => !known?.has(id))
    for (const id of gone) seen.delete(id)
    save([...known, ...gone])
    openGroups(
      open,
      cards.value.filter(({ refill }) => !refill),
      clock.value,
    )
  }

  function announceSince(before: Set<string> | undefined) {
    // The immediate watcher below relies on the empty case: its first run comes before
    // `mutedUntil` is initialised, and reading that in the loop would throw.
    const arrived = before
      ? cards.value.filter(({ productionId }) => !before.has(productionId))
      : []
    const tabs = new Set(
      arrived.map(({ refill }): StationTab => (refill ? 'orders' : 'production')),
    )
    // Five new batches and two refills make two calls, one for each tab.
    for (const tab of tabs) announceNew(tab, tab === 'production' && Date.now() >= mutedUntil)
  }

  /** What somebody sees for the first time has not changed for them. */
  function noteFirstSight({ productionId, plannedQty }: ProductionCard) {
    if (plannedQty !== null && !seen.has(productionId)) seen.set(productionId, plannedQty)
  }

  watch(
    production,
    (sent) => {
      if (sent) return ingestProduction(sent.rows, sent.businessDay)
      listed.value = []
      known = undefined
    },
    { immediate: true },
  )

  let mutedUntil = 0
  onLive<ReleasedPlan | null>('buffet.plan', (plan) => {
    const { kind: what, rows } = plan ?? {}
    const role = auth.venueRole
    // With the kitchen role, a released plan with 3 for the kitchen mutes the cards, and one with
    // only bar items doesn't. Other roles get 0 and are not muted.
    const own = role === 'kitchen' || role === 'bar' ? (plan?.[role] ?? 0) : 0
    if (what === 'released' && own > 0) mutedUntil = Date.now() + planSounds
    if (Array.isArray(rows)) patchPlan(rows)
  })

  /** Shows the new plan at once; the list that has it follows. */
  function patchPlan(rows: NonNullable<ReleasedPlan['rows']>) {
    // Ids are matched as strings, and the last of several rows for one card wins.
    const planned = new Map(rows.map((row) => [String(row.productionId), row]))
    listed.value = listed.value.map((card) => {
      const row = planned.get(card.productionId)
      if (!row) return card
      // Has to come before the overwrite: when an unseen card goes from 10 to 15, 10 stays in
      // `seen` for `plannedBefore` to compare.
      noteFirstSight(card)
      const { plannedQty, dueAt } = row
      return {
        ...card,
        plannedQty: typeof plannedQty === 'number' ? plannedQty : card.plannedQty,
        dueAt: typeof dueAt === 'string' && dueAt ? dueAt : card.dueAt,
      }
    })
    save(cards.value.map(({ productionId }) => productionId))
  }

  /** The quantity that the crew knew before the plan changed; none while nothing is new. */
  function plannedBefore({ productionId, plannedQty }: ProductionCard): number | null {
    const known = seen.get(productionId)
    return known !== undefined && plannedQty !== null && differs(known, plannedQty) ? known : null
  }

  function confirmPlan({ productionId, plannedQty }: ProductionCard) {
    if (plannedQty === null) return
    seen.set(productionId, plannedQty)
    save([productionId])
  }

  function forget(productionId: string) {
    // If a later list brings this id again, it counts as an arrival and its quantity is noted
    // afresh.
    known?.delete(productionId)
    seen.delete(productionId)
    save([productionId])
  }

  return { cards, clock, open, plannedBefore, confirmPlan, forget }
}
