import type { SalesChannel } from '@/core/session/channels'
import type {
  BulkGroupChange,
  BulkItemChange,
  MenuBulkCategory,
  MenuBulkData,
  MenuBulkItem,
  MenuBulkPatch,
} from './records'
import { setChannelOverride } from '../salesChannels'
import { withCategoryAnswer, withOwnAnswer } from './answerRules'

/** Channels that were switched on or off; the others stay as they are, whoever changes them. */
type Switched = Partial<Record<SalesChannel, boolean>>

export type CategoryAnswer = Omit<BulkGroupChange, 'categoryId' | 'channelsOff'> & {
  channels?: Switched
}
export type DishAnswer = Omit<BulkItemChange, 'itemId' | 'channelOverrides'> & {
  channels?: Switched
}

type GroupChange = Omit<BulkGroupChange, 'categoryId'>
type ItemChange = Omit<BulkItemChange, 'itemId'>

/** A dish as it will be once everything is saved. */
export interface ShownDish extends MenuBulkItem {
  /** Something of it isn't saved yet. */
  changed?: boolean
  /** What of that was said for it alone. */
  exception?: DishAnswer
}

export interface ShownCategory extends MenuBulkCategory {
  items: ShownDish[]
}

type Answers = ReadonlyMap<string, CategoryAnswer>
type Exceptions = ReadonlyMap<string, DishAnswer>

/** What is sent for a category. */
function groupChange(
  { channelsOff }: MenuBulkCategory,
  { channels, ...answers }: CategoryAnswer,
): GroupChange {
  if (!channels) return answers
  const others = channelsOff.filter((channel) => channels[channel] === undefined)
  const off = Object.entries(channels).flatMap(([channel, on]) => {
    return on ? [] : [channel as SalesChannel]
  })
  return { ...answers, channelsOff: [...others, ...off] }
}

/** What is sent for a dish, whose category has had its answer. */
function itemChange(
  { channelOverrides }: MenuBulkItem,
  channelsOff: readonly SalesChannel[],
  { channels, ...answers }: DishAnswer,
): ItemChange {
  if (!channels) return answers
  const overrides = Object.entries(channels).reduce(
    (map, [channel, on]) => setChannelOverride(map, channelsOff, channel as SalesChannel, on),
    channelOverrides,
  )
  return { ...answers, channelOverrides: overrides }
}

/** What is sent to save the answers; those for records that are gone by now have nowhere to go. */
export function bulkPatch(
  { categories, basicVat }: MenuBulkData,
  groups: Answers,
  dishes: Exceptions,
): MenuBulkPatch {
  const patch: MenuBulkPatch = { groups: [], items: [] }
  for (const [categoryId, answer] of groups) {
    const category = categories.find(({ id }) => id === categoryId)
    if (category) patch.groups.push({ categoryId, ...groupChange(category, answer) })
  }
  for (const [itemId, answer] of dishes) {
    const category = categories.find(({ items }) => items.some(({ id }) => id === itemId))
    const item = category?.items.find(({ id }) => id === itemId)
    if (!category || !item) continue
    const change = patch.groups.find(({ categoryId }) => categoryId === category.id)
    const answered = change
      ? withCategoryAnswer(item, item.isResale, category, change, basicVat)
      : item
    const channelsOff = change?.channelsOff ?? category.channelsOff
    patch.items.push({ itemId, ...itemChange(answered, channelsOff, answer) })
  }
  return patch
}

/** Gives the same object again as long as nothing has changed of what it is made from. */
function remembered<Source extends object, Parts extends readonly unknown[], Made>(
  make: (source: Source, ...parts: Parts) => Made,
) {
  const last = new WeakMap<Source, { parts: Parts; made: Made }>()
  return (source: Source, ...parts: Parts): Made => {
    const before = last.get(source)
    if (before && parts.every((part, index) => part === before.parts[index])) return before.made
    const made = make(source, ...parts)
    last.set(source, { parts, made })
    return made
  }
}

/**
 * The menu as it will be once the answers are saved, by the rules with which the server stores them.
 * A dish that an answer doesn't concern stays the same object, so that its row isn't drawn again.
 */
export function createBulkView() {
  const groupOf = remembered((category: MenuBulkCategory, answer?: CategoryAnswer) =>
    answer ? groupChange(category, answer) : undefined,
  )

  const dishOf = remembered(
    (
      item: MenuBulkItem,
      category: MenuBulkCategory,
      change: GroupChange | undefined,
      answer: DishAnswer | undefined,
      basicVat: string,
    ): ShownDish => {
      const answered: ShownDish = change
        ? { ...withCategoryAnswer(item, item.isResale, category, change, basicVat), changed: true }
        : item
      if (!answer) return answered
      const channelsOff = change?.channelsOff ?? category.channelsOff
      const own = itemChange(answered, channelsOff, answer)
      return { ...withOwnAnswer(answered, own, basicVat), changed: true, exception: answer }
    },
  )

  const categoryOf = remembered(
    (
      category: MenuBulkCategory,
      change: GroupChange | undefined,
      ...items: ShownDish[]
    ): ShownCategory => ({
      ...category,
      vatCode: (change?.vatCode ?? category.vatCode) || null,
      channelsOff: change?.channelsOff ?? category.channelsOff,
      items,
    }),
  )

  return (
    category: MenuBulkCategory,
    groups: Answers,
    dishes: Exceptions,
    basicVat: string,
  ): ShownCategory => {
    const change = groupOf(category, groups.get(category.id))
    const items = category.items.map((item) =>
      dishOf(item, category, change, dishes.get(item.id), basicVat),
    )
    return categoryOf(category, change, ...items)
  }
}
