import type { TableState, TableStatus } from '@/floor/records'

export type AttentionKind = 'pay_failed' | 'held' | 'paper_receipt' | 'call' | 'payment' | 'pending'

/** A table at which somebody waits for a waiter. */
export interface AttentionEntry {
  /** The session with the reason: a table that calls and then wants to pay is two entries. */
  id: string
  kind: AttentionKind
  table: TableState
  roomName: string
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
): AttentionEntry[] {
  const entries = rooms.flatMap(({ room, tables }) =>
    tables.flatMap((table) =>
      kindsOf(table).map((kind) => ({
        id: `${table.sessionId ?? table.id}:${kind}`,
        kind,
        table,
        roomName: room.name,
      })),
    ),
  )
  return [
    ...entries.filter(({ kind }) => kind === 'pay_failed'),
    ...entries.filter(({ kind }) => kind !== 'pay_failed'),
  ]
}
