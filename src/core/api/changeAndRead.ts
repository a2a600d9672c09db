import { outcomeUnknown } from './errors'

/** Of writes without an answer: what ends their being sent again as the same ones. */
const endings = new WeakMap<object, () => void>()

/** Runs once somebody has seen that the write which failed like this is made all the same. */
export function onceSeenMade(failure: object, end: () => void) {
  endings.set(failure, end)
}

/** It is made, though it failed: from here on, the same words ask for something new. */
export function noteMade(failure: unknown) {
  if (failure instanceof Error) endings.get(failure)?.()
}

/**
 * Waits for a change and reads what it changed. A change whose answer was lost may be made all the
 * same: it only failed if what was read doesn't show it.
 */
export async function changeAndRead<Reply>(
  change: Promise<Reply>,
  read: () => Promise<unknown>,
  isMade: () => boolean,
): Promise<Reply | undefined> {
  const [outcome] = await Promise.allSettled([change])
  await read()
  if (outcome.status === 'fulfilled') return outcome.value
  if (!outcomeUnknown(outcome.reason) || !isMade()) throw outcome.reason
  noteMade(outcome.reason)
}

/** The same where an answered change needs no reading: only after a lost answer somebody has to look. */
export async function changeOrLook<Reply>(
  change: Promise<Reply>,
  read: () => Promise<unknown>,
  isMade: () => boolean,
): Promise<Reply | undefined> {
  try {
    return await change
  } catch (error) {
    if (!outcomeUnknown(error)) throw error
    await read()
    if (!isMade()) throw error
    noteMade(error)
  }
}
