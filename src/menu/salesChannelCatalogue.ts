import { mdiMoped, mdiShoppingOutline, mdiSilverwareForkKnife, mdiStorefrontOutline } from '@mdi/js'
import type { LabelKey } from '@/core/i18n/labels'
import type { SalesChannel } from '@/core/session/channels'

/** The ways in which a venue sells, as its menu screens show them. */
export const salesChannelCatalogue: readonly {
  channel: SalesChannel
  label: LabelKey
  icon: string
}[] = [
  { channel: 'dine_in', label: 'SALES_CH_DINE_IN', icon: mdiSilverwareForkKnife },
  { channel: 'counter', label: 'SALES_CH_COUNTER', icon: mdiStorefrontOutline },
  { channel: 'takeout', label: 'SALES_CH_TAKEOUT', icon: mdiShoppingOutline },
  { channel: 'delivery', label: 'SALES_CH_DELIVERY', icon: mdiMoped },
]
