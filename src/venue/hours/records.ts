/** Times of day are "HH:MM". A closing time at or before the opening time is on the next day. */
export interface DayInterval {
  opensAt: string
  closesAt: string
}

export interface OpeningInterval extends DayInterval {
  /** 0 is Monday. */
  dayOfWeek: number
}

/** A few days on which the week doesn't hold. */
export interface HoursException {
  id: string
  /** Calendar days, YYYY-MM-DD; without an end it is a single one. */
  startDate: string
  endDate?: string
  /** Closed, booked for an event, or open at other hours. */
  type: 'closed' | 'reserved' | 'custom'
  note?: string
  /** The other hours. */
  intervals?: DayInterval[]
}

export interface OpeningHours {
  timezone: string
  weekly: OpeningInterval[]
  exceptions: HoursException[]
}

/** When the couriers drive; an empty week means whenever the venue is open. */
export interface CourierHours {
  weekly: OpeningInterval[]
}

/** What the hours say of this moment. */
export interface HoursStatus {
  status: 'open' | 'reserved' | 'closed'
  until?: string
  nextOpen?: string
  /** The day of the week it speaks of: after midnight the evening before, while that lasts. */
  weekday: number
}
