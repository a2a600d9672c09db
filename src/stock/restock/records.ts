/** A dish under watch: from which number of portions on its goods are to be bought. */
export interface RestockItem {
  id: string
  name: string
  prepKind: 'kitchen' | 'bar' | ''
  isAvailable: boolean
  /** Served straight from the store; its card has the minimum. */
  direct: boolean
  stockMonitored: boolean
  portions: number | null
  minPortions: number
  criticalPortions: number
  status: RestockStatus
}

export type RestockStatus = 'disabled' | 'direct' | 'off' | 'na' | 'critical' | 'low' | 'ok'

export interface RestockReply {
  categories: { id: string; name: string; items: RestockItem[] }[]
  summary: { lowCount: number; criticalCount: number; monitoredCount: number }
}
