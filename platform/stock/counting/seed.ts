/*
 * Makes up the counts that a venue starts with: one draft from eight hours ago and a finalized one
 * for each approved count of the stock seed. Differences are laid over the cards' quantities to
 * get the counted figures. The finalized lines receive their applied result directly, without
 * going through an approval, so building them books no correction.
 */
import { nameOf } from '../../seed/people.ts'
import { newId } from '../../server/world.ts'
import { approvedCounts, foundGoods, type Found, type FoundGood } from '../seed/approvedCounts.ts'
import type { StoredCount } from './counts.ts'

const hour = 3_600_000

/**
 * Card name and difference, counted minus books: the first is 1.5 short, the second exact, the
 * last 0.25 over.
 */
const waiting: Found = [
  ['Masło', -1.5],
  ['Cebula', 0],
  ['Łosoś wędzony', -0.4],
  ['Limonka', 0.25],
]

function lineOf({ card, difference }: FoundGood): StoredCount['lines'][number] {
  const { id: refId, name, unit, quantity: theoretical } = card
  // 10 on the card with a difference of -1.5 makes 8.5 counted.
  const countedQty = theoretical + difference
  return { id: newId(), kind: 'product', refId, name, unit, theoretical, countedQty }
}

/** This morning's count waits for somebody's word; those of the last months have it. */
export function seedCounts(): StoredCount[] {
  const countedBy = { firstName: nameOf('supply') }
  const before = (hours: number) => new Date(Date.now() - hours * hour).toISOString()
  return [
    {
      id: newId(),
      createdAt: before(8),
      countedBy,
      status: 'draft',
      note: 'Chłodnia i warzywa',
      lines: foundGoods(waiting).map(lineOf),
    },
    ...approvedCounts().map(({ daysAgo, goods }): StoredCount => ({
      id: newId(),
      createdAt: before(daysAgo * 24 + 2),
      countedBy,
      status: 'finalized',
      decidedBy: { firstName: nameOf('manager') },
      decidedAt: before(daysAgo * 24),
      note: null,
      lines: goods.map((good) => {
        // Nothing moved in the two hours between these counts and their approval, so the applied
        // difference is the counted one.
        const applied = { delta: good.difference, moved: 0, value: good.value }
        return { ...lineOf(good), applied }
      }),
    })),
  ]
}
