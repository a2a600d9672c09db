/*
 * Turns taps, marks and drags on the board into dialogs, menus and writes. A tap on a person's day
 * stores that place first, and the menu's computed values, its add action and a later mark all
 * read it from there. A mark is written through the schedule and ends by offering the freed shifts
 * to the search for substitutes. A drop is checked for a refusal before the board is asked to move
 * the shift.
 */
import { computed, reactive, shallowRef } from 'vue'
import { useDialogAbout } from '@/components/useDialogAbout'
import { useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import type { ShiftPlace } from './board/boardRows'
import { isOpen } from './board/staffing'
import type { Board } from './board/useBoard'
import { dropRefusal } from './drag/dropRules'
import type { ScheduleMarkKind, ScheduleReplies, Shift, ShiftInput } from './records'
import { newShift } from './shift/shiftForm'
import type { FreedShifts } from './substitutes/useFreedShifts'
import { tellDone } from './tellDone'
import type { Schedule } from './useSchedule'

/** What a tap or a dragged shift does on the board. */
export function usePlanning(schedule: Schedule, board: Board, freed: FreedShifts) {
  const labels = useLabels()
  const auth = useAuthStore()
  const shiftDialog = useDialogAbout<{ shift?: Shift; draft: ShiftInput }>()

  function openShift(shift: Shift) {
    // The shift may lack both fields, while the draft is given an empty list and null for them.
    const { also = [], userId = null } = shift
    shiftDialog.open({ shift, draft: { ...shift, also, userId } })
  }

  function addShift(place: ShiftPlace) {
    if (schedule.state) shiftDialog.open({ draft: newShift(schedule.state, place) })
  }

  function findSubstitute(shift: Shift) {
    shiftDialog.isOpen = false
    freed.find(shift)
  }

  // Searches the marks it is given, or else those of the current state. Undefined means no mark
  // there, or no state yet.
  const markAt = ({ userId, day }: ShiftPlace, marks = schedule.state?.marks) =>
    marks?.find((mark) => mark.userId === userId && mark.day === day)?.kind
  const place = shallowRef<ShiftPlace>({ userId: null, day: '' })
  // Days are compared as text. The empty day that `place` starts with sorts before any real one,
  // so nothing can be added before the first tap.
  const isAhead = ({ day }: ShiftPlace) => day >= schedule.today

  /** The day of a person that was tapped, and what can be done with it. */
  const dayMenu = reactive({
    isOpen: false,
    at: [0, 0] as [x: number, y: number],
    canAdd: computed(() => isAhead(place.value)),
    mark: computed(() => markAt(place.value)),
  })

  function pick(picked: ShiftPlace, at: [x: number, y: number]) {
    // A place without a person has no menu: a tap there starts a new shift at once, and on a past
    // day does nothing.
    if (picked.userId) {
      place.value = picked
      Object.assign(dayMenu, { isOpen: true, at })
    } else if (isAhead(picked)) addShift(picked)
  }

  /** Whoever is away frees their shifts of that day. */
  function mark(kind: ScheduleMarkKind | null) {
    // Copied now, because another tap may change `place` while this write is still on its way.
    const body = { ...place.value, kind }
    // Each mark goes out, also while others are on their way.
    void schedule.act(JSON.stringify(body), async () => {
      let freedIds: readonly string[] | undefined
      await schedule.unlessDone(
        async () => {
          const write = { method: 'PUT', body } as const
          const reply = await schedule.write<ScheduleReplies['mark']>('/schedule/marks', write)
          // An answer that names no shifts counts as an empty list. Undefined is thus left for the
          // lost answer, where `freedBy` looks them up in the state instead.
          freedIds = reply.freed ?? []
        },
        ({ marks }) => (markAt(body, marks) ?? null) === kind,
      )
      freed.offerAll(freedIds ?? freedBy(body))
    })
  }

  /** Where the answer was lost that would have named them. */
  const freedBy = ({ userId, day }: ShiftPlace) =>
    (schedule.state?.shifts ?? [])
      .filter((shift) => isOpen(shift) && shift.formerUserId === userId && shift.day === day)
      .map(({ id }) => id)

  function drop(shift: Shift, target: ShiftPlace) {
    // An open shift may have no `userId` at all while its place has null. Without the `?? null`,
    // dropping it where it came from would look like a move.
    const isElsewhere = target.day !== shift.day || target.userId !== (shift.userId ?? null)
    if (!schedule.state || schedule.readOnly || !isElsewhere) return
    const refusal = dropRefusal(schedule.state, shift, target, auth.userId)
    if (refusal) tellDone(labels[refusal])
    else board.move(shift.id, target)
  }

  return {
    shiftDialog,
    dayMenu,
    openShift,
    addShift: () => addShift(place.value),
    findSubstitute,
    pick,
    mark,
    drop,
    refuseOwner: () => tellDone(labels.SCHED_DROP_OWNER),
  }
}
