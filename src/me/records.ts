import type {
  AbsenceReport,
  ScheduleMark,
  ScheduleSkill,
  Shift,
  ShiftSpan,
  StaffContact,
} from '../schedule/records'

/** A person's own schedule: two weeks of it, and all that is asked of them. */
export interface MySchedule {
  /** The business day, with which the two weeks begin. */
  today: string
  me: { userId: string; name: string; hasPhoto: boolean; owner: boolean }
  /** Published ones. */
  shifts: MyShift[]
  /** Also those of the days that somebody asks about, which mostly lie beyond the two weeks. */
  marks: ScheduleMark[]
  /** Wait for the person's answer. */
  offers: MyOffer[]
  /** The person said yes, and somebody who runs the venue has still to allow it. */
  taking?: MyOffer[]
  requests: MyRequest[]
  /** The newest, whether the person has seen it or not. */
  publication?: { id: string; fromDay: string; toDay: string; acked: boolean } | null
  availRequest?: MyAvailabilityRequest | null
  absences: Omit<AbsenceReport, 'freed' | 'userId'>[]
  /** Shifts that the person's absences freed. */
  released: ReleasedShift[]
  /** This calendar month; the target is missing without a contract that has one. */
  month?: { minutes: number; targetMinutes?: number | null } | null
  /** What the browser subscribes with; empty where nothing is pushed. */
  push: { key: string }
  profile: StaffContact
  /** Whom to phone when a shift is missed that begins soon. */
  call: { name: string; phone: string }[]
}

/** Whatever says of a shift when it is and what is done on it. */
type ShiftDetail = Pick<Shift, 'day' | 'start' | 'end' | 'skill' | 'also'>

export interface MyShift extends ShiftDetail {
  id: string
  /** Begins within two hours, or runs. */
  soon?: boolean
  started?: boolean
  /** The colleague whose shift it was; empty when it was always the person's. */
  covering?: string
  /** Otherwise than it was published. */
  changed?: boolean
  /** A colleague wants to swap it for one of theirs. */
  busy?: boolean
  withMe: ShiftColleague[]
}

export interface ShiftColleague extends ShiftSpan {
  userId: string
  name: string
  hasPhoto?: boolean
  skill: ScheduleSkill
  also?: ScheduleSkill[]
}

/** A question to the person whether they take a shift. */
export interface MyOffer extends ShiftDetail {
  id: string
  /** Somebody is missing, a colleague gives it away, or wants one of the person's for it. */
  kind: 'cover' | 'giveaway' | 'swap'
  fromName?: string
  /** What the colleague gets, in a swap. */
  mine?: Pick<Shift, 'day' | 'start' | 'end'>
}

/** A shift that the person wants to give away or to swap. */
export interface MyRequest extends Pick<Shift, 'day' | 'start' | 'end'> {
  id: string
  kind: 'giveaway' | 'swap'
  shiftId: string
  /** The colleague's, in a swap. */
  other?: Pick<Shift, 'day' | 'start' | 'end'> & { name: string }
  /** Nobody has answered yet, a colleague agrees, it is allowed, or it isn't. */
  status: 'open' | 'pending' | 'taken' | 'rejected'
  askedNames: string[]
  takenByName?: string
  /** Empty when it was enough that both agreed. */
  decidedByName?: string
}

/** On which days of a coming period can the person work? */
export interface MyAvailabilityRequest {
  id: string
  fromDay: string
  toDay: string
  deadline: string
  /** Already planned in the period. */
  shifts: Pick<Shift, 'day' | 'start'>[]
  done: boolean
}

export interface ReleasedShift extends Pick<Shift, 'id' | 'day' | 'start' | 'end'> {
  /** Missing while nobody has it. */
  takenByName?: string
}

export interface GiveCandidate {
  userId: string
  name: string
  hasPhoto?: boolean
}

/** A colleague's shift that the person can ask for. */
export interface SwapOption extends ShiftDetail, GiveCandidate {
  otherShiftId: string
}

/** What a link shows that asks somebody about a shift without a sign-in. */
export interface ShiftLink {
  venueName: string
  firstName: string
  /** In which the person reads the application. */
  lang: string
  kind: 'offer' | 'giveaway'
  /** Who gives it away. */
  fromName?: string
  shift?: ShiftDetail | null
  state: ShiftLinkState
}

/** Only an "open" one can still be answered; the others say how it ended. */
export type ShiftLinkState =
  | 'open'
  | 'yours'
  | 'pending'
  | 'declined'
  | 'rejected'
  | 'cancelled'
  | 'claimed'
  | 'gone'
  | 'expired'

/** A person's own working time. */
export interface WorktimeMe {
  clockedIn: boolean
  since?: string | null
  /** Today's shift, such as "15:00". */
  planned?: { start: string; end: string } | null
  /** Decimal numbers; a week is the last seven days. */
  todayHours: number
  weekHours: number
}
