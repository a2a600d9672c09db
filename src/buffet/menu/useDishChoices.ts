/*
 * Turns the menu's loaded lists into value-and-title choices for the selects of a dish's form. The
 * lists that depend on the menu or the form are computed, so they follow both while the form is
 * edited. Dishes and goods pass through withSet, which appends a value that the form already holds
 * but the list lacks, so that it still shows under a name.
 */
import { computed, type Ref } from 'vue'
import { joined } from '@/core/i18n/joined'
import { useLabels } from '@/core/i18n/labels'
import { packageUnitLabel } from '@/stock/unitLabels'
import { stationsFor, type DishForm } from './dishForm'
import { dishUnitText } from './menuTexts'
import type { BuffetItem } from './records'
import type { BuffetMenu } from './useBuffetMenu'

interface Choice {
  value: string | null
  title: string
}

/** What the lists of a dish's form offer: the card's dishes, stations, goods and units. */
export function useDishChoices(
  menu: BuffetMenu,
  form: Ref<DishForm>,
  dish: () => BuffetItem | undefined,
) {
  const labels = useLabels()

  /** What is set has its name, though it may not be offered any more. */
  function withSet(choices: readonly Choice[], value: string | null, title = '') {
    // A null or empty value counts as offered. With the choices a and b and the value c, the
    // result is a, b, c.
    const isOffered = !value || choices.some((choice) => choice.value === value)
    return isOffered ? choices : [...choices, { value, title }]
  }

  const cardDishes = computed(() => {
    const offered = (menu.cardDishes ?? []).map(({ id, name, prepMode }) => ({
      value: id,
      title: joined(name, prepMode === 'batch' && labels.BUFFET_DISH_POT),
    }))
    return withSet(offered, form.value.menuItemRefId, dish()?.name)
  })

  /** Empty where there is nothing to choose. */
  const stations = computed((): Choice[] => {
    const fitting = stationsFor(menu.stations, form.value.handledBy)
    // Without this return the list would still hold the entry for any station, and so never be
    // empty.
    if (!fitting.length) return []
    const named = fitting.map(({ id, name }) => ({ value: id, title: name }))
    return [{ value: null, title: labels.BUFFET_ANY_STATION }, ...named]
  })

  const products = computed(() => {
    const direct = menu.products.filter(({ servedDirect }) => servedDirect)
    // Where no product is marked as served directly, all of them are offered rather than none.
    const offered = direct.length ? direct : menu.products
    const choices = offered.map(({ id, name, unit }) => ({
      value: id,
      title: joined(name, packageUnitLabel(labels, unit)),
    }))
    const { productId } = form.value
    // Looked up among all products, not just the offered ones, so a product without the mark keeps
    // its own name.
    const title = menu.products.find(({ id }) => id === productId)?.name ?? dish()?.name
    return withSet([{ value: null, title: labels.PICK_NONE }, ...choices], productId, title)
  })

  const units = computed(() =>
    ['g', 'ml', 'szt'].map((value) => ({ value, title: dishUnitText(labels, value) })),
  )

  return { cardDishes, stations, products, units }
}
