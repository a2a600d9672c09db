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
    void ended(request).then(() => {
      if (running === request) running = undefined
    })
    return request
  }

  /** Resolves once nothing is on its way, whether it succeeded or not: only then is a load true. */
  async function settled(): Promise<void> {
    while (next ?? running) await ended(next ?? running)
  }

  return { save, settled }
}

function ended(request?: Promise<unknown>): Promise<void> {
  return Promise.resolve(request).then(
    () => undefined,
    () => undefined,
  )
}
