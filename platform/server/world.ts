import { randomUUID } from 'node:crypto'
import type { VenueRole } from '../../src/core/session/roles.ts'
import type { StaffStatus } from '../../src/staff/records.ts'
import { newEmployment, type Employment } from '../staff/employment.ts'
import { EventHub } from './eventHub.ts'
import { Faults } from './faults.ts'
import { IdempotentReplies } from './idempotentReplies.ts'

export interface Venue {
  id: string
  name: string
  timeZone: string
  position: { lat: number; lng: number } | null
  /** The first owner, who can't leave before handing the venue over. */
  founderId: string | null
  /** Its owner is still setting it up, and no day has been opened yet. */
  isNew: boolean
  /** It has opened its doors to guests at some time, whatever the hour says now. */
  hasOpened: boolean
  /** When it was first asked for: the demo's evening was then in full swing. */
  begunAt: Date
}

export interface Membership {
  id: string
  venue: Venue
  role: VenueRole
  extraRoles: VenueRole[]
  status: Exclude<StaffStatus, 'training'>
  /** Works in the venue's training copy only. */
  trainingOnly: boolean
  /** What the person practises as; without it their own role. */
  trainingRole: VenueRole | null
  /** Holds the key: may open and close the day whatever the role. */
  opensDay: boolean
  /** Buys for the venue at any hour, also before the day begins. */
  buysAnytime: boolean
  employment: Employment
}

export interface User {
  id: string
  email: string
  password: string
  firstName: string
  phone: string | null
  gender: 'male' | 'female' | null
  language: string | null
  isPlatformAdmin: boolean
  isSupportConsultant: boolean
  memberships: Membership[]
}

/**
 * Everything one base address knows: its people, its venues and what goes on in them. Areas keep
 * their own part of it with `stateOf`.
 */
export class World {
  readonly events = new EventHub()
  readonly faults = new Faults()
  readonly replies = new IdempotentReplies<{ data: unknown; headers: Headers }>()

  constructor(
    /** The part of the address before /api/v1: empty for the main world. */
    readonly base: string,
    readonly users: User[],
    readonly venues: Venue[],
  ) {}
}

/**
 * What an area keeps for one owner (a venue, a user, a world), seeded when it is first asked for:
 * `const floorOf = stateOf((venue: Venue) => seedFloor(venue))`.
 */
export function stateOf<Owner extends object, State>(seed: (owner: Owner) => State) {
  const states = new WeakMap<Owner, State>()
  return (owner: Owner): State => {
    let state = states.get(owner)
    if (state === undefined) {
      state = seed(owner)
      states.set(owner, state)
    }
    return state
  }
}

export function newVenue(name: string, position: Venue['position'] = null): Venue {
  const timeZone = 'Europe/Warsaw'
  const begun = { founderId: null, isNew: false, hasOpened: true, begunAt: new Date() }
  return { id: newId(), name, timeZone, position, ...begun }
}

export function newMembership(venue: Venue, role: VenueRole): Membership {
  return {
    id: newId(),
    venue,
    role,
    extraRoles: [],
    status: 'active',
    trainingOnly: false,
    trainingRole: null,
    opensDay: false,
    buysAnytime: false,
    employment: newEmployment(role),
  }
}

/** Somebody who comes to work here, and isn't only invited, practising or turned away. */
export function worksHere({ status, trainingOnly }: Membership): boolean {
  return status === 'active' && !trainingOnly
}

export function newId(): string {
  return randomUUID()
}
