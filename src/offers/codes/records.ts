/** How strictly the codes on tables are checked. Days are YYYY-MM-DD or a moment that begins so. */
export interface QrProtection {
  /** Guests must be near the venue. */
  geofence: boolean
  /** The venue's place is known, without which nobody can be near it. */
  coordsSet: boolean
  geofenceRadiusM: number
  /** Whether cards carry a token; the token itself stands in the configuration. */
  token: boolean
  rotatedAt?: string | null
  /** Last day on which older cards still pass. */
  prevUntil?: string | null
  /** The same day, if the cards were protected now. */
  nextPrevUntil?: string | null
}

/** What the cards on the tables say, and what their codes lead to. */
export interface VenueQrConfig {
  /** The venue's part of every link. */
  slug: string
  /** Sent along by every protected card. */
  token?: string | null
  venueLanguage: string
  rotatedAt?: string | null
  prevUntil?: string | null
  tent: {
    /** Further languages of the cards; empty: none. */
    lang2?: string | null
    lang3?: string | null
    /** What invites guests to scan, by language. */
    texts: Record<string, string>
  }
  protection?: QrProtection
}
