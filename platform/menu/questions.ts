import type { MenuOption, OptionGroup } from '../../src/menu/editor/records.ts'
import type { MenuOption as SoldOption, OptionGroup as SoldGroup } from '../../src/menu/records.ts'
import { ingredientsOf } from '../recipes/ingredients.ts'
import { dishRecipesOf } from '../recipes/recipes.ts'
import type { Venue } from '../server/world.ts'
import { isOnCard, type Dish } from './menu.ts'

/** Everything that is asked when the dish is ordered: its own questions, then its category's. */
export function questionsOf(venue: Venue, { category, item }: Dish): SoldGroup[] {
  return [...item.optionGroups, ...category.optionGroups]
    .map((group) => ({
      ...group,
      required: group.required ?? false,
      options: offered(venue, group, item.id).map((option) => soldOption(venue, option)),
    }))
    .filter(({ options }) => options.length > 0)
}

/** Guests leave out only what the recipe holds, and choose only from dishes still on the card. */
function offered(venue: Venue, { kind, options }: OptionGroup, menuItemId: string): MenuOption[] {
  const recipe = kind === 'composition' ? dishRecipesOf(venue).get(menuItemId)?.lines : undefined
  return options.filter(({ isActive, removesIngredientId, menuItemRefId }) => {
    if (!isActive) return false
    if (menuItemRefId) return isOnCard(venue, menuItemRefId)
    if (kind !== 'composition') return true
    return recipe?.some(({ ingredientId }) => ingredientId === removesIngredientId) ?? false
  })
}

function soldOption(venue: Venue, option: MenuOption): SoldOption {
  const { id, name, priceDelta, price, isDefault, menuItemRefId, removesIngredientId } = option
  return {
    id,
    name,
    priceDelta,
    price,
    isDefault,
    menuItemRefId,
    removesIngredientId,
    photo: option.photoId || addedIngredient(venue, option)?.thumbUrl ? true : undefined,
  }
}

/** An answer without a photo of its own shows what it adds. */
export function addedIngredient(venue: Venue, { ingredients = [] }: MenuOption) {
  const added = ingredients.find(({ quantity }) => quantity > 0)
  return added && ingredientsOf(venue).get(added.ingredientId)
}
