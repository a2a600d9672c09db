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

/** The times of day for which a consultation may be asked. */
export const supportTimeSlots = {
  morning: 'SUPPORT_REQ_MORNING',
  noon: 'SUPPORT_REQ_NOON',
  afternoon: 'SUPPORT_REQ_AFTERNOON',
  evening: 'SUPPORT_REQ_EVENING',
} as const

export interface NewSupportRequest {
  topic: string
  slot: keyof typeof supportTimeSlots | 'anytime'
  /** The venue can't take orders. */
  urgent: boolean
}
