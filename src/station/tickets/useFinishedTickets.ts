import { shallowReactive } from 'vue'
import { listPendingWrites } from '@/core/api/outbox'

const markPath = /^\/(?:station|sessions)\/items\/([^/]+)\/(?:ready|served)$/

/**
 * The tickets that were finished on this device while the server's list may still hold them: the
 * mark is on its way, waits for the network, or came after the list was asked for. Without this the
 * cook would see finished dishes come back.
 */
export function useFinishedTickets() {
  /** By ticket, the last reading of the list that may not know of the mark yet. */
  const finished = shallowReactive(new Map<string, number>())
  let begun = 0
  let latest = 0

  /** To be called before the server's list is asked for. */
  async function beginReading() {
    const reading = ++begun
    // Marks may also wait from before the page was loaded anew.
    if (reading === 1 || finished.size) {
      for (const id of await waitingMarks()) finished.set(id, reading)
    }
    return {
      /** A list that was asked for later is already there. */
      outdated: () => reading < latest,
      /** From now on the screen shows this list. */
      accept() {
        latest = reading
        for (const [id, doubtful] of finished) if (doubtful < reading) finished.delete(id)
      },
    }
  }

  function drop(id: string) {
    finished.set(id, begun)
  }

  /** Takes tickets off the screen at once; they return when the server refuses the mark. */
  async function dropWhile(ids: readonly string[], mark: () => Promise<unknown>) {
    for (const id of ids) finished.set(id, Infinity)
    try {
      await mark()
      ids.forEach(drop)
    } catch (error) {
      for (const id of ids) finished.delete(id)
      throw error
    }
  }

  return { finished, beginReading, drop, dropWhile }
}

async function waitingMarks(): Promise<string[]> {
  const writes = await listPendingWrites()
  return writes.flatMap(({ path }) => markPath.exec(path)?.[1] ?? [])
}
