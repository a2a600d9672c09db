import { nextTick, ref } from 'vue'
import { setWriteGate } from '../api/client'
import { writesOver } from '../api/requestTracking'
import { withTimeout } from '../withTimeout'
import { sameSession } from './sessionReset'

/**
 * Somebody else, or another venue, is about to take over. From the tap to the answer nobody knows for
 * whom something done on the page would count, so it is covered, and no write leaves it.
 */
export const isHandingOver = ref(false)

/** What was done before the tap may take so long to arrive (ms). */
const patience = 5000

/** The requests that make the change. */
const changes =
  /^\/(auth\/(switch|add-account|remove-account|active-venue|logout)|train\/ticket)(\/|$)/

type Hook = () => unknown
const hooks = new Set<Hook>()

/** Runs before each handover: what was changed and waits to be saved still belongs to those before. */
export function beforeHandover(hook: Hook): () => void {
  hooks.add(hook)
  return () => void hooks.delete(hook)
}

let over: Promise<void> | undefined
/** Settles once it is known who is at work here. */
let known: Promise<unknown> | undefined

setWriteGate((path) => {
  const settled = over ?? known
  if (!settled || changes.test(path)) return undefined
  const isSameSession = sameSession()
  return settled.then(isSameSession)
})

/**
 * Somebody else may be at work here without a tap, since a session on a shared device was ended
 * elsewhere. What is saved before the answer goes only if it is still the same person.
 */
export function holdWrites(answer: Promise<unknown>) {
  const settled = withTimeout(answer, patience).finally(() => {
    if (known === settled) known = undefined
  })
  known = settled
}

/**
 * Makes the change that the tap asked for, once everything before it has arrived; `before` is what the
 * change itself still has to put in order for those who leave.
 */
export async function handOver<Result>(
  change: () => Promise<Result>,
  before: Hook = () => undefined,
): Promise<Result> {
  isHandingOver.value = true
  let end = () => {}
  try {
    // A field is saved as it loses the focus, which the cover takes.
    await nextTick()
    const first = [...hooks, before].map(async (hook) => hook())
    const tooLong = withTimeout(new Promise(() => {}), patience)
    await Promise.race([Promise.allSettled(first), tooLong])
    over = new Promise((resolve) => (end = resolve))
    await Promise.race([writesOver(), tooLong])
    return await change()
  } finally {
    over = undefined
    isHandingOver.value = false
    end()
  }
}
