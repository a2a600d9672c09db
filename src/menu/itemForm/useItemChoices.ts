/*
 * Builds the lists from which a dish's fields are chosen, and puts fields and values into words,
 * for instance where two versions of a dish are compared. Everything is read from the editor and
 * the labels when it is asked for, so the lists follow a reload of the menu. The wording of a
 * value mostly goes through the same lists, and so agrees with what the field itself shows.
 */
import { computed, reactive } from 'vue'
import { useLabels, type LabelKey } from '@/core/i18n/labels'
import { formatMoney } from '@/core/i18n/numbers'
import { tagLabel } from '@/ordering/menu/tagLabel'
import { formatAllergens } from '../allergens'
import type { MenuEditor } from '../editor/useMenuEditor'
import type { RecommendBoost } from '../editor/records'
import { salesChannelCatalogue } from '../salesChannelCatalogue'
import type { ChannelOverrides } from '../salesChannels'
import { highestVatCode, vatRateTitle } from '../vatRates'
import type { ItemForm } from './itemForm'

/**
 * The value is what the form holds, and empty stands for having chosen nothing.
 */
interface Choice {
  value: string
  title: string
}

/**
 * Typed by the form's keys, so a new field doesn't compile until it has a label here.
 */
const fieldLabels: Readonly<Record<keyof ItemForm, LabelKey>> = {
  name: 'MENU_ITEM_NAME',
  shortName: 'MENU_ITEM_SHORT_NAME',
  description: 'MENU_ITEM_DESC',
  price: 'MENU_ITEM_PRICE',
  prepTimeMinutes: 'MENU_ITEM_PREP',
  categoryId: 'MENU_CATEGORY_NAME',
  prepStationId: 'MENU_ITEM_STATION',
  isBatch: 'MENU_BATCH_LABEL',
  excludeFromPromotions: 'MENU_NO_PROMO_LABEL',
  recommendBoost: 'RECO_BOOST_LABEL',
  vatCode: 'VAT_RATE_LABEL',
  productId: 'MENU_RESALE_PRODUCT',
  isAlcohol: 'MENU_ITEM_ALCOHOL',
  allergens: 'ITEM_ALLERGENS',
  tags: 'ITEM_TAGS',
  isAvailable: 'MENU_ITEM_AVAILABLE',
  portionsDisabled: 'MENU_ITEM_NO_PORTIONS',
  minOrderQty: 'MENU_ITEM_MIN_QTY',
  channelOverrides: 'MENU_CHANNELS_TITLE',
}

/** What a field shows: of a choice that is gone meanwhile nothing is left but an id. */
export function shownChoice(choices: readonly Choice[], value: string): string {
  // With "zupy" deleted from the choices, the value "zupy" gives an empty text, and the field
  // looks unset.
  return choices.some((choice) => choice.value === value) ? value : ''
}

