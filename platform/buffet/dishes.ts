/*
 * Answers which dishes the buffet has and takes changes to them, along with lists that a dish is
 * put together from, such as stations and dishes of the card. A body goes through readDish, its
 * result is laid over defaults or over the stored dish, and checkIsServable judges the whole
 * before the menu is touched. Recipes are read and written through endpoints of their own; the
 * dish itself goes out through dishView, which carries just a count of the lines.
 */
import type { BuffetItem, BuffetItemInput } from '../../src/buffet/menu/records.ts'
import type { RecipeLineInput } from '../../src/recipes/records.ts'
import { stationsOf } from '../floor/stations.ts'
import { allItems, findItem, isOnCard } from '../menu/menu.ts'
import { ingredientsOf } from '../recipes/ingredients.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, numberOf, textOf } from '../server/inputs.ts'
import { readFields } from '../server/readFields.ts'
import { without } from '../server/without.ts'
import { newId, type Venue } from '../server/world.ts'
import { findCard } from '../stock/cards.ts'
import { businessDay } from '../venue/clock.ts'
import { management } from '../venue/rights.ts'
import { findServing, plannedDish, planOf } from './plans.ts'
import { coverageOf, portionLines, recipeLines } from './recipes.ts'
import { plainDish } from './seed/readDishes.ts'
import { buffetMenuOf, dishesOf, findDishOfBuffet, removeDishes, type StoredDish } from './store.ts'

const usualPrepMinutes = 30

/**
 * An unset offset goes out as 0 in serveOffsetEffective while serveOffsetMin stays null, so unset
 * can still be told from zero.
 */
function dishView(venue: Venue, dish: StoredDish): BuffetItem {
  return {
    ...without(dish, 'recipe'),
    serveOffsetEffective: dish.serveOffsetMin ?? 0,
    defaultPrepMinutes: usualPrepMinutes,
    recipeLines: dish.productId ? 0 : portionLines(venue, dish).length,
    recipeIncomplete: dish.skippedLines.length > 0,
  }
}

/**
 * Null means not set and passes. Both bounds are allowed, and text is refused even if it reads as
 * a number: with -720 as the least, -720 passes and -721 gets a 400.
 */
function minutes(value: unknown, least: number, greatest: number): number | null {
  if (value === null) return null
  if (typeof value !== 'number' || value < least || value > greatest) {
    throw new Refusal(400, 'BUFFET_MINUTES_INVALID')
  }
  return value
}

function readDish(venue: Venue, body: unknown): Partial<StoredDish> {
  return readFields<StoredDish>(body, {
    name: (value) => textOf(value, 'BUFFET_NAME_REQUIRED'),
    category: (value) => choiceOf(value, ['hot', 'cold', 'bakery', 'drinks']),
    handledBy: (value) => choiceOf(value, ['kitchen', 'buffet', 'bar']),
    prepStationId: (value) => stationsOf(venue).find(({ id }) => id === value)?.id ?? null,
    // Zero is stored as null, just like an empty value, so a portion of nothing counts as not set.
    portionPerCover: (value) => (value ? numberOf(value, 0) : null),
    portionUnit: (value) =>
      choiceOf(value ?? 'g', ['g', 'ml', 'szt', 'porcja'], 'BUFFET_UNIT_INVALID'),
    takeRate: (value) => numberOf(value, 0, 100),
    productId: (value) => (value ? findCard(venue, value).id : null),
    menuItemRefId: (value) => {
      if (value && !isOnCard(venue, String(value))) throw new Refusal(404, 'BUFFET_DISH_NOT_FOUND')
      return value ? findItem(venue, String(value)).id : null
    },
    weekdays: (value) => (value ? String(value) : null),
    active: (value) => value !== false,
    serveOffsetMin: (value) => minutes(value, -720, 2880),
    prepMinutes: (value) => minutes(value, 0, 600),
  })
}

/** On a plated service every dish is one of the card. */
function checkIsServable(venue: Venue, { serviceId, menuItemRefId }: StoredDish) {
  const service = buffetMenuOf(venue).services.find(({ id }) => id === serviceId)
  if (service?.style === 'plated' && !menuItemRefId) throw new Refusal(400, 'BUFFET_DISH_REQUIRED')
}

