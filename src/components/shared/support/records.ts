/** A consultant of the platform who is on the phone with the venue and sees its screens. */
export interface SupportSession {
  id: string
  userId: string
  /** The consultant's name for the staff; may be empty. */
  supportName: string
  /** The person whose screen the consultant follows. */
  following: string | null
}

/** The venue's wish to talk with a consultant. */
export interface SupportRequest {
  status: 'waiting' | 'scheduled'
  /** Asked for by whoever is signed in. */
  mine: boolean
  urgent: boolean
  requesterName: string
  scheduledAt: string | null
  /** A proposed time that didn't suit the venue. */
  declinedSlot: string | null
}

export type SupportTimeSlot = 'morning' | 'noon' | 'afternoon' | 'evening'

export interface NewSupportRequest {
  topic: string
  slot: SupportTimeSlot | 'anytime'
  /** The venue can't take orders. */
  urgent: boolean
}
