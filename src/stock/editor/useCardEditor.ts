/*
 * Runs the editor of one card, whether it exists already or is being created. The versioned form
 * holds the values, and the lists to choose from are computed from the stock and from the card
 * itself. Saving turns the form into input and either changes the card under the version it was
 * edited from or creates a new one. The form has to be opened before the watcher below is set up,
 * since that reads it at once.
 */
import { computed, watch } from 'vue'
import { useVersionedForm } from '@/components/editing/useVersionedForm'
import { createOnce } from '@/core/api/createOnce'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels, type LabelKey } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import { stockCategoryLabel } from '../cardState'
import type { StockCards } from '../cards/useStockCards'
import type { StockProduct } from '../records'
import { packageUnitLabel } from '../unitLabels'
import { autoUnitFactor } from '../units'
import { cardForm, cardInput, emptyCardForm, type CardForm } from './cardForm'

/** What the editor opens on: a card, or what is known of a new one. */
export interface CardSubject {
  /**
   * With a card given, `known` is ignored.
   */
  card?: StockProduct
  known?: Partial<CardForm>
}

/**
 * Typed over all the fields of the form, so a new field doesn't compile until it has a label.
 * Group and category share one, as do the supplier's name and id.
 */
const fieldLabels: Record<keyof CardForm, LabelKey> = {
  name: 'PROD_NAME',
  unit: 'PROD_PURCHASE_UNIT',
  quantity: 'PROD_QUANTITY',
  minQuantity: 'PROD_MIN_QUANTITY',
  parQuantity: 'PROD_PAR_QUANTITY',
  packSize: 'PROD_PACK_SIZE',
  packLabel: 'PROD_PACK_LABEL',
  unitPrice: 'PRICE_GROSS_UNIT',
  vatRate: 'VAT_PURCHASE',
  salePieces: 'PROD_SALE_PIECES',
  servedDirect: 'PROD_SERVED_DIRECT',
  purchaseDate: 'PROD_PURCHASE_DATE',
  expiryDate: 'PROD_EXPIRY',
  warehouseId: 'PROD_LOCATION',
  groupSlug: 'PROD_CATEGORY',
  categorySlug: 'PROD_CATEGORY',
  supplier: 'PROD_SUPPLIER',
  supplierId: 'PROD_SUPPLIER',
  notes: 'PROD_NOTES',
  barcode: 'PROD_BARCODE',
  ingredientId: 'PROD_INGREDIENT',
  ingredientPerUnit: 'PROD_PER_UNIT',
}

/** The form of one card, and what can be chosen in it. */
export function useCardEditor({ card, known }: CardSubject, stock: StockCards) {
  const labels = useLabels()
  const { write } = createRepeatableWrite()
  const change = ({ id }: StockProduct, body: object) =>
    write<StockProduct>(`/products/${id}`, { method: 'PATCH', body })
  const { create } = createOnce('/products', change)

  const versioned = useVersionedForm<StockProduct, CardForm>({
    toForm: cardForm,
    async send(values, editVersion, base) {
      // `ingredient` is declared further down; that works because this runs on saving, when the
      // setup is long done.
      const input = cardInput(values, base, ingredient.value?.unit)
      if (card) await change(card, { ...input, editVersion })
      else await create(input)
    },
    labelOf: (field) => labels[fieldLabels[field]],
    formatOf: valueText,
    neverTheirs: ['quantity'],
  })
  const { form } = versioned
  if (card) versioned.open(card)
  else versioned.openNew({ ...emptyCardForm(stock.meta.units), ...known })

  // What the card has already can be kept, whatever has become of the lists since.
  const ingredients = computed(() => {
    const list = stock.ingredients
    if (!card?.ingredientId || list.some(({ id }) => id === card.ingredientId)) return list
    const { ingredientId: id, ingredientName: name, ingredientUnit: unit } = card
    // The card's own ingredient goes first when the list lacks it, under its id if it has no name
    // and in grams if it has no unit.
    return [{ id, name: name ?? id, unit: unit ?? ('g' as const) }, ...list]
  })
  const suppliers = computed(() => {
    const chosen = form.value?.supplierId
    // An inactive supplier is offered while it is chosen. The one the card came with is added
    // again below, so it can be picked back after trying another.
    const list = stock.suppliers.filter(({ id, isActive }) => isActive || id === chosen)
    if (!card?.supplierId || list.some(({ id }) => id === card.supplierId)) return list
    return [{ id: card.supplierId, name: card.supplierName ?? '' }, ...list]
  })
  const ingredient = computed(() =>
    ingredients.value.find(({ id }) => id === form.value?.ingredientId),
  )
  /** How much of the ingredient a unit holds, where the units themselves say so. */
  const autoFactor = computed(() =>
    form.value && ingredient.value ? autoUnitFactor(form.value.unit, ingredient.value.unit) : null,
  )

  // Goods of a kind lie together.
  watch(
    () => form.value?.categorySlug,
    (slug) => {
      // A place that is set already is never overridden. As only the category is watched, emptying
      // the place by hand doesn't bring the usual one back until the category changes.
      if (!slug || !form.value || form.value.warehouseId) return
      const places = stock.meta.warehouses
      const usual = places.find(({ categorySlugs }) => categorySlugs.includes(slug))
      form.value.warehouseId = usual?.id ?? null
    },
    { immediate: true },
  )

  function valueText(field: keyof CardForm, value: unknown): string | null {
    // Zero is a value, not a gap: a rate of 0 reads 0%.
    if (!value && value !== 0) return null
    const nameIn = (list: readonly { id: string; name: string }[]) =>
      list.find(({ id }) => id === value)?.name ?? null
    switch (field) {
      case 'unit':
        return packageUnitLabel(labels, String(value))
      case 'vatRate':
        return `${formatNumber(Number(value))}%`
      case 'categorySlug':
        return stockCategoryLabel(labels, String(value))
      case 'warehouseId':
        return nameIn(stock.meta.warehouses)
      case 'supplierId':
        // Looked up in the full list, so a supplier that is no longer active still gets its name.
        return nameIn(stock.suppliers)
      case 'ingredientId':
        return nameIn(ingredients.value)
      default:
        return null
    }
  }

  return { ...versioned, ingredients, suppliers, ingredient, autoFactor }
}
