import type { MenuCategory, MenuItem, MenuSet } from '../editor/records'

/** A set menu as its dialog holds it. */
interface SetForm {
  name: string
  /** Null until somebody has typed one. */
  price: number | null
  categoryId: string
  slots: SlotForm[]
}

export interface SlotForm {
  /** Tells the slots of the screen apart: a stored one by its place, so that equal sets fill equal forms. */
  key: string
  name: string
  /** The dishes from which the guest takes one. */
  picked: string[]
  /** By dish; an emptied field is null. */
  surcharges: Record<string, number | null>
}

let lastKey = 0

export function newSlot(): SlotForm {
  return { key: `new${++lastKey}`, name: '', picked: [], surcharges: {} }
}

const firstSlot = (): SlotForm => ({ ...newSlot(), key: '0' })

export function newSetForm(categoryId = ''): SetForm {
  return { name: '', price: null, categoryId, slots: [firstSlot()] }
}

export function setForm({ name, price, categoryId, slots }: MenuSet): SetForm {
  const filled = slots.map((slot, index) => ({
    key: String(index),
    name: slot.name,
    picked: slot.choices.map(({ menuItemId }) => menuItemId),
    surcharges: Object.fromEntries(
      slot.choices.flatMap(({ menuItemId, surcharge }) =>
        surcharge ? [[menuItemId, surcharge]] : [],
      ),
    ),
  }))
  return { name, price, categoryId, slots: filled.length ? filled : [firstSlot()] }
}

export function setInput({ name, price, categoryId, slots }: SetForm): MenuSet {
  return {
    categoryId,
    name: name.trim(),
    price: price ?? 0,
    slots: slotsInput(slots),
  }
}

export function slotsInput(slots: readonly SlotForm[]): MenuSet['slots'] {
  return slots.map((slot) => ({
    name: slot.name.trim(),
    choices: slot.picked.map((menuItemId) => {
      const surcharge = slot.surcharges[menuItemId]
      return { menuItemId, ...(surcharge && { surcharge }) }
    }),
  }))
}

/** The slot with these dishes; a surcharge goes with its dish. */
export function withDishes(slot: SlotForm, picked: readonly string[]): SlotForm {
  const kept = Object.entries(slot.surcharges).filter(([id]) => picked.includes(id))
  return { ...slot, picked: [...picked], surcharges: Object.fromEntries(kept) }
}

/** How many of its dishes say what they cost more, be it nothing. */
export function surchargeCount({ picked, surcharges }: SlotForm): number {
  return picked.filter((id) => typeof surcharges[id] === 'number').length
}

export interface ChoiceCategory {
  id: string
  name: string
  dishes: MenuItem[]
}

/** What a set can be made of: a set within a set nobody could cook. */
export function setChoices(categories: readonly MenuCategory[]): ChoiceCategory[] {
  return categories
    .map(({ id, name, items }) => ({ id, name, dishes: items.filter(({ isSet }) => !isSet) }))
    .filter(({ dishes }) => dishes.length)
}
