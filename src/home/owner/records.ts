/** How the venue's day stands right now. Money is in the venue's currency. */
export interface LiveStats {
  revenue: number
  /** 0 when there is none. */
  forecast: number
  /** How much of the forecast is reached. */
  forecastPct: number
  bills: number
  items: number
  avgBill: number
  seated: number
  totalTables: number
  occupancyPct: number
  lossesToday: number
  tipsToday: number
}
