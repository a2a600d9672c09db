/**
 * How the venue's business day stands right now, for the live view and the owner's home page. Money
 * is in the venue's currency, times are in minutes.
 */
export interface LiveStats {
  /** As people write it: "12.03.2027". */
  today: string
  /** What was ordered, paid or not, with every charge and without tips. */
  revenue: number
  /** 0 when there is none. */
  forecast: number
  /** What the day is heading for, in percent of the forecast. */
  forecastPct: number
  bills: number
  /** Pieces sold. */
  items: number
  /** 0 when there is none, as `avgPrepMin` is. */
  avgBill: number
  avgPrepMin: number
  seated: number
  totalTables: number
  occupancyPct: number
  /** Order lines that wait to be made. */
  queue: number
  queueOldestMin: number
  queueByStation: Record<'kitchen' | 'bar', StationQueue>
  /** Services in progress. */
  channels: Record<'tables' | 'counter' | 'pickup' | 'delivery', number>
  /** Guests who wait for a waiter, for their bill, or whose payment didn't go through. */
  calls: number
  billRequests: number
  payFailed: number
  attentionOldestMin: number
  /** That begin within the next two hours. */
  reservations2h: number
  /** "19:30". */
  reservationsNextAt: string | null
  couriersOnRoute: number
  ordersOnRoute: number
  staffOnShift: number
  /** Dishes that can't be made for want of goods, and those that somebody has switched off. */
  menuOutOfStock: number
  menuOff: number
  menuTotal: number
  lossesToday: number
  tipsToday: number
}

export interface StationQueue {
  count: number
  oldestMin: number
}
