/*
 * Reads, saves and restores the recipes of dishes and of semi-finished products. A save reads the
 * lines, settles the yield and passes both to rewritten, which checks the version and builds the
 * next state; only then is it stored and the change announced. Dish yields live in the recipe,
 * while batch yields live on the ingredient and are copied into the recipe at each save. Dish
 * recipes also have a history to restore from and a count of portions.
 */
import type {
  Recipe,
  RecipeHistoryEntry,
  RecipeInput,
  RecipeLineInput,
  RecipePortions,
} from '../../src/recipes/records.ts'
import { findDish, findItem } from '../menu/menu.ts'
import { menuChanged } from '../menu/menuChanges.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { listOf, numberOf } from '../server/inputs.ts'
import { checkVersion, nextEdit } from '../server/staleEdit.ts'
import { newId, type Venue } from '../server/world.ts'
import { limitOf } from '../stock/availability.ts'
import { freeGoods, portionCounter } from '../stock/portions.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import { recipeEditors } from './access.ts'
import { changeIngredient, findIngredient, ingredientsOf } from './ingredients.ts'
import { namedLines } from './recipeBook.ts'
import { batchRecipesOf, dishRecipesOf, type StoredRecipe } from './recipes.ts'

/**
 * Stands in for a recipe nobody has saved yet. It is shared by all venues, so it must not be
 * changed in place; rewritten builds a new object each time.
 */
const unwritten: StoredRecipe = { lines: [], recipeYield: null, editVersion: 0, history: [] }

/** The option groups editor reads the lines alone. */
function shown(call: StaffCall, recipe: StoredRecipe, recipeYield: number | null) {
  const lines = namedLines(call.venue, recipe.lines)
  if (call.query.get('withVersion') !== '1') return lines
  return { lines, recipeYield, editVersion: recipe.editVersion } satisfies Recipe
}

/**
 * Each id goes through findIngredient, so a saved line names an ingredient that this venue has.
 */
function readLines({ venue, body }: StaffCall<RecipeInput>): RecipeLineInput[] {
  return listOf(body.lines).map(({ ingredientId, quantity }) => ({
    ingredientId: findIngredient(venue, ingredientId).id,
    quantity: numberOf(quantity, 0),
  }))
}

/** The recipe after this save, which keeps the one before. */
function rewritten(
  { body, user }: StaffCall<RecipeInput>,
  old: StoredRecipe,
  lines: RecipeLineInput[],
  recipeYield: number | null,
): StoredRecipe {
  const current = () => ({ lines: old.lines, recipeYield: old.recipeYield })
  // Comes before anything is built or stored, so a save based on an outdated version leaves the
  // recipe as it was.
  checkVersion(body.editVersion, old, current)
  const next = nextEdit(old, user)
  // The entry put on top of the history is the state being saved, not the one it replaces. The
  // first entry therefore equals the current recipe, and the one before it comes second.
  const version = { id: newId(), ...next.edited, lines, recipeYield }
  return { lines, recipeYield, ...next, history: [version, ...old.history] }
}

/** A dish whose quantities fill a pot makes as many portions as there are ladles in it. */
function guessYield(venue: Venue, lines: readonly RecipeLineInput[]): number | null {
  // Grams and millilitres are added together and pieces left out. A sum of 8000 gives 8000 / 400 =
  // 20 portions; exactly 3000 is not yet over the limit and gives null.
  const sum = lines
    .filter(({ ingredientId }) => findIngredient(venue, ingredientId).unit !== 'pcs')
    .reduce((all, { quantity }) => all + quantity, 0)
  return sum > 3000 ? Math.round(sum / 400) : null
}

function saveDishRecipe(call: StaffCall<RecipeInput>) {
  const { venue, body } = call
  const { id } = findItem(venue, call.params.id)
  const old = dishRecipesOf(venue).get(id) ?? unwritten
  const lines = readLines(call)
  // A yield left out of the body keeps the old one, while null drops it and lets the quantities
  // decide again.
  const said = body.recipeYield === undefined ? old.recipeYield : body.recipeYield
  const guessedYield = said ? null : guessYield(venue, lines)
  dishRecipesOf(venue).set(id, rewritten(call, old, lines, said ?? guessedYield))
  menuChanged(call)
  stockChanged(call)
  return guessedYield ? { guessedYield } : {}
}

