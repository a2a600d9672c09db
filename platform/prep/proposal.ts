/*
 * Proposes entries for the preparation template from the menu and its recipes, and takes accepted
 * ones into it. For a proposal, potDishes picks dishes whose recipe is for a whole pot and
 * semiLines adds up what the dishes take of semi-finished ingredients, both sized by portionsEach.
 * Applying scales the quantities to the template's own guests, adds the lines and switches the
 * chosen dishes to batch mode. Both pickers skip what the template holds, so an applied line
 * doesn't come up again.
 */
import { round3 } from '../../src/core/money.ts'
import type {
  PrepAiBatchEntry,
  PrepAiContext,
  PrepAiLine,
  PrepAiProposal,
} from '../../src/prep/records.ts'
import { floorOf } from '../floor/plan.ts'
import { editItem, menuOf } from '../menu/menu.ts'
import { menuChanged } from '../menu/menuChanges.ts'
import { ingredientsOf } from '../recipes/ingredients.ts'
import { dishRecipesOf, portionOf } from '../recipes/recipes.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { numberOf } from '../server/inputs.ts'
import type { Venue } from '../server/world.ts'
import { addTemplate, templatesOf } from './templates.ts'

function knownDishes(venue: Venue) {
  const recipes = dishRecipesOf(venue)
  // A dish with no recipe, or one without lines, is left out, as nothing can be worked out from
  // it. This also sets the number of dishes that portionsEach divides by.
  return menuOf(venue).flatMap((category) =>
    category.items
      .filter(({ id }) => recipes.get(id)?.lines.length)
      .map((item) => ({ category: category.name, item })),
  )
}

/** What the template holds already isn't proposed again. */
function isInTemplate(venue: Venue, id: string): boolean {
  return templatesOf(venue).entries.some(
    ({ ingredientId, menuItemId }) => ingredientId === id || menuItemId === id,
  )
}

/** As if guests ate their way evenly through the card, two dishes each. */
function portionsEach(venue: Venue, guests: number): number {
  // With 120 guests and 40 dishes it is 240 / 40 = 6 portions each. Without any known dish the
  // divisor becomes 1, and the result is at least 1 for a large card and few guests.
  return Math.max(1, Math.round((guests * 2) / (knownDishes(venue).length || 1)))
}

/** A recipe written down for a whole pot tells how the dish is cooked. */
function potDishes(venue: Venue, guests: number): PrepAiBatchEntry[] {
  // A pot is sized at three times the portions of a day, so 6 portions each make a pot of 18.
  const portions = portionsEach(venue, guests) * 3
  // A recipe without a yield counts as one for a single portion and so isn't taken for a pot.
  return knownDishes(venue)
    .filter(({ item }) => (dishRecipesOf(venue).get(item.id)?.recipeYield ?? 1) > 1)
    .filter(({ item }) => !isInTemplate(venue, item.id))
    .map(({ category, item }) => {
      const why = 'Przepis jest na cały garnek.'
      return { menuItemId: item.id, name: item.name, category, portions, why }
    })
}

/** What the dishes of a day take of everything that the kitchen makes itself. */
function semiLines(venue: Venue, guests: number): PrepAiLine[] {
  const portions = portionsEach(venue, guests)
  const dishes = knownDishes(venue)
  return [...ingredientsOf(venue).values()].flatMap((semi) => {
    if (!semi.isSemiFinished || isInTemplate(venue, semi.id)) return []
    const uses = dishes.flatMap(({ item }) =>
      portionOf(venue, item.id).filter(({ ingredientId }) => ingredientId === semi.id),
    )
    // A line holds what one portion takes. Two dishes with 80 and 50 at 6 portions each need 780.
    const quantity = uses.reduce((sum, line) => sum + line.quantity * portions, 0)
    if (!quantity) return []
    // Quantities are rounded up to full steps, so the proposal never falls short of the need: 780
    // g becomes 1000 g, and 23 pieces become 30.
    const step = semi.unit === 'pcs' ? 10 : 500
    return {
      refType: 'semi',
      ingredientId: semi.id,
      name: semi.name,
      quantity: Math.ceil(quantity / step) * step,
      unit: semi.unit === 'pcs' ? 'szt' : semi.unit,
      minutesBeforeOpen: 120,
      weekdays: '',
      why: `Dań na karcie, które tego potrzebują: ${uses.length}.`,
    }
  })
}

/** The quantities are for the guests of the proposal, the template's for its own number of them. */
function guestsFactor(venue: Venue, guestsPerDay: unknown): number {
  const templates = templatesOf(venue)
  const guests = numberOf(guestsPerDay, 1)
  // An empty template takes over the guests of the proposal unless it has a number already. This
  // has to run before the first line is added, because afterwards the template is no longer empty.
  if (templates.entries.length === 0) templates.baseline ??= guests
  // A template for 120 guests and a proposal for 240 give 0.5, so a line of 1000 is kept as 500.
  return (templates.baseline ?? guests) / guests
}

interface Accepted {
  guestsPerDay?: number
  station?: 'kitchen' | 'bar'
  batch?: Pick<PrepAiBatchEntry, 'menuItemId'>[]
  lines?: (Omit<PrepAiLine, 'why'> & { note?: string })[]
}

export const prepProposalEndpoints: Endpoint[] = [
  staff('GET', '/prep/templates/ai/context', ({ venue }): PrepAiContext => {
    // Seats are the tables' largest capacities added up, and the suggestion is two guests for
    // each: 40 seats suggest 80.
    const seats = floorOf(venue).tables.reduce((sum, { maxCapacity }) => sum + maxCapacity, 0)
    return { dishesWithRecipe: knownDishes(venue).length, suggestedGuests: seats * 2, seats }
  }),

  staff<{ guestsPerDay?: unknown }>(
    'POST',
    '/prep/templates/ai/generate',
    ({ venue, body }): PrepAiProposal => {
      const guests = numberOf(body.guestsPerDay, 1)
      const batch = potDishes(venue, guests)
      const pots = batch.map(({ menuItemId, name, portions = 0, why }): PrepAiLine => {
        return {
          refType: 'dish',
          menuItemId,
          name,
          quantity: portions,
          unit: 'porcja',
          minutesBeforeOpen: 60,
          weekdays: '',
          why,
        }
      })
      return { batch, lines: [...semiLines(venue, guests), ...pots], note: '' }
    },
  ),

  staff<Accepted>('POST', '/prep/templates/ai/apply', (call) => {
    const { venue, body } = call
    const { batch = [], lines = [], station } = body
    const factor = guestsFactor(venue, body.guestsPerDay)
    const created = lines.map((line) => {
      // A missing quantity is passed on as it is; multiplying it would give NaN.
      const quantity = line.quantity && round3(line.quantity * factor)
      // The station of the request comes last and so replaces any that a line brings along.
      return addTemplate(venue, { ...line, quantity, station })
    })
    for (const { menuItemId } of batch) {
      editItem(venue, menuItemId, { prepMode: 'batch' }, call.user)
    }
    call.publish('prep.changed')
    // With an empty batch no dish was edited, so there is no menu change to report.
    if (batch.length) menuChanged(call)
    return { created, batchSet: batch.length }
  }),
]
