import { shallowRef, watch, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { onLive } from '@/core/live/onLive'
import { personalChoice } from '@/core/session/personalChoice'
import type { SessionHistory } from '@/history/records'
import type { OrderLine, SessionOrder } from '../records'
import { hasGuests } from './attention'
import type { BoardRoom } from './tables/useBoardRooms'

/** More than are cancelled in one evening. */
const mostRemembered = 200
/** No shift is longer (ms). */
const longestShift = 16 * 3_600_000
/** The device's clock and the server's may differ so much (ms). */
const clocksDiffer = 5 * 60_000

/**
 * Dishes that were taken off an order while nobody here had it open, mostly by their cook: the guests
 * still wait for them. Neither an event nor the table says so, but what the party owes has become
 * another sum, and then its order is read. They are told until somebody opens that order here.
 */
export function useLostDishes(
  rooms: Readonly<Ref<readonly BoardRoom[]>>,
  isOpen: (sessionId: string) => boolean,
) {
  const lost = shallowRef<ReadonlyMap<string, readonly OrderLine[]>>(new Map())
  // A phone may begin the page anew at any time: what was told is told again, what was seen isn't.
  const lacking = personalChoice('lackingParties')
  const remembered = personalChoice('seenCancelled')
  const seen = new Set(remembered.read()?.split(' '))
  const isNews = ({ id, status }: OrderLine) => status === 'cancelled' && !seen.has(id)

  // What was given up before this shift has been told by others.
  const shift = personalChoice('lostDishesSince')
  const begun = Number(shift.read())
  let wasAway = Date.now() - begun < longestShift
  const since = wasAway ? begun : Date.now()
  shift.save(`${since}`)

  let totals = new Map<string, number>()
  const inDoubt = new Set(lacking.read()?.split(' '))
  watch(lost, (now) => {
    const parties = [...now.keys()].filter((party) => now.get(party)?.length)
    lacking.save(parties.join(' '))
  })

  watch(rooms, (now) => {
    const before = totals
    const parties = now.flatMap(({ tables }) => tables.filter(hasGuests))
    totals = new Map(parties.map(({ sessionId = '', orderTotal = 0 }) => [sessionId, orderTotal]))
    totals.delete('')
    for (const [party, total] of totals) {
      // Who had nothing ordered can't lack anything.
      if (before.get(party) && before.get(party) !== total) inDoubt.add(party)
    }
    for (const party of inDoubt) if (!totals.has(party)) inDoubt.delete(party)
    look()
    void lookBack()
  })
  onLive('reconnected', () => {
    wasAway = true
    look()
    void lookBack()
  })

  function look() {
    for (const party of inDoubt) if (totals.has(party)) void readOrder(party)
  }

  /** What the sums can't tell whoever has slept, or was on another page. */
  async function lookBack() {
    if (!wasAway) return
    wasAway = false
    try {
      const options = { recurring: true, silentBackground: true }
      const { events } = await apiCall<SessionHistory>('/sessions/history', options)
      for (const { type, sessionId, time } of events) {
        if (type === 'item_cancelled' && Date.parse(time) > since - clocksDiffer)
          inDoubt.add(sessionId)
      }
      look()
    } catch {
      wasAway = true
    }
  }

  /** By party: two dishes given up within a moment are asked about twice. */
  const askInOrder = new Map<string, ReturnType<typeof dropLateAnswers>>()

  async function readOrder(party: string) {
    inDoubt.delete(party)
    if (isOpen(party)) return
    const ask = askInOrder.get(party) ?? dropLateAnswers()
    askInOrder.set(party, ask)
    const mayShow = ask()
    try {
      const path = `/sessions/${party}/order`
      const { items } = await apiCall<SessionOrder>(path, { silentBackground: true })
      if (!isOpen(party) && mayShow())
        lost.value = new Map(lost.value).set(party, items.filter(isNews))
    } catch {
      // The next change on the board asks again.
      inDoubt.add(party)
    }
  }

  /** Somebody has these lines of an order before their eyes. */
  function noteSeen(lines: readonly OrderLine[]) {
    const news = lines.filter(isNews)
    if (!news.length) return
    for (const { id } of news) seen.add(id)
    remembered.save([...seen].slice(-mostRemembered).join(' '))
    lost.value = new Map([...lost.value].map(([party, items]) => [party, items.filter(isNews)]))
  }

  return { lost, noteSeen }
}
