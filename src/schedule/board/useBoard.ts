/*
 * Derives everything the board draws from the schedule's state and the moves just made by
 * dragging. The moves are laid over the shifts first; people, rows and open cells then follow from
 * those moved shifts, so a dropped shift shows in its new place at once. Each list is compared
 * with its former value, and what is alike keeps its identity.
 */
import { computed, reactive, ref } from 'vue'
import { formatIsoDay } from '@/core/i18n/dates'
import { useLabels } from '@/core/i18n/labels'
import { isAlike, keepUnchanged } from '@/core/keepUnchanged'
import { useAuthStore } from '@/core/session/auth'
import { useShiftMoves } from '../drag/useShiftMoves'
import { isDeclinedByAll, type ScheduleState } from '../records'
import type { Schedule } from '../useSchedule'
import { boardPeople, boardRows, movedShifts, openCells, type BoardRow } from './boardRows'
import { holidayText } from './staffing'

/** A day's column. */
export interface BoardDay {
  day: string
  /** "pon." or "P". */
  weekday: string
  /**
   * In a month "5", in a week "5.01".
   */
  date: string
  isToday: boolean
  isPast: boolean
  isSunday: boolean
  closed: boolean
  /** A holiday's name. */
  holiday: string
}

/** Everything that the board draws. What didn't change stays the same record, and isn't drawn again. */
export function useBoard(schedule: Schedule) {
  const labels = useLabels()
  const auth = useAuthStore()
  const showOutside = ref(false)
  const { moves, move } = useShiftMoves(schedule)

  // Until there is a state, an empty one takes its place, so nothing below has to ask for null.
  const state = computed(() => schedule.state ?? nothing)
  const shifts = computed(() => movedShifts(state.value.shifts, moves.value))
  const people = computed(() => boardPeople(state.value, shifts.value, showOutside.value))
  const isMonth = computed(() => state.value.days.length > 7)

  // Vue hands a computed its former value, undefined at first. Without it keepUnchanged would have
  // nothing to compare, and every row would be a new record after each change.
  const rowsOf = (group: 'crew' | 'reserve') =>
    computed<readonly BoardRow[]>((before) =>
      keepUnchanged(before, boardRows(state.value, shifts.value, people.value[group], auth.userId)),
    )

  const days = computed<readonly BoardDay[]>((before) => {
    // Days are ISO texts, whose alphabetical order is the order of time, so comparing them as
    // strings is enough.
    const { today } = state.value
    const now = state.value.days.map((one): BoardDay => {
      const { day, weekday, closed } = one
      const date = String(Number(day.slice(8)))
      return {
        day,
        weekday: formatIsoDay(day, { weekday: isMonth.value ? 'narrow' : 'short' }),
        date: isMonth.value ? date : `${date}.${day.slice(5, 7)}`,
        isToday: day === today,
        isPast: day < today,
        isSunday: weekday === 6,
        closed: !!closed,
        holiday: holidayText(labels, one),
      }
    })
    // All or nothing here: if a single day differs, the whole list is replaced.
    return before && isAlike(before, now) ? before : now
  })

  // Unwraps the refs, so that readers need no .value. Taking a plain value out by destructuring
  // would cut it off from later changes.
  return reactive({
    showOutside,
    /** How many people the schedule leaves out. */
    outside: computed(() => people.value.outside),
    isMonth,
    days,
    shifts,
    crew: rowsOf('crew'),
    reserve: rowsOf('reserve'),
    openCells: computed<ReturnType<typeof openCells>>((before) =>
      keepUnchanged(before, openCells(state.value, shifts.value)),
    ),
    /** The shifts for which somebody has been asked who may still say yes. */
    askedFor: computed<readonly string[]>((before) =>
      keepUnchanged(
        before,
        state.value.offers
          .filter((offer) => offer.status === 'open' && !isDeclinedByAll(offer))
          .map(({ shiftId }) => shiftId),
      ),
    ),
    move,
  })
}

export type Board = ReturnType<typeof useBoard>

/**
 * One object shared by every board without a state, so nobody may write to it.
 */
const nothing: ScheduleState = {
  today: '',
  now: { day: '', min: 0 },
  days: [],
  people: [],
  shifts: [],
  marks: [],
  facts: [],
  warnings: [],
  pay: [],
  coverage: [],
  demand: [],
  publications: [],
  absences: [],
  offers: [],
  acks: { userIds: [] },
  approvals: [],
}
