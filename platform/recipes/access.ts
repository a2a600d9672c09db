import type { RecipeAccess } from '../../src/recipes/records.ts'
import { runsVenue } from '../../src/core/session/roles.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { checkOwner, hasRole } from '../venue/access.ts'

const accessOf = stateOf((_venue: Venue): RecipeAccess => ({
  kitchenCanEdit: true,
  barCanEdit: true,
}))

/** Cooks, bartenders and managers change recipes as long as the owner lets them. */
export function mayEditRecipes(call: StaffCall): boolean {
  const { kitchenCanEdit, barCanEdit } = accessOf(call.venue)
  if (call.role === 'owner') return true
  if (kitchenCanEdit && (runsVenue(call.role) || hasRole(call, 'kitchen'))) return true
  return barCanEdit && hasRole(call, 'bar')
}

export function checkEditsRecipes(call: StaffCall) {
  if (!mayEditRecipes(call)) throw new Refusal(403, 'RECIPE_EDIT_BLOCKED')
}

export const recipeAccessEndpoints: Endpoint[] = [
  staff('GET', '/menu/recipe-access', ({ venue }) => accessOf(venue)),

  staff<Partial<RecipeAccess>>('PATCH', '/menu/recipe-access', (call) => {
    checkOwner(call)
    const { kitchenCanEdit, barCanEdit } = call.body
    return Object.assign(
      accessOf(call.venue),
      kitchenCanEdit !== undefined && { kitchenCanEdit },
      barCanEdit !== undefined && { barCanEdit },
    )
  }),
]
