import { groupBy } from '@/core/groupBy'
import type {
  ScheduleFact,
  ScheduleMarkKind,
  SchedulePay,
  SchedulePerson,
  ScheduleState,
  ScheduleWarning,
  Shift,
} from '../records'

/** Where a shift stands on the board. */
export interface ShiftPlace {
  /** Nobody's yet without one. */
  userId: string | null
  day: string
}

/** One person's day on the board. */
export interface BoardCell {
  day: string
  mark?: ScheduleMarkKind
  /** By their beginnings. */
  shifts: readonly Shift[]
  fact?: ScheduleFact
  warnings?: readonly ScheduleWarning[]
}

export interface BoardRow {
  /** The person's, or "open". */
  id: string
  person: SchedulePerson
  cells: readonly BoardCell[]
  pay?: SchedulePay
  warningCount: number
  /** The person has seen the published schedule. */
  hasSeen: boolean
  /** Shifts can be dropped here: owners only take some themselves. */
  takesShifts: boolean
}

export const openRow = 'open'

/** The shifts as they stand once those are moved that somebody has just dropped elsewhere. */
export function movedShifts(
  shifts: readonly Shift[],
  moves: ReadonlyMap<string, ShiftPlace>,
): readonly Shift[] {
  if (!moves.size) return shifts
  return shifts.map((shift) => ({ ...shift, ...moves.get(shift.id) }))
}

function cellKey(userId: string | null | undefined, day: string): string {
  return `${userId ?? openRow}|${day}`
}

/** Everybody with a place in the schedule, owners as reserve after all others. */
export function boardPeople(
  { people }: Pick<ScheduleState, 'people'>,
  shifts: readonly Shift[],
  showOutside: boolean,
) {
  const busy = new Set(shifts.map(({ userId }) => userId))
  const crew = people.filter(({ role }) => role !== 'owner')
  const inside = crew.filter(({ userId, inSchedule }) => inSchedule || busy.has(userId))
  const owners = people.filter(({ role }) => role === 'owner')
  return {
    crew: showOutside ? crew : inside,
    reserve: owners.filter(({ userId, reserve }) => reserve || busy.has(userId)),
    outside: crew.length - inside.length,
  }
}

/** What the board shows, made once for each state: no cell looks anything up while it is drawn. */
export function boardRows(
  state: ScheduleState,
  shifts: readonly Shift[],
  people: readonly SchedulePerson[],
  me: string | null,
): BoardRow[] {
  const cells = cellsOf(state, shifts)
  const pay = new Map(state.pay.map((entry) => [entry.userId, entry]))
  const seen = new Set(state.acks.userIds)
  const warnings = groupBy(state.warnings, ({ userId }) => userId)
  return people.map((person) => {
    const { userId, role, reserve } = person
    return {
      id: userId,
      person,
      cells: state.days.map(({ day }) => cells(userId, day)),
      pay: pay.get(userId),
      warningCount: warnings.get(userId)?.length ?? 0,
      hasSeen: seen.has(userId),
      takesShifts: role !== 'owner' || (userId === me && !!reserve),
    }
  })
}

/** The days' shifts that nobody has yet. */
export function openCells(
  state: Pick<ScheduleState, 'days'>,
  shifts: readonly Shift[],
): BoardCell[] {
  const byDay = groupBy(
    shifts.filter(({ userId }) => !userId),
    ({ day }) => day,
  )
  return state.days.map(({ day }) => ({ day, shifts: byDay.get(day)?.sort(byStart) ?? none }))
}

const none: readonly Shift[] = []

function cellsOf(state: ScheduleState, shifts: readonly Shift[]) {
  const place = ({ userId, day }: { userId?: string | null; day: string }) => cellKey(userId, day)
  const shiftsAt = groupBy(shifts, place)
  for (const there of shiftsAt.values()) there.sort(byStart)
  const marks = new Map(state.marks.map((mark) => [place(mark), mark.kind]))
  const facts = new Map(
    state.facts.filter(({ status }) => status !== 'absent').map((fact) => [place(fact), fact]),
  )
  const warnings = groupBy(state.warnings, place)
  return (userId: string, day: string): BoardCell => {
    const key = cellKey(userId, day)
    return {
      day,
      mark: marks.get(key),
      shifts: shiftsAt.get(key) ?? none,
      fact: facts.get(key),
      warnings: warnings.get(key),
    }
  }
}

function byStart(one: Shift, other: Shift): number {
  return one.start - other.start
}
