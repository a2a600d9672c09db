import type { PrepKind, PrepPlan, PrepTask } from '../../src/prep/records.ts'
import { stationsOf } from '../floor/stations.ts'
import { findItem } from '../menu/menu.ts'
import { findIngredient } from '../recipes/ingredients.ts'
import { findById } from '../server/findById.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { potsOf } from '../stock/goods.ts'
import { businessDay, venueTime } from '../venue/clock.ts'
import type { Booked } from './producing.ts'
import { seedTasks } from './seed.ts'

/** Work to be done ahead, as it was ordered. */
export interface PlannedWork {
  id: string
  refType: PrepKind
  ingredientId?: string
  menuItemId?: string
  name: string
  /** Null: up to the level that the venue keeps of it. */
  quantity: number | null
  unit?: string
  /** "HH:MM"; empty: as soon as possible. */
  targetTime: string
  note: string
  stationId: string
}

export interface StoredTask extends PlannedWork {
  fromTemplate?: boolean
  /** What the template came to for today's guests. */
  scaled?: number | null
  released: boolean
  done?: Booked & {
    at: string
    byName: string
    /** What was really made, where somebody said so. */
    producedQty?: number
  }
}

interface DayPlan {
  day: string
  guestsToday: number | null
  tasks: StoredTask[]
}

const plansOf = stateOf((venue: Venue): { today: DayPlan } => {
  return { today: newPlan(venue, seedTasks(venue)) }
})

function newPlan(venue: Venue, tasks: StoredTask[] = []): DayPlan {
  return { day: businessDay(venue), guestsToday: null, tasks }
}

/** The plan of the business day that runs; each one begins with an empty page. */
export function planOf(venue: Venue): DayPlan {
  const plans = plansOf(venue)
  if (plans.today.day !== businessDay(venue)) plans.today = newPlan(venue)
  return plans.today
}

export function findTask(venue: Venue, id: unknown): StoredTask {
  return findById(planOf(venue).tasks, id)
}

/** How much the venue wants to have of it, where the task only says "fill it up". */
export function targetOf(venue: Venue, { quantity, ingredientId }: PlannedWork): number | null {
  if (quantity !== null || !ingredientId) return null
  const { parQuantity, minQuantity } = findIngredient(venue, ingredientId)
  return parQuantity || minQuantity || null
}

/** Minutes since the business day began, so that half past midnight comes after the evening. */
function minutesIntoDay(time: string): number {
  const [hours = 0, minutes = 0] = time.split(':').map(Number)
  return ((hours + 20) % 24) * 60 + minutes
}

export function isLate(venue: Venue, { targetTime, done }: StoredTask): boolean {
  if (done || !targetTime) return false
  return minutesIntoDay(targetTime) < minutesIntoDay(venueTime(venue))
}

function prepTask(venue: Venue, task: StoredTask): PrepTask {
  const { fromTemplate, scaled: _, done, ...work } = task
  const station = stationsOf(venue).find(({ id }) => id === task.stationId)
  const targetQty = targetOf(venue, task)
  return {
    ...work,
    ...(station && { station: station.kind, stationName: station.name }),
    ...(task.menuItemId && {
      leftQty: potsOf(venue).get(task.menuItemId) ?? 0,
      leftUnit: 'porcja',
    }),
    ...(fromTemplate && { source: 'template' }),
    ...(targetQty !== null && { targetQty }),
    ...(done && { doneAt: done.at, doneByName: done.byName, producedQty: done.producedQty }),
    asap: !task.targetTime,
    overdue: isLate(venue, task),
    status: done ? 'done' : 'todo',
  }
}

export function prepPlan(venue: Venue, guestsBaseline: number | null): PrepPlan {
  const { day, guestsToday, tasks } = planOf(venue)
  return {
    businessDay: day,
    localTime: venueTime(venue),
    guestsToday,
    guestsBaseline,
    tasks: tasks.map((task) => prepTask(venue, task)),
  }
}

/** Who makes it where nobody has said so: whoever the dish or the product belongs to. */
export function usualStation(
  venue: Venue,
  { ingredientId, menuItemId }: Pick<PlannedWork, 'ingredientId' | 'menuItemId'>,
): string {
  const stations = stationsOf(venue)
  const dish = menuItemId ? findItem(venue, menuItemId).prepStationId : null
  if (dish) return dish
  const domain = ingredientId ? findIngredient(venue, ingredientId).station : undefined
  const kind = domain === 'bar' ? 'bar' : 'kitchen'
  return (stations.find((station) => station.kind === kind) ?? stations[0])?.id ?? ''
}
