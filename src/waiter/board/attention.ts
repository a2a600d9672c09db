import type { TableState, TableStatus } from '@/floor/records'
import type { OrderLine } from '../records'

export type AttentionKind =
  'pay_failed' | 'lost' | 'held' | 'paper_receipt' | 'call' | 'payment' | 'pending'

/** A table at which somebody waits for a waiter. */
export interface AttentionEntry {
  /** The session with the reason: a table that calls and then wants to pay is two entries. */
  id: string
  kind: AttentionKind
  table: TableState
  roomName: string
  /** Dishes that these guests ordered and won't get. */
  lost?: readonly OrderLine[]
}

const withGuests: readonly TableStatus[] = [
  'seated',
  'seated_soon',
  'call',
  'payment',
  'receipt_out',
  'pay_failed',
]

export function hasGuests({ status }: Pick<TableState, 'status'>): boolean {
  return withGuests.includes(status)
}

/** A guest calls and has ordered something: the call is about the order that waits for a yes. */
function callsAboutOrder({ status, heldItems }: TableState): boolean {
  return status === 'call' && heldItems > 0
}

function kindsOf(table: TableState): AttentionKind[] {
  const { status, heldItems, paperReceipt } = table
  if (paperReceipt) return ['paper_receipt']
  const kinds: AttentionKind[] = heldItems > 0 && hasGuests(table) ? ['held'] : []
  switch (status) {
    case 'call':
      return callsAboutOrder(table) ? kinds : [...kinds, status]
    case 'payment':
    case 'pay_failed':
    case 'pending':
      return [...kinds, status]
    default:
      return kinds
  }
}

/**
 * Who waits for a waiter, in the order of the rooms. A payment that failed comes first: those
 * guests are about to leave.
 */
export function attentionList(
  rooms: readonly { room: { name: string }; tables: readonly TableState[] }[],
  /** Dishes that won't come, by session. */
  lostDishes: ReadonlyMap<string, readonly OrderLine[]> = new Map(),
): AttentionEntry[] {
  const entries = rooms.flatMap(({ room, tables }) =>
    tables.flatMap((table): AttentionEntry[] => {
      const party = table.sessionId ?? table.id
      const common = { table, roomName: room.name }
      const waits = kindsOf(table).map((kind) => ({ id: `${party}:${kind}`, kind, ...common }))
      const lost = hasGuests(table) ? (lostDishes.get(party) ?? []) : []
      if (!lost.length) return waits
      // One more dish is news, too.
      const id = [party, ...lost.map((line) => line.id)].join(':')
      return [{ id, kind: 'lost', lost, ...common }, ...waits]
    }),
  )
  return [
    ...entries.filter(({ kind }) => kind === 'pay_failed'),
    ...entries.filter(({ kind }) => kind !== 'pay_failed'),
  ]
}
