/**
 * Saves one after the other: whoever asks while one runs gets the next, which is to send the values
 * of then. Two at once could overtake each other, and the older values would be the ones that stay.
 */
export function oneSaveAtATime<Result>(send: () => Promise<Result>) {
  let running: Promise<Result> | undefined
  let next: Promise<Result> | undefined

  function save(): Promise<Result> {
    if (!running) return begin()
    next ??= ended(running).then(begin)
    return next
  }

  function begin() {
    next = undefined
    const request = send()
    running = request
    void release(request)
    return request
  }

  async function release(request: Promise<Result>) {
    await ended(request)
    if (running === request) running = undefined
  }

  /** Resolves once nothing is on its way, whether it succeeded or not: only then is a load true. */
  async function settled(): Promise<void> {
    const last = next ?? running
    if (!last) return
    await ended(last)
    await settled()
  }

  return { save, settled }
}

/** The same for the rows of a list, each of which waits only for its own saves. */
export function oneSaveForEach(send: (id: string) => Promise<void>): (id: string) => Promise<void> {
  const queues = new Map<string, () => Promise<void>>()
  return (id) => {
    const save = queues.get(id) ?? oneSaveAtATime(() => send(id)).save
    queues.set(id, save)
    return save()
  }
}

function ended(request?: Promise<unknown>): Promise<void> {
  return Promise.resolve(request).then(
    () => undefined,
    () => undefined,
  )
}
