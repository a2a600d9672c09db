import { demoSession } from './demoSession'

const activityPause = 20_000

/** Tells the page that frames a demonstration what happens in it. */
export function postToDemoParent(message: { type: 'activity' | 'logout' }) {
  const demo = demoSession()
  if (!demo || window.parent === window) return
  try {
    window.parent.postMessage({ source: 'morenta-demo', ...message }, demo.frame)
  } catch {
    // The framing page only loses a hint.
  }
}

/** Lets the framing page see that somebody is still trying things out. */
export function startDemoActivityPings() {
  if (!demoSession()) return
  let last = -Infinity
  const ping = () => {
    if (performance.now() - last < activityPause) return
    last = performance.now()
    postToDemoParent({ type: 'activity' })
  }
  for (const type of ['pointerdown', 'keydown']) {
    window.addEventListener(type, ping, { capture: true, passive: true })
  }
}
