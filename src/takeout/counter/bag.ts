import { computed, type Ref } from 'vue'
import { useLabels, type Labels } from '@/core/i18n/labels'
import type { MenuBoardItem } from '@/menu/records'
import { nextLineUid } from '@/ordering/draftLines'
import { unitPrice } from '@/ordering/optionPrices'
import type { BagLine } from './records'

type Choice = Partial<Pick<BagLine, 'optionIds' | 'portionFactor' | 'note'>>

function makeBagLine(
  labels: Pick<Labels, 'CFG_WITHOUT'>,
  item: MenuBoardItem,
  qty: number,
  choice: Choice = {},
): BagLine {
  const { optionIds = [], portionFactor = 1, note = '' } = choice
  const options = item.optionGroups?.flatMap((group) => group.options) ?? []
  const size = item.portionSizes?.find(({ factor }) => Math.abs(factor - portionFactor) < 0.001)
  return {
    uid: nextLineUid(),
    menuItemId: item.id,
    name: item.name,
    qty,
    optionIds: [...optionIds],
    optionNames: options
      .filter(({ id }) => optionIds.includes(id))
      .map(({ name, removesIngredientId }) =>
        removesIngredientId ? `${labels.CFG_WITHOUT} ${name}` : name,
      ),
    portionFactor,
    portionName: size && size.factor !== 1 ? size.name : undefined,
    note,
    unitPrice: unitPrice(item, optionIds, portionFactor),
    packaging: item.packagingPrice || undefined,
  }
}

/** Nothing about the dish was chosen, so that one more of it is the same line. */
function isPlainLine({ portionFactor, optionIds, note }: BagLine): boolean {
  return portionFactor === 1 && optionIds.length === 0 && note.trim() === ''
}

/** What the menu does to a bag. No dish is sold beyond its portions, unless stock doesn't matter. */
export function useBag(
  bag: Ref<BagLine[]>,
  itemById: () => ReadonlyMap<string, MenuBoardItem>,
  ignoreStock: () => boolean,
) {
  const labels = useLabels()
  const counts = computed(() => {
    const byItem = new Map<string, number>()
    for (const { menuItemId, qty } of bag.value) {
      byItem.set(menuItemId, (byItem.get(menuItemId) ?? 0) + qty)
    }
    return byItem
  })
  const countOf = (id: string) => counts.value.get(id) ?? 0

  /** How many more there may be, beside the line that is being changed. */
  function roomFor({ id, portions }: MenuBoardItem, line?: BagLine): number {
    if (ignoreStock() || portions === null) return Infinity
    return Math.max(0, portions - countOf(id) + (line?.qty ?? 0))
  }

  function isBlocked(item: MenuBoardItem | undefined): boolean {
    return !item || (item.portions === 0 && !ignoreStock())
  }

  const lineOf = (uid: number) => bag.value.find((line) => line.uid === uid)
  const plainLine = (id: string) =>
    bag.value.find((line) => line.menuItemId === id && isPlainLine(line))

  function setQty(line: BagLine, qty: number) {
    const item = itemById().get(line.menuItemId)
    const most = item ? roomFor(item, line) : Infinity
    const next = Math.max(0, Math.min(Math.floor(qty), most))
    if (next > 0) line.qty = next
    else bag.value.splice(bag.value.indexOf(line), 1)
  }

  /** Gives the line that holds the dish now, or nothing when there is no portion left. */
  function add(item: MenuBoardItem, qty: number, choice?: Choice): number | undefined {
    const possible = Math.min(qty, roomFor(item))
    if (isBlocked(item) || possible <= 0) return undefined
    const line = makeBagLine(labels, item, possible, choice)
    const same = isPlainLine(line) ? plainLine(item.id) : undefined
    if (same) same.qty += possible
    else bag.value.push(line)
    return (same ?? line).uid
  }

  /** One less: a plain one first, else of what was chosen last. */
  function takeOne(id: string) {
    const line = plainLine(id) ?? bag.value.findLast(({ menuItemId }) => menuItemId === id)
    if (line) setQty(line, line.qty - 1)
  }

  return { countOf, roomFor, isBlocked, lineOf, setQty, add, takeOne }
}

export type Bag = ReturnType<typeof useBag>
