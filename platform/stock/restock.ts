import { allItems } from '../menu/menu.ts'
import type { MenuItem } from '../menu/records.ts'
import { ingredientsOf } from '../recipes/ingredients.ts'
import { portionOf } from '../recipes/recipes.ts'
import { stationKind } from '../floor/stations.ts'
import { Refusal, staff, staffWho, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf } from '../server/inputs.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import type { Change } from '../service/changes.ts'
import { freeGoods, portionCounter } from './portions.ts'
import { runsVenue } from '../../src/core/session/roles.ts'

interface MissingGoods {
  ingredientId: string
  name: string
  needRaw: number
  unit: 'g' | 'ml' | 'pcs'
}

type Choice = 'urgent' | 'tomorrow'

/** A dish runs out: are its goods bought today or ordered for tomorrow? */
interface RestockDecision {
  id: string
  menuItemId: string
  name: string
  portionsLeft: number
  missing: MissingGoods[]
  choice: Choice | null
}

/** Of these the evening began short: that is no news to anybody. */
const shortFromTheStart = ['zupa-rybna', 'kaczka-z-jablkami']

/** Stays after its answer until there is more of the dish, so that nobody is asked twice. */
const restockDecisionsOf = stateOf((venue: Venue): RestockDecision[] =>
  runningOut(venue)
    .filter(({ item }) => shortFromTheStart.includes(item.id))
    .map((dish) => decisionOn(venue, dish)),
)

/** The watched dishes that have fallen to their critical number of portions. */
function runningOut(venue: Venue) {
  const countPortions = portionCounter(venue)
  return allItems(venue).flatMap((item) => {
    const { stockMonitored, isAvailable, productId, criticalPortions } = item
    if (!stockMonitored || !isAvailable || productId) return []
    const portions = countPortions(item)
    return portions !== null && portions <= criticalPortions ? { item, portions } : []
  })
}

function decisionOn(
  venue: Venue,
  { item, portions }: { item: MenuItem; portions: number },
): RestockDecision {
  const { id: menuItemId, name } = item
  const missing = missingFor(venue, item)
  return { id: newId(), menuItemId, name, portionsLeft: portions, missing, choice: null }
}

/** What has to be bought before the dish is back at its minimum. */
export function missingFor(venue: Venue, { id, minPortions }: MenuItem): MissingGoods[] {
  const free = freeGoods(venue)
  return portionOf(venue, id).flatMap(({ ingredientId, quantity }) => {
    const ingredient = ingredientsOf(venue).get(ingredientId)
    const there = free.get(`ingredient/${ingredientId}`)
    if (!ingredient || there === undefined) return []
    const needRaw = quantity * minPortions - there
    if (needRaw <= 0) return []
    const { name, unit } = ingredient
    return { ingredientId, name, needRaw: Math.ceil(needRaw), unit }
  })
}

/** Nobody is asked any more about a dish of which there is enough, or which isn't sold now. */
export function dropSettledShortages({ venue, publish }: Change, dishes = runningOut(venue)) {
  const decisions = restockDecisionsOf(venue)
  const low = new Set(dishes.map(({ item }) => item.id))
  const left = decisions.filter(({ menuItemId }) => low.has(menuItemId))
  if (left.length === decisions.length) return
  decisions.splice(0, Infinity, ...left)
  publish('restock.decided')
}

/** Raises the question for every dish that has just run low. */
export function askAboutShortages(change: Change) {
  const { venue, publish } = change
  const decisions = restockDecisionsOf(venue)
  const dishes = runningOut(venue)
  dropSettledShortages(change, dishes)
  const fresh = dishes.filter(({ item }) => decisions.every((one) => one.menuItemId !== item.id))
  if (fresh.length === 0) return
  decisions.push(...fresh.map((dish) => decisionOn(venue, dish)))
  const namesAt = (kind?: string) =>
    fresh
      .filter(({ item }) => !kind || stationKind(venue, item.prepStationId) === kind)
      .map(({ item }) => item.name)
  publish('restock.decide')
  publish('restock.critical', {
    names: namesAt(),
    kitchen: namesAt('kitchen'),
    bar: namesAt('bar'),
  })
}

/** The dishes whose goods are to be bought today, so that they are sold again tonight. */
export function urgentDishes(venue: Venue): string[] {
  const urgent = restockDecisionsOf(venue).filter(({ choice }) => choice === 'urgent')
  return urgent.map(({ menuItemId }) => menuItemId)
}

function open(venue: Venue): RestockDecision[] {
  return restockDecisionsOf(venue).filter(({ choice }) => choice === null)
}

function decide({ publish }: StaffCall, decisions: RestockDecision[], choice: Choice) {
  for (const decision of decisions) decision.choice = choice
  publish('restock.decided')
  publish('shopping.changed')
}

const whoBuys = staffWho(({ user, role }) => user.isPlatformAdmin || runsVenue(role))

export const restockEndpoints: Endpoint[] = [
  staff('GET', '/restock/decisions', ({ venue }) => ({ decisions: open(venue) })),

  whoBuys<{ choice: string }>('POST', '/restock/decisions/all', (call) =>
    decide(call, open(call.venue), choiceOf(call.body.choice, ['tomorrow'])),
  ),

  whoBuys<{ choice: string }>('POST', '/restock/decisions/:id', (call) => {
    const choice = choiceOf(call.body.choice, ['urgent', 'tomorrow'])
    const decision = restockDecisionsOf(call.venue).find(({ id }) => id === call.params.id)
    if (!decision) throw new Refusal(404, 'RESTOCK_DECISION_NOT_FOUND')
    if (decision.choice) return { alreadyDecided: true }
    decide(call, [decision], choice)
    return { alreadyDecided: false }
  }),
]
