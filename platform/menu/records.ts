import type { SalesChannel } from '../../src/core/session/channels.ts'
import type { MenuBoardItem, OptionGroup } from '../../src/menu/records.ts'
import type { ChannelOverrides } from '../../src/menu/salesChannels.ts'

/** The menu as the venue keeps it; the board of each sales channel is made from it. */
export interface MenuCategory {
  id: string
  name: string
  configurable: boolean
  /** Sold in half and double portions too. */
  portionsEnabled: boolean
  channelsOff?: SalesChannel[]
  /** What the box for one portion costs; without one its dishes are handed out unpacked. */
  packagingPrice?: number
  /** Asked with every dish of the category, before the dish's own. */
  optionGroups: OptionGroup[]
  items: MenuItem[]
}

type KeptFields = Omit<MenuBoardItem, 'hasPhoto' | 'packagingPrice' | 'promo' | 'portionSizes'>

export interface MenuItem extends KeptFields {
  englishName: string
  prepStationId: string | null
  channelOverrides?: ChannelOverrides
  optionGroups: OptionGroup[]
  /** What its photo shows: a drawing's name and its colours. Empty without a photo. */
  look: string
  /** How often it was ordered lately. */
  sold: number
}
