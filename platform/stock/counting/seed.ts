import { nameOf } from '../../seed/people.ts'
import { newId } from '../../server/world.ts'
import { seedCards } from '../seed/cards.ts'
import type { StoredCount } from './counts.ts'

const hour = 3_600_000

/** What was found of each good, against what the books said. */
type Found = [name: string, difference: number][]

const waiting: Found = [
  ['Masło', -1.5],
  ['Cebula', 0],
  ['Łosoś wędzony', -0.4],
  ['Limonka', 0.25],
]
const approved: Found = [
  ['Rum biały', -1],
  ['Mąka pszenna', 0],
]

function linesOf(found: Found): StoredCount['lines'] {
  return found.map(([name, difference]) => {
    const card = seedCards().find((one) => one.name === name)
    if (!card) throw new Error(`No card of ${name}`)
    const { id: refId, unit, quantity: theoretical } = card
    const countedQty = theoretical + difference
    return { id: newId(), kind: 'product', refId, name, unit, theoretical, countedQty }
  })
}

/** This morning's count waits for somebody's word; last week's has it. */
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
      lines: linesOf(waiting),
    },
    {
      id: newId(),
      createdAt: before(5 * 24 + 2),
      countedBy,
      status: 'finalized',
      decidedBy: { firstName: nameOf('manager') },
      note: null,
      lines: linesOf(approved).map((line) => {
        return { ...line, applied: { delta: line.countedQty - line.theoretical, moved: 0 } }
      }),
    },
  ]
}
