/*
 * Turns a stored dish into the plain values of a form, and those into the body that is sent. On
 * the way in each gap gets a default, so a new dish is just a form made from nothing but its
 * category. On the way out texts are trimmed, empty lists become null, and some fields are sent
 * only where they apply.
 */
import type { MenuItem, MenuItemInput, RecommendBoost } from '../editor/records'
import type { ChannelOverrides } from '../salesChannels'

/** A dish as its form holds it: an empty text or list says that there is none. */
export interface ItemForm {
  name: string
  shortName: string
  description: string
  /** Null until somebody has typed one. */
  price: number | null
  prepTimeMinutes: number | null
  categoryId: string
  prepStationId: string
  isBatch: boolean
  excludeFromPromotions: boolean
  recommendBoost: RecommendBoost
  /** Empty: its category's. */
  vatCode: string
  productId: string
  isAlcohol: boolean
  allergens: string[]
  tags: string[]
  isAvailable: boolean
  portionsDisabled: boolean
  /**
   * Null where the dish has no exceptions of its own.
   */
  channelOverrides: ChannelOverrides | null
  minOrderQty: number | null
}

export function newItemForm(categoryId: string): ItemForm {
  return itemForm({ categoryId })
}

export function itemForm(item: Partial<MenuItem>): ItemForm {
  // The lists are copied, so that ticking a tag in the form doesn't change the dish in the menu. A
  // stored minimum of 0 means none and becomes null.
  return {
    name: item.name ?? '',
    shortName: item.shortName ?? '',
    description: item.description ?? '',
    price: item.price ?? null,
    prepTimeMinutes: item.prepTimeMinutes ?? null,
    categoryId: item.categoryId ?? '',
    prepStationId: item.prepStationId ?? '',
    isBatch: item.prepMode === 'batch',
    excludeFromPromotions: item.excludeFromPromotions ?? false,
    recommendBoost: item.recommendBoost ?? 'auto',
    vatCode: item.vatCode ?? '',
    productId: item.productId ?? '',
    isAlcohol: item.isAlcohol ?? false,
    allergens: [...(item.allergens ?? [])],
    tags: [...(item.tags ?? [])],
    isAvailable: item.isAvailable ?? true,
    portionsDisabled: item.portionsDisabled ?? false,
    channelOverrides: item.channelOverrides ?? null,
    minOrderQty: item.minOrderQty || null,
  }
}

/** What is sent of it. */
export function itemInput(
  form: ItemForm,
  { isNew, hasChannels }: { isNew: boolean; hasChannels: boolean },
): MenuItemInput {
  // Taken out of the rest because they are sent under another name or only on a condition.
  const { isBatch, recommendBoost, channelOverrides, prepTimeMinutes, ...fields } = form
  // A minimum below 2 is none: empty, 1 and 2.5 are all sent as 0, while 3 stays 3.
  const least = form.minOrderQty ?? 0
  // The plain fields come first, so that the cleaned ones after them win. A condition that is
  // false spreads nothing, which leaves its key out of the body altogether.
  return {
    ...fields,
    name: form.name.trim(),
    shortName: form.shortName.trim(),
    description: form.description.trim(),
    price: form.price ?? 0,
    allergens: form.allergens.length ? form.allergens : null,
    tags: form.tags.length ? form.tags : null,
    prepMode: isBatch ? 'batch' : 'to_order',
    minOrderQty: Number.isInteger(least) && least >= 2 ? least : 0,
    ...(Number.isInteger(prepTimeMinutes) && { prepTimeMinutes }),
    ...(hasChannels && { channelOverrides }),
    ...(!isNew && { recommendBoost }),
  }
}