/** Whether making the product takes the other one, directly or through what it is made of. */
function takes(venue: Venue, lines: readonly RecipeLineInput[], id: string): boolean {
  return lines.some(({ ingredientId }) => {
    // Follows stored batch recipes down to ingredients that have none. This ends only while those
    // recipes hold no loop, which is why the check must run before a batch recipe is stored.
    const inner = batchRecipesOf(venue).get(ingredientId)?.lines ?? []
    return ingredientId === id || takes(venue, inner, id)
  })
}

function saveBatchRecipe(call: StaffCall<RecipeInput>) {
  const { venue, body } = call
  const { id, batchYield, isSemiFinished } = findIngredient(venue, call.params.id)
  if (!isSemiFinished) throw new Refusal(400, 'BAD_REQUEST')
  const old = batchRecipesOf(venue).get(id) ?? unwritten
  const lines = readLines(call)
  if (takes(venue, lines, id)) throw new Refusal(400, 'RECIPE_CYCLE')
  const recipeYield = body.recipeYield === undefined ? batchYield : body.recipeYield
  // The ingredient's yield is put into the old state, so that a version check compares with the
  // value in force.
  const recipe = rewritten(call, { ...old, recipeYield: batchYield }, lines, recipeYield)
  batchRecipesOf(venue).set(id, recipe)
  // Recipe and ingredient must carry the same yield, as reading a batch recipe takes it from the
  // ingredient.
  changeIngredient(venue, id, { batchYield: recipeYield })
  menuChanged(call)
}

export const recipeEditingEndpoints: Endpoint[] = [
  staff('GET', '/menu/items/:id/recipe', (call) => {
    const { id } = findDish(call.venue, call.params.id).item
    const recipe = dishRecipesOf(call.venue).get(id) ?? unwritten
    return shown(call, recipe, recipe.recipeYield)
  }),
  recipeEditors('PUT', '/menu/items/:id/recipe', saveDishRecipe),

  staff('GET', '/ingredients/:id/recipe', (call) => {
    const { id, batchYield } = findIngredient(call.venue, call.params.id)
    return shown(call, batchRecipesOf(call.venue).get(id) ?? unwritten, batchYield)
  }),
  recipeEditors('PUT', '/ingredients/:id/recipe', saveBatchRecipe),

  staff('GET', '/menu/items/:id/portions', ({ venue, params }): RecipePortions => {
    const { item } = findDish(venue, params.id)
    const limit = limitOf(venue, item, freeGoods(venue))
    const ingredient = ingredientsOf(venue).get(limit?.ingredientId ?? '')
    // The limiting ingredient is named only when there is a limit and its ingredient is still in
    // the list.
    return {
      portions: portionCounter(venue)(item),
      limiting:
        limit && ingredient
          ? { name: limit.name, available: limit.available, unit: ingredient.unit }
          : null,
    }
  }),

  staff('GET', '/menu/items/:id/recipe/history', ({ venue, params }): RecipeHistoryEntry[] =>
    (dishRecipesOf(venue).get(params.id ?? '')?.history ?? []).map(({ lines, ...version }) => ({
      ...version,
      lines: lines.length,
    })),
  ),

  recipeEditors('POST', '/menu/items/:id/recipe/restore/:versionId', (call) => {
    const { venue, params } = call
    const recipe = dishRecipesOf(venue).get(findItem(venue, params.id).id) ?? unwritten
    const version = recipe.history.find(({ id }) => id === params.versionId)
    if (!version) throw new Refusal(404, 'NOT_FOUND')
    const { lines, recipeYield } = version
    // Only the version's own content goes in, so no version number sent by the client takes part
    // in the check. The restored state becomes a new entry on top, and the old entry stays where
    // it was.
    const body = { lines, recipeYield }
    const restored = rewritten({ ...call, body }, recipe, lines, recipeYield)
    dishRecipesOf(venue).set(params.id ?? '', restored)
    menuChanged(call)
    stockChanged(call)
  }),
]
