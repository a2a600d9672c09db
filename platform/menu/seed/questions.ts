import type { MenuOption, OptionGroup } from '../../../src/menu/editor/records.ts'
import { idOf } from '../../seed/idOf.ts'
import type { RecipeLineInput } from '../../../src/recipes/records.ts'
import { seedDishRecipes } from '../../recipes/seed/recipes.ts'
import type { MenuItem } from '../records.ts'
import { extraGoods } from './extraGoods.ts'
import { optionLooks } from './optionLooks.ts'

/** Answers with what each adds to the price. */
type Answers = Record<string, number>

interface Rules {
  required?: boolean
  /** Served with this unless somebody says otherwise. */
  usual?: string
  min?: number
  max?: number
  /** That many extras are included in the price. */
  free?: number
}

/** One answer at most, exactly one when it is required. */
export function pickOne(owner: string, name: string, answers: Answers, rules: Rules = {}) {
  return question(owner, name, 'single', answers, rules)
}

export function pickSeveral(owner: string, name: string, answers: Answers, rules: Rules = {}) {
  return question(owner, name, 'multi', answers, rules)
}

function question(
  owner: string,
  name: string,
  selectionType: OptionGroup['selectionType'],
  answers: Answers,
  { required = false, usual, min, max, free }: Rules,
): OptionGroup {
  const id = idOf(owner, name)
  return {
    id,
    name,
    selectionType,
    required,
    ...(min && { minSelect: min }),
    ...(max && { maxSelect: max }),
    ...(free && { freeCount: free }),
    options: Object.entries(answers).map(([answer, priceDelta]) => ({
      id: idOf(id, answer),
      name: answer,
      priceDelta,
      isDefault: answer === usual,
      isActive: true,
      ...(answer in optionLooks && { photoId: answer }),
      ...(answer in extraGoods && {
        ingredients: [{ ingredientId: idOf(answer), quantity: extraGoods[answer] ?? 0 }],
      }),
    })),
  }
}

/** A bottle holds five glasses; a pizza grows with its surface. */
function sizeOf(answer: string): number {
  const [, size, unit] = /(\d+) (cm|ml)/.exec(answer) ?? []
  return unit === 'cm' ? Number(size) ** 2 : Number(size)
}

/** What a larger one takes beyond the usual portion. */
function moreOf(dishId: string, times: number): RecipeLineInput[] {
  const { lines = [] } = new Map(seedDishRecipes()).get(dishId) ?? {}
  return lines.map(({ ingredientId, quantity }) => {
    return { ingredientId, quantity: Math.round(quantity * (times - 1)) }
  })
}

/** Each size has a whole price of its own, such as a glass and a bottle. */
export function pickPriced(owner: string, name: string, prices: Answers, usual: string) {
  const group = question(owner, name, 'single', prices, { required: true, usual })
  const options = group.options.map((option): MenuOption => {
    const priced = { ...option, price: option.priceDelta, priceDelta: 0 }
    if (option.isDefault) return priced
    return { ...priced, ingredients: moreOf(owner, sizeOf(option.name) / sizeOf(usual)) }
  })
  return { ...group, options }
}

/** What a guest may leave out. */
export function leaveOut(owner: string, ingredients: readonly string[]): OptionGroup {
  const group = question(owner, 'Składniki', 'multi', {}, {})
  const options = ingredients.map((name) => ({
    id: idOf(group.id, name),
    name,
    priceDelta: 0,
    isDefault: false,
    isActive: true,
    // Grilled or not, it is the same cheese that stays in the fridge.
    removesIngredientId: idOf(name.replace('grillowany ', '')),
  }))
  return { ...group, kind: 'composition', options }
}

/** A course of a set menu, with the extra price of its dearer dishes. */
export function course(
  owner: string,
  name: string,
  dishes: readonly MenuItem[],
  surcharges: Answers = {},
): OptionGroup {
  const group = question(owner, name, 'single', {}, { required: true })
  const options = dishes.map((dish) => ({
    id: idOf(group.id, dish.name),
    name: dish.name,
    priceDelta: surcharges[dish.name] ?? 0,
    isDefault: false,
    isActive: true,
    menuItemRefId: dish.id,
  }))
  return { ...group, options }
}
