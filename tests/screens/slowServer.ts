const longest = 300

/**
 * Every request and every answer takes its time, as on a busy machine. A test that counts what it
 * didn't wait for fails then, and a screen shows what late answers do to it.
 */
export function slowServerDown() {
  const { fetch } = window
  // Tests may hold the page's own clock.
  const setTimer = window.setTimeout.bind(window)
  const pause = () => new Promise((resolve) => setTimer(resolve, Math.random() * longest))

  window.fetch = async (...request) => {
    if (!String(request[0]).includes('/api/v1')) return fetch(...request)
    await pause()
    try {
      return await fetch(...request)
    } finally {
      await pause()
    }
  }
}
