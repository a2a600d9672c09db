import type { VenueQrConfig } from '../records'

/** What the cards say below their code, in the venue's own language first. */
export function tentTexts({ venueLanguage, tent }: VenueQrConfig): string[] {
  const codes = new Set([venueLanguage, tent.lang2, tent.lang3])
  return [...codes].flatMap((code) => (code && tent.texts[code]) || [])
}

interface CardProtection {
  isProtected: boolean
  /** When the present token was made. */
  since: string | null
  /** Last day on which older cards still pass; null once they don't. */
  pendingUntil: string | null
}

/** The server counts its days by UTC, and so does `today`. */
export function cardProtection(
  config: VenueQrConfig,
  today = new Date().toISOString().slice(0, 10),
): CardProtection {
  const { protection } = config
  const { rotatedAt, prevUntil } = protection ?? config
  const until = prevUntil?.slice(0, 10) ?? ''
  return {
    isProtected: protection ? protection.token : !!config.token,
    since: rotatedAt ?? null,
    pendingUntil: until && until >= today ? until : null,
  }
}
