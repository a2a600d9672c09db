import type {
  PackagingAiGroup,
  PackagingAiInput,
  PackagingAiItem,
  PackagingAiResult,
} from './records'

/** What the owner ticks of a proposal: products and groups by their places in it. */
export interface PackagingTicks {
  products: readonly boolean[]
  groups: readonly boolean[]
  bag: boolean
}

const units = ['szt', 'rolka', 'opak']

/** What of a group is left to pack a dish in. */
export function keptItems(
  { items }: Pick<PackagingAiGroup, 'items'>,
  { products }: Pick<PackagingTicks, 'products'>,
): PackagingAiItem[] {
  return items.filter(({ productIndex }) => products[productIndex])
}

/** The groups that will be packed as proposed. */
export function linkedGroups({ groups }: PackagingAiResult, ticks: PackagingTicks) {
  return groups.filter((group, index) => ticks.groups[index] && keptItems(group, ticks).length > 0)
}

/** What is left of the proposal, its products counted anew. */
export function packagingInput(result: PackagingAiResult, ticks: PackagingTicks): PackagingAiInput {
  const kept = [...result.products.keys()].filter((index) => ticks.products[index])
  const renumber = ({ productIndex, qty }: PackagingAiItem) => {
    return { productIndex: kept.indexOf(productIndex), qty }
  }
  const { bag } = result
  return {
    products: result.products
      .filter((_, index) => ticks.products[index])
      .map(({ productId, name, unit }) => ({
        ...(productId && { productId }),
        name,
        unit: units.includes(unit) ? unit : 'szt',
      })),
    groups: linkedGroups(result, ticks).map((group) => ({
      categoryId: group.categoryId,
      items: keptItems(group, ticks).map(renumber),
    })),
    ...(bag && ticks.bag && ticks.products[bag.productIndex] && { bag: renumber(bag) }),
  }
}
