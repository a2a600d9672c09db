import type { SalesChannel } from '@/core/session/channels'

export interface ChannelBox {
  channel: SalesChannel
  on: boolean
  /** Nobody can switch it: alcohol isn't sold there. */
  locked?: boolean
  /** Otherwise than its category. */
  isException?: boolean
  note?: string
}
