import { usePendingEdits } from '@/components/editing/usePendingEdits'

/**
 * Changes that show at once while they are on their way, and are gone again when they are refused:
 * what is to show is `withEdits(stored)`.
 */
export function useQuickChanges<Fields extends object>(
  send: (id: string, fields: Fields) => Promise<unknown>,
) {
  const { changes, change, withEdits, drop } = usePendingEdits<Fields>()

  async function make(id: string, fields: Fields) {
    change(id, fields)
    try {
      await send(id, fields)
    } finally {
      drop(id)
    }
  }

  return { make, withEdits, isOnItsWay: (id: string) => changes.value.has(id) }
}
