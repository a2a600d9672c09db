import type { VenueRole } from '../../src/core/session/roles.ts'
import { stateOf, type Venue } from '../server/world.ts'

/** What a person is and does today only. */
export interface TodayPosts {
  tempRole: VenueRole | null
  stationIds: string[]
  roomIds: string[]
  coversAllRooms: boolean
  coversSupply: boolean
  /** Minutes from midnight in place of the schedule's; null when nobody knows the hour. */
  hours: { start?: number | null; end?: number | null }
}

export const noPosts: TodayPosts = {
  tempRole: null,
  stationIds: [],
  roomIds: [],
  coversAllRooms: false,
  coversSupply: false,
  hours: {},
}

/** Where each person works today, by user id. */
export const postsOf = stateOf((_venue: Venue) => new Map<string, TodayPosts>())

export function todayPosts(venue: Venue, userId: string): TodayPosts {
  return postsOf(venue).get(userId) ?? noPosts
}
