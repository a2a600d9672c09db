/*
 * Builds the stock cards of the seeded store room from the goods that readLarder returns. For each
 * good the VAT rate comes first, since the net price and the batches both need it; place and
 * supplier follow from the category. Last, the entries of troubles are laid over the finished
 * cards by name. Nothing is worked out again after that, so batches still add up to the larder's
 * quantity where a trouble has changed the card's own.
 */
import { round3, roundMoney } from '../../../src/core/money.ts'
import type { StockBatch } from '../../../src/stock/records.ts'
import { autoUnitFactor, packageUnits } from '../../../src/stock/units.ts'
import { readLarder, type Good } from '../../recipes/seed/readLarder.ts'
import { cardIdOf } from '../../seed/idOf.ts'
import { sharedSeed } from '../../server/sharedSeed.ts'
import { venueDay } from '../../venue/clock.ts'
import { purchaseVat } from '../purchaseVat.ts'
import type { StockCard } from '../records.ts'
import { placeOf, supplierOf, suppliers } from './sources.ts'

/** What is wrong or open in the store room, so that its screens have something to show. */
const troubles: Record<string, Partial<StockCard>> = {
  // Counted, but somebody took two bottles without a word.
  'Płyn do blatów': { quantity: 6 },
  'Ręczniki papierowe': { warehouseId: null },
  // Bought before net and gross prices were kept apart.
  'Kasza gryczana palona': { lastGrossPrice: null, unitPrice: 7.5 },
  Kminek: { ingredientPerUnit: null },
  'Świece na tort': { isActive: false },
}

/** The store room's cards, with what came in last week and this one. */
export const seedCards = sharedSeed((): StockCard[] =>
  readLarder().map((good) => ({ ...cardOf(good), ...troubles[good.name] })),
)

/**
 * Relies on the batches being oldest first: the last one gives the purchase date, the first one
 * the expiry date, and without batches both are null. A good without a unit feeds no ingredient,
 * so both ingredient fields are null. Otherwise its own perUnit goes before the factor worked out
 * from the units, and 1 is the last resort.
 */
function cardOf(good: Good): StockCard {
  const { id, name, category, marks, price, quantity, stockUnit, perUnit, unit } = good
  const purchaseVatRate = purchaseVat(category)
  const batches = batchesOf(good, purchaseVatRate)
  return {
    id: cardIdOf(name),
    name,
    receiptName: null,
    unit: packageUnits.find((one) => one === stockUnit) ?? 'szt',
    quantity,
    minQuantity: marks.min ?? 0,
    parQuantity: marks.par ?? 0,
    packSize: marks.pack ?? 1,
    packLabel: '',
    unitPrice: netOf(price, purchaseVatRate),
    lastGrossPrice: price,
    purchaseVatRate,
    salePiecesPerUnit: 1,
    servedDirect: category === 'soft-drinks',
    purchaseDate: batches.at(-1)?.purchaseDate ?? null,
    expiryDate: batches[0]?.expiryDate ?? null,
    warehouseId: placeOf(category),
    groupSlug: null,
    categorySlug: category,
    supplier: null,
    supplierId: supplierOf(category),
    notes: null,
    barcode: category === 'soft-drinks' ? `59000000${1000 + name.length}` : null,
    ingredientId: unit ? id : null,
    ingredientPerUnit: unit ? (perUnit ?? autoUnitFactor(stockUnit, unit) ?? 1) : null,
    isActive: true,
    editVersion: 1,
    batches,
  }
}

/** A third is left of last week's delivery. */
function batchesOf({ id, category, quantity, price, marks }: Good, vatRate: number): StockBatch[] {
  const supplier = suppliers.find((one) => one.id === supplierOf(category))
  // Of 10 in stock, 3 are old, from a delivery of 12, and 7 are new, from a delivery of 10. Below
  // 3 there is no old batch, and everything counts as new.
  const old = quantity >= 3 ? Math.floor(quantity / 3) : 0
  // Here until is a number of days from today. The newer delivery keeps six days longer, so the
  // older batch is also the first to expire.
  const deliveries = [
    { qty: old, initialQty: old * 4, daysAgo: 8, until: marks.until },
    {
      qty: round3(quantity - old),
      initialQty: quantity,
      daysAgo: 2,
      until: (marks.until ?? 0) + 6,
    },
  ]
  // Empty batches go before the numbering, so a good with only a new batch has it under index 0,
  // and a good with none in stock gets an empty list. Without a mark for until, the expiry date is
  // null whatever was reckoned above. The two VAT codes answer to the two rates that purchaseVat
  // can return.
  return deliveries
    .filter(({ qty }) => qty > 0)
    .map(({ qty, initialQty, daysAgo, until }, index) => ({
      id: `batch-${id}-${index}`,
      purchaseDate: dayAfter(-daysAgo),
      qty,
      initialQty,
      priceBasis: 'gross',
      unitGross: price,
      unitNet: netOf(price, vatRate),
      unitPrice: null,
      vatCode: vatRate === 5 ? 'C' : 'A',
      vatRate,
      vatAssumed: false,
      expiryDate: marks.until === undefined ? null : dayAfter(until ?? 0),
      sourceKind: 'invoice',
      sourceName: supplier?.name ?? null,
    }))
}

/**
 * Negative days lie in the past. The calendar day is taken in Warsaw, wherever the server runs.
 */
function dayAfter(days: number): string {
  return venueDay({ timeZone: 'Europe/Warsaw' }, new Date(Date.now() + days * 24 * 3_600_000))
}

/**
 * The rate is in percent and is contained in the gross price: 12.30 at 23 gives 10.00, and so does
 * 10.50 at 5.
 */
function netOf(gross: number, vatRate: number): number {
  return roundMoney(gross / (1 + vatRate / 100))
}
