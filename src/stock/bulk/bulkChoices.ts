/*
 * Turns the suppliers, warehouses and ingredients of a board into lists to choose from, with their
 * texts taken from the labels. Places, packs and ingredients begin with an entry for none, whose
 * value or id is an empty text; suppliers have no such entry.
 */
import type { Labels } from '@/core/i18n/labels'
import { baseUnitLabel } from '../unitLabels'
import { packNames } from './packNames'
import type { StockBulkBoard } from './records'

/** What the fields of the board offer. A field has no null to choose: an empty text is none. */
export function bulkChoices(
  labels: Labels,
  { suppliers, warehouses, ingredients }: StockBulkBoard,
) {
  const choice = ({ id, name }: { id: string; name: string }) => ({ value: id, title: name })
  // The label's text is the value too, since a card keeps its pack as plain text in `packLabel`.
  const packs = packNames.map((key) => ({ value: labels[key], title: labels[key] }))
  return {
    suppliers: suppliers.map((supplier) => ({
      value: supplier.id,
      title: supplier.isSelfPurchase ? labels.SUPPLIER_SELF_PURCHASE : supplier.name,
    })),
    places: [{ value: '', title: labels.SBULK_NO_PLACE }, ...warehouses.map(choice)],
    packs: [{ value: '', title: labels.SBULK_PACK_NONE }, ...packs],
    ingredients: [
      { id: '', name: labels.SBULK_LINK_NONE_SHORT, subtitle: labels.SBULK_LINK_NONE_OPT },
      ...ingredients.map(({ id, name, unit }) => {
        return { id, name: `${name} (${baseUnitLabel(labels, unit)})` }
      }),
    ],
  }
}

export type BulkChoices = ReturnType<typeof bulkChoices>
