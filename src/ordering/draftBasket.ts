import { computed, toValue, type MaybeRefOrGetter, type Ref } from 'vue'
import { sumMoney } from '@/core/money'
import type {
  MenuBoardCategory,
  MenuBoardItem,
  MenuOption,
  OptionGroup,
  PortionSize,
} from '@/menu/records'
import { newDraftLine, nextLineUid, sentLines, toOrderLine } from './draftLines'
import { unitPrice } from './optionPrices'
import { defaultOptionIds, hasDefaultOptions, isSetItem, isSetSlotGroup } from './optionRules'
import type { DraftLine, OrderLineInput } from './records'

/** One course of a set menu, with what it may be. */
interface SetSlot {
  id: string
  name: string
  choices: string[]
  picked: string
}

/**
 * The waiter's order before it is sent. The list of lines belongs to the caller and is changed in
 * place, so that several dishes can join it in one go, also through a component's two-way value.
 */
export function useDraftBasket(
  categories: MaybeRefOrGetter<readonly MenuBoardCategory[]>,
  draft: Ref<DraftLine[]>,
  /** Minutes by which the whole order is put off; it counts before the lines' own delays. */
  orderDelay: MaybeRefOrGetter<number> = 0,
  /** By line: so many may be ordered already, and can't be taken off here. */
  held: MaybeRefOrGetter<ReadonlyMap<number, number> | undefined> = undefined,
) {
  const items = computed(() => toValue(categories).flatMap((category) => category.items))
  const itemById = computed(() => new Map(items.value.map((item) => [item.id, item])))
  const optionById = computed(() => {
    const options = items.value.flatMap(groupsOf).flatMap((group) => group.options)
    return new Map(options.map((option): [string, MenuOption] => [option.id, option]))
  })

  /** The line of each dish that taps count up and down. */
  const plainLines = computed(() => {
    const lines = new Map<string, DraftLine>()
    for (const line of draft.value) {
      if (!lines.has(line.menuItemId) && isPlain(line)) lines.set(line.menuItemId, line)
    }
    return lines
  })

  const counts = computed(() => {
    const byDish = new Map<string, number>()
    for (const { menuItemId, qty } of draft.value) {
      byDish.set(menuItemId, (byDish.get(menuItemId) ?? 0) + qty)
    }
    return byDish
  })

  function sizeName(menuItemId: string, factor: number): string {
    const item = itemById.value.get(menuItemId)
    const size = sizesOf(item).find((one) => Math.abs(one.factor - factor) < 0.001)
    return size && size.factor !== 1 ? size.name : ''
  }

  function priceOf(menuItemId: string, optionIds: readonly string[], factor = 1): number {
    const item = itemById.value.get(menuItemId)
    return item ? unitPrice(item, optionIds, factor) : 0
  }

  function linePrice({ menuItemId, optionIds, portionFactor }: DraftLine): number {
    return priceOf(menuItemId, optionIds, portionFactor)
  }

  function lineOptionNames({ menuItemId, optionIds, portionFactor }: DraftLine): string {
    const names = optionIds.map((id) => {
      const option = optionById.value.get(id)
      return option?.removesIngredientId ? `− ${option.name}` : option?.name
    })
    return [sizeName(menuItemId, portionFactor), ...names].filter(Boolean).join(', ')
  }

  function isPlain(line: DraftLine): boolean {
    if (line.portionFactor !== 1 || line.delayMinutes || line.note.trim()) return false
    return hasDefaultOptions(itemById.value.get(line.menuItemId), line.optionIds)
  }

  const plainLine = (menuItemId: string) => plainLines.value.get(menuItemId)
  const dq = (menuItemId: string) => plainLine(menuItemId)?.qty ?? 0
  /** How many are ordered of a dish, whatever their options. */
  const countOf = (menuItemId: string) => counts.value.get(menuItemId) ?? 0

  /** Taps change the plain line alone; lines with wishes of their own stay as they are. */
  function setQty(menuItemId: string, qty: number) {
    const line = plainLine(menuItemId)
    const whole = wholeQty(qty)
    if (line) setLineQty(line.uid, whole)
    else if (whole > 0) {
      const optionIds = defaultOptionIds(itemById.value.get(menuItemId))
      draft.value.push(newDraftLine({ menuItemId, qty: whole, optionIds }))
    }
  }

  function setLineQty(uid: number, qty: number) {
    const index = draft.value.findIndex((line) => line.uid === uid)
    const line = draft.value[index]
    if (!line) return
    const whole = Math.max(wholeQty(qty), toValue(held)?.get(uid) ?? 0)
    if (whole > 0) line.qty = whole
    else draft.value.splice(index, 1)
  }

  /** One line for each piece, so that each can have its own wishes. */
  function splitLine({ uid }: DraftLine) {
    const index = draft.value.findIndex((line) => line.uid === uid)
    const line = draft.value[index]
    if (!line || line.qty < 2) return
    const pieces = Array.from({ length: line.qty }, () => ({
      ...line,
      uid: nextLineUid(),
      qty: 1,
      optionIds: [...line.optionIds],
    }))
    draft.value.splice(index, 1, ...pieces)
  }

  const draftLines = computed(() =>
    sentLines(draft.value).map((line): OrderLineInput => {
      const delayMinutes = toValue(orderDelay) || line.delayMinutes
      return { ...toOrderLine(line), ...(delayMinutes > 0 && { delayMinutes }) }
    }),
  )

  const draftCount = computed(() => draft.value.reduce((count, line) => count + line.qty, 0))
  const draftTotal = computed(() => sumMoney(draft.value.map((line) => linePrice(line) * line.qty)))

  return {
    itemById,
    optionById,
    sizesOf,
    groupsOf,
    setSlotsOf,
    isSetItem,
    sizeName,
    priceOf,
    linePrice,
    lineOptionNames,
    isPlain,
    plainLine,
    dq,
    countOf,
    setQty,
    setLineQty,
    splitLine,
    draftLines,
    draftCount,
    draftTotal,
  }
}

export type DraftBasket = ReturnType<typeof useDraftBasket>

function sizesOf(item: MenuBoardItem | undefined): PortionSize[] {
  return item?.portionSizes ?? []
}

function groupsOf(item: MenuBoardItem | undefined): OptionGroup[] {
  return item?.optionGroups ?? []
}

export function setSlotsOf(item: MenuBoardItem | undefined): SetSlot[] {
  return groupsOf(item)
    .filter(isSetSlotGroup)
    .map(({ id, name, options }) => ({
      id,
      name,
      choices: options.map((option) => option.name),
      picked: (options.find((option) => option.isDefault) ?? options[0])?.name ?? '',
    }))
}

function wholeQty(qty: number): number {
  return Math.max(0, Math.floor(qty))
}
