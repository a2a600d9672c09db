import type { VenueRole } from './roles'

/** Order of the home tiles that a person arranged, by tile block. */
export type TileOrder = Record<string, string[]>

/** Preferences that follow a person to every device. */
export interface UiPrefs {
  /** Folded panels. */
  collapsed?: string[]
  /** Use of each tile: how often, and when last (Unix seconds). */
  recent?: Record<string, [count: number, lastUse: number]>
  /** Absent: the venue's own way. */
  statsBasis?: 'net' | 'gross'
}

export type Gender = 'male' | 'female'

export interface TrainingVenue {
  venueId: string
  venueName: string
  voluntary: boolean
}

/** A person signed in on this device. */
export interface DeviceAccount {
  userId: string
  firstName: string
  venueRole: VenueRole | null
  venueName: string | null
}

/** Who is signed in, and where, as the server sees it. */
export interface MeReply {
  user: {
    id: string
    email: string
    firstName: string
    phone: string | null
    gender: Gender | null
    language: string | null
    isPlatformAdmin: boolean
    isSupportConsultant: boolean
    tileOrder: TileOrder
    uiPrefs: UiPrefs
    photoToGuests: boolean
    scheduleReserve: boolean
  }
  activeVenueId: string | null
  venueRole: VenueRole | null
  extraRoles: VenueRole[]
  venueName: string | null
  venueTimezone: string | null
  venueOpen: boolean
  venueMember: boolean
  isDemo: boolean
  trainingVenues: TrainingVenue[]
}

/** The reply to a sign-in, a registration and the entry into training. */
export interface SignInReply {
  user: { id: string }
  activeVenueId: string | null
  venueRole: VenueRole | null
  token?: string
  trainingVenues?: TrainingVenue[]
}

export interface Registration {
  email: string
  password: string
  firstName: string
  gender: Gender
}
