import type {
  BaseProposal,
  BaseProposalLine,
  BaseUnit,
  DishProposal,
  GeneratedDishes,
  RecipeBook,
} from '../records'

/** What people have ticked is saved. */
type Ticked<Proposal> = Proposal & { ticked: boolean }

/** People may clear a quantity while they put it right. */
type DishLine = Omit<DishProposal['lines'][number], 'quantity'> & { quantity: number | null }
export type ProposedDish = Ticked<Omit<DishProposal, 'lines'> & { lines: DishLine[] }>

export interface DishProposalGroup {
  categoryId: string
  category: string
  dishes: ProposedDish[]
  resale: Ticked<GeneratedDishes['resale'][number]>[]
  /** The assistant was asked in vain. */
  failed: boolean
  /** So many dishes it had nothing to say of. */
  silent: number
}

/** Whether there is a recipe, and it says how much of everything. */
export function hasQuantities(lines: readonly { quantity: number | null }[]): boolean {
  return lines.length > 0 && lines.every(({ quantity }) => (quantity ?? 0) > 0)
}

export function isBaseComplete({ name, lines }: BaseProposal): boolean {
  return !!name.trim() && hasQuantities(lines)
}

export function isDishComplete({ lines }: Pick<ProposedDish, 'lines'>): boolean {
  return hasQuantities(lines)
}

export interface CategoryGap {
  id: string
  name: string
  /** So many of its dishes have no recipe. */
  missing: number
}

/** What there is to do in each category; at a station, among its own dishes. */
export function missingByCategory(
  book: RecipeBook | null,
  stationItemIds?: readonly string[] | null,
): CategoryGap[] {
  const isOurs = (id: string) => !stationItemIds || stationItemIds.includes(id)
  return (book?.categories ?? []).map(({ id, name, items }) => ({
    id,
    name,
    missing: items.filter((item) => !item.isResale && !item.lines.length && isOurs(item.id)).length,
  }))
}

/** The other bases without this one. They name each other by their places, which move up. */
export function withoutBase(bases: readonly BaseProposal[], removed: number): BaseProposal[] {
  const moved = (line: BaseProposalLine): BaseProposalLine =>
    (line.baseIndex ?? -1) > removed ? { ...line, baseIndex: (line.baseIndex ?? 0) - 1 } : line
  return bases
    .filter((_, index) => index !== removed)
    .map((base) => ({
      ...base,
      lines: base.lines.filter(({ baseIndex }) => baseIndex !== removed).map(moved),
    }))
}

interface ProposedGood {
  ingredientId?: string | null
  baseIndex?: number | null
  name: string
}

/** Only the assistant knows it so far: it is created along with the recipe. */
export function isNewGood({ ingredientId, baseIndex }: ProposedGood): boolean {
  return !ingredientId && typeof baseIndex !== 'number'
}

/** What will be created, each once. */
export function newGoods(lines: readonly ProposedGood[]): string[] {
  return [...new Set(lines.filter(isNewGood).map(({ name }) => name.trim()))]
}

export function knownUnit(unit: string): BaseUnit {
  return unit === 'ml' || unit === 'pcs' ? unit : 'g'
}

/** What one tap of plus adds to a proposed quantity. */
export function proposalStep(unit: string): number {
  return unit === 'pcs' ? 1 : 10
}

/** A base as it is sent. */
export function baseBody({ name, unit, batchYield, lines }: BaseProposal) {
  return {
    name: name.trim(),
    unit,
    batchYield: batchYield && batchYield > 0 ? batchYield : null,
    lines: lines.map((line) => ({
      ...(line.ingredientId && { ingredientId: line.ingredientId }),
      ...(typeof line.baseIndex === 'number' && { baseIndex: line.baseIndex }),
      name: line.name,
      quantity: Number(line.quantity),
      unit: knownUnit(line.unit),
    })),
  }
}
