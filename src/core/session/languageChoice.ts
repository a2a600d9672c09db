import { isSupportedLanguage, normalizeLanguage } from '../i18n/languages'
import { postLanguage } from './calls'

interface PendingChoice {
  /** Null: chosen while nobody was signed in, for whoever signs in next. */
  userId: string | null
  code: string
}

/**
 * Brings a language picked on the device to the account, and an account's language to the device,
 * so that an older reply of the server never undoes a newer choice.
 */
export function createLanguageChoice() {
  let pending: PendingChoice | null = null
  let savedAt = 0

  async function send(userId: string, code: string) {
    try {
      await postLanguage(code)
    } catch {
      return // Still pending: sent again when the session is read next time.
    }
    savedAt = Date.now()
    if (pending?.userId === userId && pending.code === code) pending = null
  }

  return {
    choose(userId: string | null, code: string) {
      pending = { userId, code }
      if (userId) void send(userId, code)
    },

    forget() {
      pending = null
    },

    /** The language to switch to after reading the account, or null to stay. */
    reconcile(userId: string, accountLanguage: string | null, askedAt: number): string | null {
      const choice = pending && (pending.userId ?? userId) === userId ? pending : null
      if (!choice && askedAt < savedAt) return null
      if (choice) {
        choice.userId = userId
        if (choice.code === accountLanguage) pending = null
        else void send(userId, choice.code)
      }
      const code = choice?.code ?? normalizeLanguage(accountLanguage)
      return code && isSupportedLanguage(code) ? code : null
    },
  }
}
