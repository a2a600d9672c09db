/*
 * Keeps a venue's own list of ingredients and serves the requests that read, add, change and
 * delete them, look after their photos and copy entries in from the ready-made catalogue. Both
 * ways of adding end in addIngredient, and names are looked up through ingredientNamed, so that no
 * two ingredients share one. Reading is open to staff, while changes go through recipeEditors.
 * Changes to the list announce themselves through stock.changed or stockChanged; photo changes
 * announce nothing.
 */
import type { Ingredient, IngredientCatalogue, IngredientInput } from '../../src/recipes/records.ts'
import { round3 } from '../../src/core/money.ts'
import { menuChanged } from '../menu/menuChanges.ts'
import { pictureOf } from '../menu/photos.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, numberOf, textOf, textsOf } from '../server/inputs.ts'
import { without } from '../server/without.ts'
import { newId, type Venue } from '../server/world.ts'
import { activeCards, changeCard } from '../stock/cards.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import { recipeEditors } from './access.ts'
import {
  changeIngredient,
  findIngredient,
  ingredientsOf,
  ingredientStock,
  type StoredIngredient,
} from './ingredients.ts'
import { catalogueEntries, categoryDomains, ingredientCategories } from './seed/catalogue.ts'
import { isUsed } from './uses.ts'

/**
 * Builds what the client gets: the stored fields without the internal ones, plus the stock. An
 * ingredient missing from the stock map counts as 0.
 */
function shown(ingredient: StoredIngredient, stock: ReadonlyMap<string, number>): Ingredient {
  const stockQuantity = round3(stock.get(ingredient.id) ?? 0)
  return { ...without(ingredient, 'made', 'allergensChecked', 'thumbUrl'), stockQuantity }
}

export function ingredientNamed(venue: Venue, name: string): StoredIngredient | undefined {
  // Case and outer spaces of the name asked for don't matter: " CEBULA " finds "Cebula".
  const wanted = name.trim().toLowerCase()
  return [...ingredientsOf(venue).values()].find((one) => one.name.toLowerCase() === wanted)
}

/**
 * Gives the name back once no other ingredient has it. With ownId an ingredient may keep its name
 * or change only its case; without it every match is refused.
 */
function freeName(venue: Venue, value: unknown, ownId?: string): string {
  const name = textOf(value)
  const taken = ingredientNamed(venue, name)
  if (taken && taken.id !== ownId) throw new Refusal(409, 'INGREDIENT_NAME_TAKEN')
  return name
}

export function addIngredient(
  venue: Venue,
  given: Pick<StoredIngredient, 'name' | 'unit'> & Partial<StoredIngredient>,
): StoredIngredient {
  // The defaults come first and the given fields last, so whatever the caller passes wins. Names
  // aren't compared here: callers must have done that.
  const ingredient: StoredIngredient = {
    id: newId(),
    categorySlug: null,
    isSemiFinished: false,
    allergens: [],
    allergensChecked: false,
    batchYield: null,
    minQuantity: 0,
    parQuantity: null,
    made: 0,
    thumbUrl: '',
    ...given,
  }
  ingredientsOf(venue).set(ingredient.id, ingredient)
  return ingredient
}

function updateIngredient(call: StaffCall<IngredientInput>): Ingredient {
  const { venue, body, params } = call
  const { id } = findIngredient(venue, params.id)
  const { name, unit, categorySlug, allergens, minQuantity, parQuantity } = body
  // Only fields present in the body are changed. An empty category becomes null. An empty allergen
  // list still counts as an answer, since [] is truthy: it stores "none" and marks the allergens
  // as checked.
  const changed = changeIngredient(venue, id, {
    ...(name !== undefined && { name: freeName(venue, name, id) }),
    ...(unit !== undefined && { unit: choiceOf(unit, ['g', 'ml', 'pcs']) }),
    ...(categorySlug !== undefined && { categorySlug: categorySlug || null }),
    ...(allergens && { allergens, allergensChecked: true }),
    ...(minQuantity !== undefined && { minQuantity: Math.round(numberOf(minQuantity, 0)) }),
    ...(parQuantity !== undefined && { parQuantity: Math.round(numberOf(parQuantity, 0)) }),
  })
  // Dishes tell guests of the allergens in their ingredients.
  if (allergens) menuChanged(call)
  stockChanged(call)
  return shown(changed, ingredientStock(venue))
}

