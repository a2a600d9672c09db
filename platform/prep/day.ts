/*
 * Puts together the kitchen's day: GET /prep/day answers with the open tasks, the buffet sections
 * and the raw ingredients needed, and prepCards turns released tasks into cards for stations. Both
 * start from openTasks and size a task through openQuantity, so they agree on what is left to
 * make. Nothing is stored here; each call works its result out again from the plan and the stock.
 */
import { round3 } from '../../src/core/money.ts'
import type { PrepDay } from '../../src/prep/records.ts'
import type { RecipeLineInput } from '../../src/recipes/records.ts'
import { buffetSections, mealsToCook } from '../buffet/stationCards.ts'
import { ingredientsOf } from '../recipes/ingredients.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { potsOf } from '../stock/goods.ts'
import { rawFor, shortfallFor } from './producing.ts'
import { isLate, planOf, targetOf, type StoredTask } from './tasks.ts'

/** A pot takes about an hour, whatever is in it. */
function startBy({ targetTime }: StoredTask): string | undefined {
  // A target of 14:30 gives 13:30. Without a target time there is nothing to count back from, and
  // one before 01:00 would land on the day before, so both give undefined.
  const [hours = 0, minutes = 0] = targetTime.split(':').map(Number)
  if (!targetTime || hours < 1) return undefined
  return `${String(hours - 1).padStart(2, '0')}:${String(minutes).padStart(2, '0')}`
}

/** What is still to be made of it. */
function openQuantity(venue: Venue, task: StoredTask): number {
  // A quantity set on the task counts in full, whatever is in stock. Only without one is it the
  // target less what is already made, never below 0: a target of 5000 with 3200 made leaves 1800.
  if (task.quantity !== null) return task.quantity
  const { made = 0 } = ingredientsOf(venue).get(task.ingredientId ?? '') ?? {}
  return Math.max(0, (targetOf(venue, task) ?? 0) - made)
}

function openTasks(venue: Venue): StoredTask[] {
  return planOf(venue).tasks.filter(({ done }) => !done)
}

/** What somebody still has to make today, with what it takes out of the store. */
interface OpenWork {
  kind: 'prep' | 'buffet' | 'event'
  label: string
  task?: string
  raw: RecipeLineInput[]
}

function openWork(venue: Venue): OpenWork[] {
  const tasks = openTasks(venue).map((task): OpenWork => {
    const raw = rawFor(venue, task, openQuantity(venue, task))
    return { kind: 'prep', label: 'Przygotowania', task: task.name, raw }
  })
  return [...tasks, ...mealsToCook(venue)]
}

/** What all of the day's work takes, each ingredient with those that want it. */
function rawTotals(venue: Venue) {
  const totals = new Map<string, { total: number; parts: object[] }>()
  // What remains in work after raw is taken out becomes the part that tells who wants the
  // ingredient.
  for (const { raw, ...work } of openWork(venue)) {
    for (const { ingredientId, quantity } of raw) {
      const { total = 0, parts = [] } = totals.get(ingredientId) ?? {}
      const part = { ...work, qty: quantity }
      // Rounding after each addition keeps the residue of floating-point sums out of the total, as
      // in 0.1 + 0.2.
      totals.set(ingredientId, { total: round3(total + quantity), parts: [...parts, part] })
    }
  }
  return [...totals].flatMap(([ingredientId, { total, parts }]) => {
    const ingredient = ingredientsOf(venue).get(ingredientId)
    // An id that isn't among the venue's ingredients has no name or unit to show, so it drops out
    // of the totals.
    if (!ingredient) return []
    const { name, unit } = ingredient
    return { ingredientId, name, unit, total, parts }
  })
}

/** What the stations have been given to make ahead, as cards among their orders. */
export function prepCards(venue: Venue, stations: readonly { id: string }[]) {
  // An open quantity of 0 and an empty target time both go out as null. A task without a target
  // time can't be late, so it is marked asap instead.
  return openTasks(venue)
    .filter(({ released, stationId }) => released && stations.some(({ id }) => id === stationId))
    .map((task) => ({
      productionId: task.id,
      itemId: task.id,
      kind: 'semi',
      name: task.name,
      plannedQty: openQuantity(venue, task) || null,
      unit: task.unit,
      dueAt: task.targetTime || null,
      startBy: startBy(task),
      asap: !task.targetTime || isLate(venue, task),
      shortfall: shortfallFor(venue, task, openQuantity(venue, task)),
      potLeft: task.menuItemId && potsOf(venue).get(task.menuItemId),
    }))
}

export const prepDayEndpoints: Endpoint[] = [
  staff('GET', '/prep/day', ({ venue }): PrepDay => ({
    sections: {
      prep: openTasks(venue).map((task) => ({
        id: task.id,
        startBy: startBy(task),
        targetQty: targetOf(venue, task),
        shortfall: shortfallFor(venue, task, openQuantity(venue, task)),
      })),
      ...buffetSections(venue),
    },
    rawTotals: rawTotals(venue),
  })),
]
