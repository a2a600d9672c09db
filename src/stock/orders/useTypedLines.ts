import { usePendingEdits } from '@/components/editing/usePendingEdits'
import type { PurchaseOrderLine } from './records'

/** What people type into the lines of a draft; null is an empty box. */
export interface TypedLine {
  orderAmount: number | null
  unitPrice: number | null
}

/**
 * The lines of drafts as people change them. What is typed stays in its box whatever comes from
 * elsewhere, until it is stored or refused.
 */
export function useTypedLines<Line extends PurchaseOrderLine>(lines: {
  find: (id: string) => Line | undefined
  /** Stores one field, and shows what was answered. */
  send: (line: Line, field: Partial<TypedLine>) => Promise<unknown>
  refuse: (error: unknown) => void
  /** What was refused before is over once somebody goes on. */
  forgive: () => void
}) {
  const { changes, change, drop, settle } = usePendingEdits<TypedLine>()

  /** One change after the other: each is answered with everything as it stands then. */
  let last: Promise<unknown> = Promise.resolve()
  let refusals = 0

  function inTurn(work: () => Promise<unknown>): Promise<unknown> {
    const turn = last.then(work).catch((error: unknown) => {
      refusals++
      lines.refuse(error)
    })
    last = turn
    return turn
  }

  async function saveField(id: string, field: keyof TypedLine) {
    const typed = changes.value.get(id)
    const line = lines.find(id)
    if (!line || !typed || !(field in typed)) return
    const value = typed[field] ?? (field === 'orderAmount' ? 0 : null)
    try {
      if (value !== line[field]) await lines.send(line, { [field]: value })
    } finally {
      settle(new Map([[id, { [field]: typed[field] }]]))
    }
  }

  const store = (id: string, field: keyof TypedLine) => inTurn(() => saveField(id, field))

  function save(id: string, field: keyof TypedLine) {
    lines.forgive()
    return store(id, field)
  }

  /**
   * Stores what is typed, also what a last tap has only just changed: whoever sends an order means
   * the amounts on the screen. False when some of it was refused.
   */
  async function saveAll(): Promise<boolean> {
    const before = refusals
    for (const [id, fields] of changes.value) {
      for (const field of Object.keys(fields) as (keyof TypedLine)[]) void store(id, field)
    }
    await last
    return refusals === before
  }

  function forgetGone() {
    for (const id of changes.value.keys()) if (!lines.find(id)) drop(id)
  }

  return { typed: changes, change, save, saveAll, inTurn, forgetGone }
}
