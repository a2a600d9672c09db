import type { HistoryState, RouterHistory } from 'vue-router'

type Listener = Parameters<RouterHistory['listen']>[0]
type Move = Parameters<Listener>[2]

interface Entry {
  location: string
  state: HistoryState
}

/**
 * The router's history while the public site frames the application. It lives in memory, so that
 * going back inside the demonstration never moves the page around it; the address bar only follows.
 */
export function demoRouterHistory(path = '/'): RouterHistory {
  const base = path.replace(/\/$/, '')
  const opened = openedLocation(base)
  const listeners = new Set<Listener>()
  let current: Entry = {
    location: opened,
    state: stateAt(opened, { position: 0, replaced: true }),
  }
  let entries = [current]
  let index = 0

  function show(next: Entry) {
    current = next
    entries[index] = next
    try {
      history.replaceState(next.state, '', base + next.location)
    } catch {
      // Some browsers refuse many changes in a row. The history itself doesn't depend on them.
    }
  }

  return {
    base,
    get location() {
      return current.location
    },
    get state() {
      return current.state
    },

    push(location, data) {
      const { location: back, state } = current
      const scroll = { left: window.scrollX, top: window.scrollY }
      entries[index] = { location: back, state: { ...state, forward: location, scroll } }
      entries = entries.slice(0, ++index)
      show({ location, state: stateAt(location, { back, ...data, position: index }) })
    },

    replace(location, data) {
      const { state } = current
      const changes = { current: location, replaced: true, scroll: null }
      show({ location, state: { ...state, ...changes, ...data, position: index } })
    },

    go(delta, notify = true) {
      const from = current.location
      const target = Math.min(Math.max(index + delta, 0), entries.length - 1)
      const moved = target - index
      if (moved === 0) return
      index = target
      show(entries[target] ?? current)
      if (!notify) return
      // The router keeps the names of these values to itself.
      const move = { type: 'pop', direction: moved < 0 ? 'back' : 'forward', delta: moved } as Move
      for (const listener of listeners) listener(current.location, from, move)
    },

    listen(listener) {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
    createHref: (location) => base + location,
    destroy: () => listeners.clear(),
  }
}

function stateAt(current: string, more: HistoryState): HistoryState {
  return { back: null, current, forward: null, replaced: false, scroll: null, ...more }
}

/** Where the page was opened, as the router sees it. */
function openedLocation(base: string): string {
  const { pathname, search, hash } = location
  const isInside = pathname.toLowerCase().startsWith(base.toLowerCase())
  return ((isInside && pathname.slice(base.length)) || '/') + search + hash
}
