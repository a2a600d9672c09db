import { useAuthStore } from './auth'

/**
 * What each person chose on this device. A choice made before anybody signed in holds for everyone
 * who has made none.
 */
export function personalChoice(name: string) {
  const auth = useAuthStore()

  function storageKey() {
    return auth.userId ? `${name}:${auth.userId}` : name
  }

  return {
    read(): string | null {
      try {
        return localStorage.getItem(storageKey()) ?? localStorage.getItem(name)
      } catch {
        return null
      }
    },

    save(value: string) {
      try {
        localStorage.setItem(storageKey(), value)
      } catch {
        // The choice then lasts as long as the page.
      }
    },
  }
}
