const prefix = 'morenta_demo_ls:'

declare global {
  interface Window {
    morentaDemoStorage?: boolean
  }
}

/**
 * Puts a view over the tab's session storage in the place of the page's local storage. Whatever a
 * demonstration keeps stays apart from the real session, and from demonstrations in other tabs.
 */
export function installDemoStorage() {
  if (window.morentaDemoStorage) return
  const value = storageView(sessionStorage)
  Object.defineProperty(window, 'localStorage', { value, configurable: true })
  window.morentaDemoStorage = true
}

function storageView(store: Storage): Storage {
  const read = (key: string | symbol) =>
    typeof key === 'string' ? store.getItem(prefix + key) : null
  const keys = () =>
    Object.keys(store)
      .filter((key) => key.startsWith(prefix))
      .map((key) => key.slice(prefix.length))

  const methods: Storage = {
    get length() {
      return keys().length
    },
    key: (index) => keys()[index] ?? null,
    getItem: read,
    setItem: (key, value) => store.setItem(prefix + key, value),
    removeItem: (key) => store.removeItem(prefix + key),
    clear: () => keys().forEach((key) => store.removeItem(prefix + key)),
  }

  // A storage also offers its entries as properties.
  return new Proxy<Storage>(Object.create(methods), {
    get: (_, key: string) => (key in methods ? methods[key] : (read(key) ?? undefined)),
    set(_, key: string, value: string) {
      methods.setItem(key, value)
      return true
    },
    deleteProperty(_, key: string) {
      methods.removeItem(key)
      return true
    },
    has: (_, key: string) => key in methods || read(key) !== null,
    ownKeys: keys,
    getOwnPropertyDescriptor(_, key: string) {
      const value = read(key)
      if (value === null) return undefined
      return { value, writable: true, enumerable: true, configurable: true }
    },
  })
}
