/*
 * Decides who may change recipes, by two switches that each venue keeps and its owner sets.
 * mayEditRecipes reads them afresh on each call, so a change applies from the next request on.
 * Other modules either ask it directly or wrap their endpoints in recipeEditors.
 */
import type { RecipeAccess } from '../../src/recipes/records.ts'
import { runsVenue } from '../../src/core/session/roles.ts'
import { staff, staffWho, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { owners, hasRole } from '../venue/rights.ts'

const accessOf = stateOf((_venue: Venue): RecipeAccess => ({
  kitchenCanEdit: true,
  barCanEdit: true,
}))

/** Cooks, bartenders and managers change recipes as long as the owner lets them. */
export function mayEditRecipes(call: StaffCall): boolean {
  // The owner passes whatever the switches say. Managers go with the kitchen switch: when it is
  // off and the bar's is on, a bartender may edit while a cook may not.
  const { kitchenCanEdit, barCanEdit } = accessOf(call.venue)
  if (call.role === 'owner') return true
  if (kitchenCanEdit && (runsVenue(call.role) || hasRole(call, 'kitchen'))) return true
  return barCanEdit && hasRole(call, 'bar')
}

export const recipeEditors = staffWho(mayEditRecipes, 'RECIPE_EDIT_BLOCKED')

export const recipeAccessEndpoints: Endpoint[] = [
  staff('GET', '/menu/recipe-access', ({ venue }) => accessOf(venue)),

  owners<Partial<RecipeAccess>>('PATCH', '/menu/recipe-access', ({ body, venue }) => {
    // Picks the two known fields, so nothing else from the body gets stored. Comparing with
    // undefined lets false through, which is how a switch is turned off.
    const { kitchenCanEdit, barCanEdit } = body
    return Object.assign(
      accessOf(venue),
      kitchenCanEdit !== undefined && { kitchenCanEdit },
      barCanEdit !== undefined && { barCanEdit },
    )
  }),
]
