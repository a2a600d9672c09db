import { afterFirstScreen } from '../../boot/firstScreen'
import { exchange, type Reply } from '../exchange'
import { rowReceiver } from './rows'

export interface ReaderRequest {
  id: number
  url: string
  request: Pick<RequestInit, 'method' | 'credentials'> & { headers: [string, string][] }
  patience: number
}

/** What became of a request: a text says why no answer came. */
type Outcome = Reply | string

export interface ReaderReply {
  id: number
  outcome: Outcome
}

const waiting = new Map<number, (outcome?: Outcome) => void>()
const withKnownRows = rowReceiver()
let reader: Worker | null | undefined
let isWanted = false
let lastId = 0

/**
 * Asks beside the page's own thread: a long list that comes anew after every change would hold up
 * the hands that work on a slow tablet. Records that haven't changed stay the same ones.
 */
export async function readBeside(
  url: string,
  request: RequestInit,
  patience: number,
): Promise<Reply> {
  if (!isWanted) {
    isWanted = true
    // The first list is sooner there without it.
    void afterFirstScreen(() => (reader = startReader()))
  }
  const outcome = reader && (await askReader(reader, url, request, patience))
  if (!outcome) return exchange(url, request, patience)
  if (typeof outcome === 'string') throw new Error(outcome)
  return outcome
}

function askReader(
  worker: Worker,
  url: string,
  { method, credentials, headers }: RequestInit,
  patience: number,
) {
  return new Promise<Outcome | undefined>((settle) => {
    const id = ++lastId
    waiting.set(id, (outcome) => {
      // At once, since each reply leaves out what the one before it had.
      if (typeof outcome === 'object' && outcome.envelope) {
        outcome.envelope.data = withKnownRows(url, outcome.envelope.data)
      }
      settle(outcome)
    })
    worker.postMessage({
      id,
      url,
      request: { method, credentials, headers: [...new Headers(headers)] },
      patience,
    } satisfies ReaderRequest)
  })
}

/** Nothing where workers don't run: there the page asks itself. */
function startReader(): Worker | null {
  try {
    const worker = new Worker(new URL('worker.ts', import.meta.url), { type: 'module' })
    worker.addEventListener('message', ({ data: { id, outcome } }: MessageEvent<ReaderReply>) => {
      waiting.get(id)?.(outcome)
      waiting.delete(id)
    })
    worker.addEventListener('error', () => {
      reader = null
      for (const settle of waiting.values()) settle()
      waiting.clear()
    })
    return worker
  } catch {
    return null
  }
}
