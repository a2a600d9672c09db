/*
 * Serves the board on which many ingredients are dealt with at once: their allergens, and those
 * that have no stock card. The board is put together from current state for each request, and the
 * two saving endpoints return it anew after their changes, so the screen needs no second call.
 * Rights are checked twice over: the endpoint wrappers refuse a call, while the flags on the board
 * tell the screen what to offer.
 */
import type {
  AllergenAnswer,
  AllergenProposal,
  IngredientAllergenRow,
  IngredientBulkBoard,
  IngredientBulkTab,
  StockAnswer,
  StockAnswerReply,
} from '../../src/recipes/bulk/records.ts'
import { byName } from '../../src/core/i18n/nameOrder.ts'
import { runsVenue } from '../../src/core/session/roles.ts'
import { menuChanged } from '../menu/menuChanges.ts'
import { Refusal, staff, staffWho, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { listOf, textsOf } from '../server/inputs.ts'
import type { Venue } from '../server/world.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import { stockKeepers, keepsStock } from '../venue/rights.ts'
import { mayEditRecipes } from './access.ts'
import { allergensByName } from './allergenWords.ts'
import { batchAllergens } from './allergens.ts'
import { changeIngredient, ingredientsOf, type StoredIngredient } from './ingredients.ts'
import { ingredientCategories } from './seed/catalogue.ts'
import { freeCards, settle, unstocked } from './unstocked.ts'

/** The assistant is asked about so many ingredients at once. */
const batch = 40

/**
 * Wider than the right to edit recipes: whoever runs the venue may mark allergens even when the
 * owner has closed recipes to the kitchen and bar.
 */
function mayMarkAllergens(call: StaffCall): boolean {
  return runsVenue(call.role) || mayEditRecipes(call)
}

function allergenRow(venue: Venue, ingredient: StoredIngredient): IngredientAllergenRow {
  const { id, name, unit, allergens, allergensChecked } = ingredient
  // batchAllergens repeats an allergen for each ingredient that brings it, hence the Set.
  // Inherited ones stay apart from the ingredient's own, as they follow from its recipe and aren't
  // stored on it.
  const inherited = [...new Set(batchAllergens(venue, id))]
  return { id, name, unit, allergens, inherited, allergensChecked }
}

/**
 * Groups follow the order of the catalogue's categories, then come ingredients without a category,
 * then semi-finished products. Empty groups are dropped.
 */
function allergenGroups(venue: Venue): IngredientBulkBoard['groups'] {
  // Sorted once; filtering keeps the order, so each group comes out sorted by name.
  const all = [...ingredientsOf(venue).values()].sort(byName)
  const rows = (isOfGroup: (ingredient: StoredIngredient) => boolean) =>
    all.filter(isOfGroup).map((ingredient) => allergenRow(venue, ingredient))
  return [
    ...[...ingredientCategories, ''].map((slug) => ({
      slug,
      isSemi: false,
      items: rows(({ isSemiFinished, categorySlug }) => {
        // A missing category counts as the empty slug. An ingredient whose category isn't in the
        // catalogue list lands in no group.
        return !isSemiFinished && (categorySlug ?? '') === slug
      }),
    })),
    { slug: 'semi-finished', isSemi: true, items: rows(({ isSemiFinished }) => isSemiFinished) },
  ].filter(({ items }) => items.length > 0)
}

function board(call: StaffCall): IngredientBulkBoard {
  const { venue } = call
  const dimensions: IngredientBulkTab[] = ['allergens']
  // One answer governs both the stock tab and its rows, so people without that right get neither.
  const seesStock = keepsStock(call)
  if (seesStock) dimensions.push('stock')
  return {
    dimensions,
    groups: allergenGroups(venue),
    canAllergens: mayMarkAllergens(call),
    aiAllowed: mayMarkAllergens(call),
    stock: seesStock ? unstocked(venue) : [],
    freeCards: freeCards(venue),
    mergeTargets: [...ingredientsOf(venue).values()]
      .filter(({ isSemiFinished }) => !isSemiFinished)
      .map(({ id, name, unit }) => ({ id, name, unit })),
    canMerge: mayEditRecipes(call),
  }
}

const allergenEditors = staffWho(mayMarkAllergens, 'RECIPE_EDIT_BLOCKED')

export const ingredientBulkEndpoints: Endpoint[] = [
  staff('GET', '/ingredients/bulk', board),

  allergenEditors<{ items: AllergenAnswer[] }>('POST', '/ingredients/bulk/allergens', (call) => {
    const { venue, body } = call
    const answers = listOf(body.items)
    // What a colleague has merged or deleted meanwhile has no allergens any more.
    for (const { ingredientId, allergens } of answers) {
      // changeIngredient would throw a 404 here and cut the request short, with the earlier
      // answers already stored.
      if (!ingredientsOf(venue).has(ingredientId)) continue
      // An empty list is an answer too: it is stored as checked, which sets "has none" apart from
      // "nobody has looked".
      changeIngredient(venue, ingredientId, {
        allergens: textsOf(allergens),
        allergensChecked: true,
      })
    }
    menuChanged(call)
    stockChanged(call)
    return { board: board(call) }
  }),

  stockKeepers<{ items: StockAnswer[] }>(
    'POST',
    '/ingredients/bulk/stock',
    (call): StockAnswerReply => {
      const { venue, body } = call
      const answers = listOf(body.items)
      const skipped: StockAnswerReply['skipped'] = []
      for (const answer of answers) {
        // settle returns a reason when it refuses an answer. It is also told whether the caller
        // may edit recipes, since stock keepers needn't have that right.
        const reason = settle(venue, answer, mayEditRecipes(call))
        if (reason) skipped.push({ ingredientId: answer.ingredientId, reason })
      }
      // Goes by what was asked, so a merge that was skipped still announces a changed menu.
      if (answers.some(({ action }) => action === 'merge')) menuChanged(call)
      stockChanged(call)
      return { board: board(call), done: answers.length - skipped.length, skipped }
    },
  ),

  allergenEditors<{ ingredientIds?: unknown }>('POST', '/ingredients/bulk/ai/allergens', (call) => {
    const ids = textsOf(call.body.ingredientIds)
    // Forty ids pass, forty-one are refused as a whole.
    if (ids.length > batch) throw new Refusal(400, 'BAD_REQUEST')
    const suggestions = ids.flatMap((ingredientId): AllergenAnswer[] => {
      const allergens = allergensByName(ingredientsOf(call.venue).get(ingredientId)?.name ?? '')
      // Ingredients whose names say nothing are left out, rather than proposed as free of
      // allergens.
      return allergens.length ? [{ ingredientId, allergens }] : []
    })
    // Nothing is stored here. The suggestions have the shape of allergen answers and take effect
    // once they are sent to the allergens endpoint.
    return { suggestions, note: 'Zgadnięte po nazwach.' } satisfies AllergenProposal
  }),
]
