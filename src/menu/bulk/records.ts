import type { SalesChannel } from '../../core/session/channels'
import type { MenuCategory, MenuItem, VatRate } from '../editor/records'

/** What can be set for a whole category at once, each on a tab of its own. */
export type BulkDimension =
  'vat' | 'station' | 'prep' | 'time' | 'channels' | 'alcohol' | 'plu' | 'photo'

export interface MenuBulkData {
  dimensions: BulkDimension[]
  categories: MenuBulkCategory[]
  vatOptions: VatRate[]
  stations: { id: string; name: string }[]
  /** The group of alcohol; empty when the venue has none. */
  basicVat: string
  salesChannels: SalesChannel[]
}

export interface MenuBulkCategory extends Pick<
  MenuCategory,
  'id' | 'name' | 'vatCode' | 'channelsOff'
> {
  items: MenuBulkItem[]
}

type SharedFields =
  | 'id'
  | 'name'
  | 'vatCode'
  | 'prepStationId'
  | 'prepTimeMinutes'
  | 'prepMode'
  | 'isAlcohol'
  | 'channelOverrides'
  | 'hasPhoto'

export interface MenuBulkItem extends Pick<MenuItem, SharedFields> {
  fiscalCode: string | null
  /** Sold as it was bought. */
  isResale: boolean
}

type ItemAnswers = Partial<
  Pick<MenuBulkItem, 'prepStationId' | 'prepTimeMinutes' | 'prepMode' | 'isAlcohol'>
>

/** One answer for all dishes of a category. */
export interface BulkGroupChange extends ItemAnswers {
  categoryId: string
  vatCode?: string
  channelsOff?: SalesChannel[]
}

/** An exception. An empty text clears a code: the dish follows its category again. */
export interface BulkItemChange
  extends ItemAnswers, Partial<Pick<MenuBulkItem, 'channelOverrides'>> {
  itemId: string
  vatCode?: string
  fiscalCode?: string
}

export interface MenuBulkPatch {
  groups: BulkGroupChange[]
  items: BulkItemChange[]
}

/** Which group the assistant would tax each category in. */
export interface BulkVatProposal {
  groups: {
    categoryId: string
    vatCode: string
    exceptions: { itemId: string; vatCode: string }[]
  }[]
  note: string
}

/** What the assistant would cook ahead. */
export interface BulkPrepProposal {
  prep: { itemId: string }[]
  note: string
}