function addToToday(venue: Venue, dish: StoredDish) {
  const day = businessDay(venue)
  planOf(venue, findServing(venue, dish.serviceId), day).items.push(plannedDish(dish.id))
  // Once this is set, isServedOn goes by this day alone and ignores the weekdays, so later plans
  // do not pick the dish up.
  dish.oneOffDay = day
}

function changed(call: StaffCall<unknown>) {
  call.publish('buffet.changed')
}

export const dishEndpoints: Endpoint[] = [
  staff('GET', '/buffet/items', ({ venue, query }) =>
    dishesOf(venue, query.get('serviceId')).map((dish) => dishView(venue, dish)),
  ),

  staff('GET', '/buffet/dishes', ({ venue }) =>
    allItems(venue)
      .filter(({ isSet, productId }) => !isSet && !productId)
      .map(({ id, name, prepMode }) => ({ id, name, prepMode })),
  ),

  staff('GET', '/ingredients/bulk/unstocked', ({ venue }) => {
    return { buffet: coverageOf(venue, buffetMenuOf(venue).dishes).noCard }
  }),

  staff('GET', '/buffet/stations', ({ venue }) =>
    stationsOf(venue).map(({ id, name, kind }) => ({ id, name, kind })),
  ),

  management<BuffetItemInput>('POST', '/buffet/items', (call) => {
    const { venue, body } = call
    // Later spreads win: the fields below override plainDish, and what readDish returns overrides
    // them, so a body with the unit ml replaces the g.
    const dish: StoredDish = {
      ...plainDish,
      id: newId(),
      serviceId: textOf(body.serviceId),
      name: textOf(body.name, 'BUFFET_NAME_REQUIRED'),
      category: 'hot',
      handledBy: 'kitchen',
      portionPerCover: null,
      portionUnit: 'g',
      takeRate: 100,
      recipe: [],
      ...readDish(venue, body),
    }
    checkIsServable(venue, dish)
    // The day board adds for its own day, whatever it says of it.
    if (body.oneOffDay !== undefined) addToToday(venue, dish)
    // The dish joins the menu only after addToToday. That calls planOf, which fills a new plan
    // from the menu, so a dish already standing there could end up in the plan twice.
    buffetMenuOf(venue).dishes.push(dish)
    changed(call)
    return dishView(venue, dish)
  }),

  management<BuffetItemInput>('PATCH', '/buffet/items/:id', (call) => {
    const { venue, params, body } = call
    const dish = findDishOfBuffet(venue, params.id)
    // The change is tried on a copy first, so a refusal leaves the stored dish as it was. The
    // serviceId is not among the fields read, so a dish stays with its service.
    const next = { ...dish, ...readDish(venue, body) }
    checkIsServable(venue, next)
    Object.assign(dish, next)
    changed(call)
  }),

  management('DELETE', '/buffet/items/:id', (call) => {
    const dish = findDishOfBuffet(call.venue, call.params.id)
    removeDishes(call.venue, (one) => one === dish)
    changed(call)
  }),

  staff('GET', '/buffet/items/:id/recipe', ({ venue, params }) => {
    return { lines: recipeLines(venue, findDishOfBuffet(venue, params.id)) }
  }),

  management<{ lines?: RecipeLineInput[] }>('PUT', '/buffet/items/:id/recipe', (call) => {
    const { venue, params, body } = call
    const dish = findDishOfBuffet(venue, params.id)
    if (dish.menuItemRefId) throw new Refusal(409, 'BUFFET_DISH_RECIPE')
    const lines = (body.lines ?? []).map(({ ingredientId, quantity }) => {
      if (!ingredientsOf(venue).has(ingredientId)) {
        throw new Refusal(404, 'BUFFET_INGREDIENT_UNKNOWN')
      }
      // MIN_VALUE is the smallest number above zero, not the most negative one, so as a lower
      // bound it shuts out 0 and everything below.
      return { ingredientId, quantity: numberOf(quantity, Number.MIN_VALUE) }
    })
    // Skipped lines are emptied together with the old recipe; otherwise dishView would go on
    // calling the new one incomplete.
    Object.assign(dish, { recipe: lines, skippedLines: [] })
    changed(call)
  }),
]
