/*
 * Translates between a stock card, the form its editor fills and the input that is sent on saving.
 * Values that say nothing are emptied on the way in and filled with their defaults again on the
 * way out, so both directions have to agree on them. On saving, the form is compared with the one
 * first read, which decides whether stock and prices go along.
 */
import { sameEditValue } from '@/components/editing/editValue'
import type { BaseUnit } from '@/recipes/records'
import { cardShownPrice } from '../cardState'
import type { ProductMeta, StockProduct, StockProductInput } from '../records'
import { autoUnitFactor, type PackageUnit } from '../units'

/** A card as its editor shows it: what says nothing (no minimum, a pack of one) is empty there. */
export interface CardForm {
  name: string
  unit: PackageUnit
  quantity: number | null
  minQuantity: number | null
  parQuantity: number | null
  packSize: number | null
  packLabel: string
  /** Gross. */
  unitPrice: number | null
  vatRate: number | null
  salePieces: number | null
  servedDirect: boolean
  /**
   * A day as YYYY-MM-DD, without the time; empty when there is none.
   */
  purchaseDate: string
  expiryDate: string
  warehouseId: string | null
  groupSlug: string | null
  categorySlug: string | null
  supplier: string
  supplierId: string | null
  notes: string
  barcode: string
  ingredientId: string | null
  ingredientPerUnit: number | null
}

/**
 * A new card starts with the first unit of the list, or with `szt` when the list is empty or not
 * given.
 */
export function emptyCardForm([unit = 'szt']: ProductMeta['units'] = []): CardForm {
  return {
    name: '',
    unit,
    quantity: null,
    minQuantity: null,
    parQuantity: null,
    packSize: null,
    packLabel: '',
    unitPrice: null,
    vatRate: null,
    salePieces: null,
    servedDirect: false,
    purchaseDate: '',
    expiryDate: '',
    warehouseId: null,
    groupSlug: null,
    categorySlug: null,
    supplier: '',
    supplierId: null,
    notes: '',
    barcode: '',
    ingredientId: null,
    ingredientPerUnit: null,
  }
}

/**
 * Zero is emptied for the minimum and the par, but stays for the quantity, where it is a real
 * count.
 */
export function cardForm(card: StockProduct): CardForm {
  const unlessOne = (count: number) => (count === 1 ? null : count)
  return {
    name: card.name,
    unit: card.unit,
    quantity: card.quantity,
    minQuantity: card.minQuantity || null,
    parQuantity: card.parQuantity || null,
    packSize: unlessOne(card.packSize),
    packLabel: card.packLabel,
    unitPrice: cardShownPrice(card),
    vatRate: card.purchaseVatRate,
    salePieces: unlessOne(card.salePiecesPerUnit),
    servedDirect: card.servedDirect,
    purchaseDate: card.purchaseDate?.slice(0, 10) ?? '',
    expiryDate: card.expiryDate?.slice(0, 10) ?? '',
    warehouseId: card.warehouseId,
    groupSlug: card.groupSlug,
    categorySlug: card.categorySlug,
    supplier: card.supplier ?? '',
    supplierId: card.supplierId,
    notes: card.notes ?? '',
    barcode: card.barcode ?? '',
    ingredientId: card.ingredientId,
    ingredientPerUnit: card.ingredientPerUnit,
  }
}

/**
 * What is sent of the form. Stock and prices go along only where somebody changed them: sales and
 * deliveries move them on while the editor is open. `base` is the card as it was read, if there is one.
 */
export function cardInput(
  form: CardForm,
  base: CardForm | null,
  ingredientUnit: BaseUnit | null | undefined,
): StockProductInput {
  // A new card has no base, so everything counts as changed. With a base of 12, an untouched
  // quantity is left out, 11.5 is sent as 11.5 and an emptied field as 0.
  const isChanged = (field: keyof CardForm) => !base || !sameEditValue(form[field], base[field])
  // On an existing card an emptied price has to travel as null to be cleared; on a new one null
  // merely means that nobody knows it.
  const isPriced = (field: 'unitPrice' | 'vatRate') =>
    base ? isChanged(field) : form[field] !== null
  /** An emptied field clears what the card had; one that was empty before says nothing. */
  const orCleared = <Field extends 'purchaseDate' | 'expiryDate' | 'warehouseId' | 'ingredientId'>(
    field: Field,
  ) => (form[field] || base?.[field] ? { [field]: form[field] || null } : {})

  // The content of a unit is sent only where the units can't tell it: kg against g needs no
  // answer, `opak` does.
  const isCounted = !!form.ingredientId && !autoUnitFactor(form.unit, ingredientUnit ?? '')
  // Spreading `false` or an empty string adds no key, which is how the conditional fields drop
  // out. An empty group or supplier name is left out that way, whereas an empty category is sent
  // as an empty text and a missing supplier id as null.
  return {
    name: form.name.trim(),
    unit: form.unit,
    ...(isChanged('quantity') && { quantity: form.quantity ?? 0 }),
    minQuantity: form.minQuantity ?? 0,
    parQuantity: form.parQuantity ?? 0,
    packSize: form.packSize ?? 1,
    packLabel: form.packLabel.trim(),
    ...(isPriced('unitPrice') && { grossPrice: form.unitPrice }),
    ...(isPriced('vatRate') && { purchaseVatRate: form.vatRate }),
    salePiecesPerUnit: form.salePieces ?? 1,
    servedDirect: form.servedDirect,
    ...orCleared('purchaseDate'),
    ...orCleared('expiryDate'),
    ...orCleared('warehouseId'),
    ...(form.groupSlug && { groupSlug: form.groupSlug }),
    categorySlug: form.categorySlug ?? '',
    ...(form.supplier.trim() && { supplier: form.supplier.trim() }),
    supplierId: form.supplierId,
    notes: form.notes.trim(),
    barcode: form.barcode.trim(),
    ...orCleared('ingredientId'),
    ...(isCounted && form.ingredientPerUnit && { ingredientPerUnit: form.ingredientPerUnit }),
  }
}
