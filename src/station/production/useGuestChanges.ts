/*
 * Keeps, for each service, how its guests or time have changed until the crew confirms it. A live
 * event is checked, merged with what is already remembered, stored on the device and announced by
 * a signal. The text for a card is read from that same reactive memory, so confirming a change
 * removes it from the screen and from storage.
 */
import type { Ref } from 'vue'
import { fillText } from '@/core/i18n/fillText'
import { joined } from '@/core/i18n/joined'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { playSignal } from '@/device/signals/player'
import type { StationKind } from '../records'
import type { ProductionCard } from './productionCard'
import { createStationMemory } from './stationMemory'

/** More or fewer guests, or another time, until somebody at the station has taken notice. */
interface GuestChange {
  from: number | null
  to: number | null
  /** "HH:MM" */
  time: string | null
  name: string
  /**
   * Renewed by every further change, so the age counts from the latest one.
   */
  at: number
}

interface ChangedService {
  serviceId?: unknown
  guestsFrom?: unknown
  guestsTo?: unknown
  timeChanged?: unknown
  time?: unknown
  name?: unknown
}

const oldAfter = 18 * 3_600_000

/** What has changed about the services for which the station makes something. */
export function useGuestChanges(
  kind: StationKind,
  cards: Readonly<Ref<readonly ProductionCard[]>>,
) {
  const labels = useLabels()
  const auth = useAuthStore()
  const { seen, recall, save } = createStationMemory<GuestChange>(
    () => `kdsGuests:${auth.activeVenueId ?? ''}:${kind}`,
  )
  // A stored null yields NaN here, which fails the comparison and is left out.
  recall((change) => Date.now() - change?.at < oldAfter)

  onLive<ChangedService | null>('buffet.plan.changed', (change) => {
    const { serviceId, guestsFrom, guestsTo, timeChanged, time, name } = change ?? {}
    const id = String(serviceId ?? '')
    const guests =
      typeof guestsFrom === 'number' && typeof guestsTo === 'number' && guestsFrom !== guestsTo
        ? { from: guestsFrom, to: guestsTo }
        : null
    const newTime = timeChanged === true && typeof time === 'string' && time ? time : null
    // Events without a real change, or for a service with no card here, neither mark nor sound.
    if (!id || !(guests || newTime) || !cards.value.some((card) => card.serviceId === id)) return
    const before = seen.get(id)
    // After 40 → 50 and 50 → 60 the mark reads 40 → 60; a change of time alone keeps the numbers.
    const next = {
      // The crew still has the first number in mind, however often it changes.
      from: before?.from ?? guests?.from ?? null,
      to: guests?.to ?? before?.to ?? null,
      time: newTime ?? before?.time ?? null,
      name: typeof name === 'string' && name ? name : (before?.name ?? ''),
      at: Date.now(),
    }
    // A new time keeps the entry even when the guests are back at the first number.
    const isBack = next.from !== null && next.from === next.to && !next.time
    if (isBack) seen.delete(id)
    else seen.set(id, next)
    save([id])
    playSignal('buffet.plan')
  })

  /** "goście: 40 → 50 · nowa godzina: 18:30"; empty when nothing is new. */
  function changeText(serviceId: string | null): string {
    const { from = null, to = null, time = null } = seen.get(serviceId ?? '') ?? {}
    const guests =
      from !== null && to !== null && from !== to
        ? fillText(labels.KDS_GUESTS_CHANGED, { '{from}': String(from), '{to}': String(to) })
        : ''
    return joined(guests, time && fillText(labels.EVENT_RETIMED_CHIP, { '%t': time }))
  }

  function confirmChange(serviceId: string) {
    // Deleted first, since saving an id without a value removes it from storage.
    seen.delete(serviceId)
    save([serviceId])
  }

  return { changeText, confirmChange }
}
