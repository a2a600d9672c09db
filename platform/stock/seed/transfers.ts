/*
 * Makes up past transfers between two demo venues. The facts are written down by venue name and
 * age in days; seedTransfers finds the venues in the given world, counts the dates back from now
 * and adds up the values.
 */
import type { StockTransfer, StockTransferLine } from '../../../src/stock/transfers/records.ts'
import { sumMoney } from '../../../src/core/money.ts'
import { newId, type Venue, type World } from '../../server/world.ts'
import { venueDay } from '../../venue/clock.ts'

/** Goods on their way from one venue to another. */
interface Transfer extends Omit<StockTransfer, 'direction' | 'fromVenueName' | 'toVenueName'> {
  /**
   * Both venues are held as they are, in place of the direction and the two names that
   * StockTransfer has.
   */
  from: Venue
  to: Venue
  /** The purchase document with which the goods came, and how much of each. */
  purchaseId?: string | null
  goods?: { productId: string; qty: number }[]
}

const river = 'Demo nad Wisłą'
const park = 'Demo w parku'

type Told = Pick<StockTransferLine, 'name' | 'qty' | 'unit' | 'value'>

/** The oldest first. */
const lately: { from: string; to: string; daysAgo: number; by: string; lines: Told[] }[] = [
  {
    from: river,
    to: park,
    daysAgo: 31,
    by: 'Marek',
    lines: [{ name: 'Mąka pszenna', qty: 25, unit: 'kg', value: 73.75 }],
  },
  {
    from: park,
    to: river,
    daysAgo: 1,
    by: 'Zenon',
    lines: [
      { name: 'Masło', qty: 4, unit: 'kg', value: 118 },
      { name: 'Rum biały', qty: 2, unit: 'szt', value: 112.2 },
    ],
  },
]

/** What the founder's two venues have lent each other so far. */
export function seedTransfers({ venues }: World): Transfer[] {
  const named = (name: string) => venues.find((venue) => venue.name === name)
  const transfers = lately.flatMap(({ from, to, daysAgo, by, lines }, index) => {
    const [giver, taker] = [named(from), named(to)]
    // Both transfers need the same two venues, so a world that lacks either one gets an empty
    // list.
    if (!giver || !taker) return []
    // One moment serves both fields: the date is the giver's calendar day, createdAt the exact
    // time in UTC.
    const at = new Date(Date.now() - daysAgo * 24 * 3_600_000)
    return {
      id: newId(),
      number: index + 1,
      date: venueDay(giver, at),
      createdAt: at.toISOString(),
      createdByName: by,
      totalValue: sumMoney(lines.map(({ value = 0 }) => value)),
      from: giver,
      to: taker,
      lines: lines.map((line) => {
        // As much arrives as was sent, in the same unit: 4 kg of butter stay 4 kg.
        return { ...line, toQty: line.qty, toUnit: line.unit, createdCard: false }
      }),
    }
  })
  // Turned round only after the numbering, so the older transfer keeps number 1 and number 2 comes
  // first.
  return transfers.toReversed()
}
