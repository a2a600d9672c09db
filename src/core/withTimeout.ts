/** The promise's result, or nothing when it takes longer: some plug-ins never answer. */
export async function withTimeout<Result>(
  promise: Promise<Result>,
  ms: number,
): Promise<Result | undefined> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const timeout = new Promise<undefined>((resolve) => {
    timer = setTimeout(() => resolve(undefined), ms)
  })
  try {
    return await Promise.race([promise, timeout])
  } finally {
    clearTimeout(timer)
  }
}
