/*
 * Serves a venue's running figures for the evening at GET /stats/live. The counted figures sit in
 * state kept by venue, start from fixed values and are overwritten through countFigures. The
 * percentages and the average bill aren't kept there but worked out on each read, so they always
 * match the counts they come from.
 */
import { staff, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'

/** The evening so far, in figures. */
export interface LiveFigures {
  revenue: number
  forecast: number
  /** Revenue in per cent of the forecast. */
  forecastPct: number
  bills: number
  avgBill: number
  items: number
  seated: number
  totalTables: number
  occupancyPct: number
  lossesToday: number
  tipsToday: number
}

type CountedFigures = Omit<LiveFigures, 'forecastPct' | 'avgBill' | 'occupancyPct'>

const countedOf = stateOf((_venue: Venue): CountedFigures => ({
  revenue: 4280.5,
  forecast: 7900,
  bills: 46,
  items: 173,
  seated: 7,
  totalTables: 18,
  lossesToday: 64.2,
  tipsToday: 312,
}))

export function countFigures(venue: Venue, counted: Partial<CountedFigures>) {
  // A key left out keeps its last value, while one passed as undefined would overwrite it.
  Object.assign(countedOf(venue), counted)
}

export function liveFigures(venue: Venue): LiveFigures {
  const counted = countedOf(venue)
  const { revenue, forecast, bills, seated, totalTables } = counted
  return {
    ...counted,
    forecastPct: percent(revenue, forecast),
    avgBill: bills ? Math.round((revenue / bills) * 100) / 100 : 0,
    occupancyPct: percent(seated, totalTables),
  }
}

function percent(part: number, whole: number): number {
  // A whole of 0 gives 0 instead of NaN or Infinity. Revenue of 4280.5 against a forecast of 7900
  // is 54.18 per cent, given as 54.
  return whole ? Math.round((part / whole) * 100) : 0
}

export const liveFigureEndpoints: Endpoint[] = [
  staff('GET', '/stats/live', ({ venue }) => liveFigures(venue)),
]