/** What a dish's fields can be set to, and how each field and value is called. */
export function useItemChoices(editor: MenuEditor) {
  const labels = useLabels()

  const categories = computed(() =>
    editor.categories.map(({ id, name }): Choice => ({ value: id, title: name })),
  )

  /** One that is switched off is still named where a dish has it. */
  function stationsFor(current: string): Choice[] {
    // Without the second condition a dish at a station that was switched off would show no station
    // at all.
    const offered = editor.stations.filter(({ id, isActive }) => isActive || id === current)
    return [
      { value: '', title: labels.MENU_NO_STATION },
      ...offered.map(({ id, name }) => ({ value: id, title: name })),
    ]
  }

  /** Those that are sold as they are, and the one that the dish has. */
  function productsFor(current: string): Choice[] {
    const all = editor.products
    // Where no product is marked as sold directly, the mark tells nothing and all are offered.
    // With one marked out of ten, the list has that one and the dish's own.
    const hasDirect = all.some(({ servedDirect }) => servedDirect)
    const offered = all.filter(
      ({ id, servedDirect }) => !hasDirect || servedDirect || id === current,
    )
    return [
      { value: '', title: labels.PICK_NONE },
      ...offered.map(({ id, name, unit }) => ({ value: id, title: `${name} · ${unit}` })),
    ]
  }

  const boosts = computed((): { value: RecommendBoost; title: string }[] => [
    { value: 'auto', title: labels.RECO_BOOST_AUTO },
    { value: 'more', title: labels.RECO_BOOST_MORE },
    { value: 'never', title: labels.RECO_BOOST_NEVER },
  ])

  const vatTitle = (code: string) => vatRateTitle(editor.vatRates, code)
  const alcoholVat = computed(() => highestVatCode(editor.vatRates))

  function vatRatesFor({ isAlcohol, categoryId }: ItemForm): Choice[] {
    // Alcohol leaves no choice: the only entry is the highest rate, whatever the form holds.
    if (isAlcohol) return [{ value: alcoholVat.value, title: vatTitle(alcoholVat.value) }]
    const category = editor.categories.find(({ id }) => id === categoryId)
    // A category without a rate, or one that isn't found, counts as B. The title shows people what
    // they get by leaving the field empty.
    const groupTitle = vatTitle(category?.vatCode || 'B')
    return [
      { value: '', title: `${labels.VAT_BY_GROUP} (${groupTitle})` },
      ...editor.vatRates.map(({ code }) => ({ value: code, title: vatTitle(code) })),
    ]
  }

  // Undefined for a value that isn't among the choices, such as the id of something deleted.
  const titleIn = (choices: readonly Choice[], value: unknown) =>
    choices.find((choice) => choice.value === value)?.title

  function exceptionsText(overrides: ChannelOverrides | null): string {
    // Goes by the catalogue, so the order is the same for each dish. Channels without an exception
    // drop out: only delivery set to off gives "Dostawa: Nie".
    const exceptions = salesChannelCatalogue.flatMap(({ channel, label }) => {
      const exception = overrides?.[channel]
      return exception ? `${labels[label]}: ${exception === 'on' ? labels.YES : labels.NO}` : []
    })
    // No exceptions, or null, leave an empty text, which is replaced by the words for inheriting.
    return exceptions.join(', ') || labels.MBULK_INHERIT
  }

  /** A value as its field shows it; nothing where it is called what it is. */
  function formatOf(field: keyof ItemForm, value: unknown): string | undefined {
    // Values come untyped, so each case relies on the field to know what it holds. Names, numbers
    // and switches without a case give undefined, and whoever asks has to show them as they are.
    switch (field) {
      case 'categoryId':
        return titleIn(categories.value, value)
      case 'prepStationId':
        // The value is passed as the current one too, so a station that is switched off still gets
        // its name.
        return titleIn(stationsFor(String(value)), value)
      case 'productId':
        return titleIn(productsFor(String(value)), value)
      case 'recommendBoost':
        return titleIn(boosts.value, value)
      case 'vatCode':
        return vatTitle(String(value)) || labels.VAT_BY_GROUP
      case 'allergens':
        // An empty list gets a dash, as an empty text would look as if something were missing.
        return formatAllergens(labels, value as string[]) || '—'
      case 'tags':
        return (value as string[]).map((tag) => tagLabel(labels, tag)).join(', ') || '—'
      case 'channelOverrides':
        return exceptionsText(value as ChannelOverrides | null)
      case 'price':
        return formatMoney(value as number, editor.currencySymbol)
      default:
        return undefined
    }
  }

  // Unwraps the computed values, so they are read without `.value`. Taking one out into a variable
  // would lose its updates.
  return reactive({
    categories,
    stationsFor,
    productsFor,
    boosts,
    alcoholVat,
    vatRatesFor,
    labelOf: (field: keyof ItemForm) => labels[fieldLabels[field]],
    formatOf,
  })
}
