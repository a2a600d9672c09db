/** A promotion as managers switch it on and off during the day. */
export interface PromotionSwitch {
  id: string
  name: string
  /** Any other gives free delivery. */
  benefit: 'percent' | 'amount' | 'fixed_price' | 'second_cheaper' | 'free_item' | 'free_delivery'
  value: number
  /** YYYY-MM-DD */
  dateFrom?: string | null
  dateTo?: string | null
  /** Numbers between commas, from 0 = Monday on: "0,4". */
  weekdays?: string | null
  /** HH:MM */
  hourFrom?: string | null
  hourTo?: string | null
  isActive: boolean
}
