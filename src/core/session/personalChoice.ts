import { readStored, writeStored } from '../deviceStorage'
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
    read: () => readStored(storageKey()) ?? readStored(name),
    save: (value: string) => writeStored(storageKey(), value),
  }
}