export const libraryEndpoints: Endpoint[] = [
  staff('GET', '/ingredients', ({ venue }) => {
    // Worked out once for the whole list rather than for each ingredient.
    const stock = ingredientStock(venue)
    return [...ingredientsOf(venue).values()].map((ingredient) => shown(ingredient, stock))
  }),

  recipeEditors<IngredientInput>('POST', '/ingredients', (call) => {
    const { venue, body } = call
    const ingredient = addIngredient(venue, {
      name: freeName(venue, body.name),
      unit: choiceOf(body.unit, ['g', 'ml', 'pcs']),
      categorySlug: body.categorySlug || null,
      isSemiFinished: body.isSemiFinished === true,
    })
    call.publish('stock.changed')
    // Nothing can be in stock yet under an id made just now, so an empty map gives the right 0.
    return shown(ingredient, new Map())
  }),

  recipeEditors('PATCH', '/ingredients/:id', updateIngredient),

  recipeEditors('DELETE', '/ingredients/:id', (call) => {
    const { venue } = call
    const { id } = findIngredient(venue, call.params.id)
    if (isUsed(venue, id)) throw new Refusal(409, 'INGREDIENT_IN_USE')
    // Cards outlive the ingredient, so they are unlinked before it goes; otherwise they would
    // point to an id that is no longer there. The amount per unit means nothing without the
    // ingredient and is cleared too.
    for (const card of activeCards(venue).filter(({ ingredientId }) => ingredientId === id)) {
      changeCard(venue, card.id, { ingredientId: null, ingredientPerUnit: null })
    }
    ingredientsOf(venue).delete(id)
    call.publish('stock.changed')
  }),

  staff('GET', '/ingredients/:id/photo', ({ venue, params }) => {
    // The list leaves the picture out, so it is asked for one ingredient at a time.
    const { thumbUrl } = findIngredient(venue, params.id)
    return { thumbUrl }
  }),

  recipeEditors<{ thumbUrl?: unknown }>(
    'PUT',
    '/ingredients/:id/photo',
    ({ venue, params, body }) => {
      const { id } = findIngredient(venue, params.id)
      changeIngredient(venue, id, { thumbUrl: pictureOf(body.thumbUrl) })
    },
  ),

  recipeEditors('DELETE', '/ingredients/:id/photo', ({ venue, params }) => {
    const { id } = findIngredient(venue, params.id)
    changeIngredient(venue, id, { thumbUrl: '' })
  }),

  staff('GET', '/ingredients/catalog', ({ query }): IngredientCatalogue => ({
    categories: ingredientCategories,
    categoryDomains,
    items: catalogueEntries.map(({ englishName, ...entry }) =>
      query.get('lang') === 'pl' ? entry : { ...entry, name: englishName, venueName: entry.name },
    ),
  })),

  recipeEditors<{ slugs?: unknown }>('POST', '/ingredients/from-catalog', (call) => {
    const { venue } = call
    const slugs = textsOf(call.body.slugs)
    // Entries the venue already has by name are skipped without an error, so sending the same
    // slugs twice adds nothing the second time. The name stored is the catalogue's own, whatever
    // language the list was shown in.
    const fresh = catalogueEntries.filter(
      ({ slug, name }) => slugs.includes(slug) && !ingredientNamed(venue, name),
    )
    for (const { name, unit, categorySlug = null } of fresh) {
      addIngredient(venue, { name, unit, categorySlug })
    }
    if (fresh.length) call.publish('stock.changed')
    return { added: fresh.length }
  }),
]
