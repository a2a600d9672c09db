/*
 * Lists today's servings that still have dishes made but not closed, and can close all of these at
 * once with nothing left over. Both go through planOf, which creates a plan for a serving that has
 * none yet.
 */
import type { Venue } from '../server/world.ts'
import type { RunningService } from '../venue/workingDay.ts'
import { businessDay } from '../venue/clock.ts'
import { planOf, servingId, servingsOn, type PlannedDish } from './plans.ts'

function todaysPlans(venue: Venue) {
  const day = businessDay(venue)
  return servingsOn(venue, day).map((serving) => ({ serving, ...planOf(venue, serving, day) }))
}

/**
 * A dish that was never made has nothing to count, so it does not hold its service open.
 */
function isOpen({ done, closed }: PlannedDish): boolean {
  return done !== undefined && !closed
}

/** Today's meals with dishes of which nobody has written down yet what was left. */
export function openServices(venue: Venue): RunningService[] {
  return todaysPlans(venue)
    .map(({ serving, items }) => ({
      id: servingId(serving),
      name: (serving.service ?? serving.event).name,
      openRows: items.filter(isOpen).length,
    }))
    .filter(({ openRows }) => openRows > 0)
}

/** The guests have eaten everything. */
export function settleServices(venue: Venue) {
  const nothing = { returnedQty: 0, staffQty: 0, wasteQty: 0, byName: 'Marek' }
  for (const item of todaysPlans(venue).flatMap(({ items }) => items.filter(isOpen))) {
    item.closed = nothing
  }
}
