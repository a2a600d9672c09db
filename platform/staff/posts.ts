import type { VenueRole } from '../../src/core/session/roles.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { businessDay } from '../venue/clock.ts'
import { workingDayOf } from '../venue/workingDay.ts'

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

const bookOf = stateOf((venue: Venue) => ({
  day: businessDay(venue),
  posts: new Map<string, TodayPosts>(),
}))

/** Where each person works today, by user id. The next day begins with nobody posted anywhere. */
export function postsOf(venue: Venue): Map<string, TodayPosts> {
  const book = bookOf(venue)
  const today = businessDay(venue)
  const { open, openedAt } = workingDayOf(venue)
  // While nobody closes the venue, its crew stays on.
  const hasClosed = !open || businessDay(venue, openedAt) > book.day
  if (book.day !== today && hasClosed) book.posts = new Map()
  book.day = today
  return book.posts
}

export function todayPosts(venue: Venue, userId: string): TodayPosts {
  return postsOf(venue).get(userId) ?? noPosts
}
