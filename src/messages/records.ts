import type { VenueRole } from '../core/session/roles'

/** A colleague at work, who can be written to now. */
export interface StaffMessageRecipient {
  userId: string
  name: string
  hasPhoto: boolean
  role: VenueRole
  /** What the person is today only. */
  tempRole: VenueRole | null
  /** Code of the language that the person reads the application in. */
  language: string
  /** Where the person works today, by name. */
  posts: string[]
  present: boolean
  clockedIn: boolean
}

/** A message that stays on screen until its reader says so. */
export interface StaffMessage {
  id: string
  fromUserId: string
  fromName: string
  /** Where the sender works today; may be empty. */
  fromPost: string
  toUserId: string
  text: string
  /** The sender's own words when `text` is a translation, else empty. */
  original: string
  lang: string
  action: MessageAction | null
}

/** A question or a task that the buttons of a message answer at once. */
export interface MessageAction {
  /** What it is about, such as "offer" for a shift that somebody may take. */
  kind: string
  /** The record it is about. */
  id: string
  /** Tells questions of one kind apart; the phone number of a colleague who is late. */
  sub?: string | null
}
