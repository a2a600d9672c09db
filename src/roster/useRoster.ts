import { computed, reactive } from 'vue'
import { usePendingEdits } from '@/components/editing/usePendingEdits'
import { oneSaveForEach } from '@/components/editing/oneSaveAtATime'
import { useActs } from '@/components/useActs'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useAuthStore } from '@/core/session/auth'
import { canHandleMember, isPatched } from './crew/crewRules'
import type { RosterMember, RosterPatch, RosterState } from './records'

/** What is changed in the row itself, and shows there at once. */
type RowEdit = Pick<RosterPatch, 'status' | 'plannedStart' | 'plannedEnd'>

/** Somebody becomes late without anybody telling it. */
const askEvery = 60_000

/** Who works today and where, as the server keeps it, and the one way to change it. */
export function useRoster() {
  const auth = useAuthStore()
  const failing = useBoardFailure()
  const { answer, loading, failure, load, take } = useLiveAnswer<RosterState>(
    () => apiCall('/venue/roster'),
    { follows: ['roster.changed'], every: askEvery, failing },
  )

  /** Every change is answered with the whole roster. */
  const send = (userId: string, body: RosterPatch) =>
    changeOrLook(
      take(apiCall(`/venue/roster/${userId}`, { method: 'PATCH', body })),
      load,
      () => !!answer.value?.members.some((one) => one.userId === userId && isPatched(one, body)),
    )

  const { busy, act } = useActs(() => undefined, failing)
  const change = ({ userId }: RosterMember, patch: RosterPatch) =>
    act(userId, () => send(userId, patch))

  const edits = usePendingEdits<RowEdit>()
  const saveRow = oneSaveForEach(async (userId) => {
    const sent = edits.changes.value.get(userId)
    if (!sent) return
    failure.value = ''
    await send(userId, sent).catch(failing.refuse)
    edits.settle(new Map([[userId, sent]]))
  })

  function edit({ userId }: RosterMember, fields: RowEdit) {
    edits.change(userId, fields)
    void saveRow(userId)
  }

  return reactive({
    state: answer,
    members: computed(() =>
      (answer.value?.members ?? []).map((member): RosterMember => {
        const pending = edits.changes.value.get(member.userId)
        return pending ? { ...member, ...pending } : member
      }),
    ),
    viewer: computed(() => auth.venueRole),
    canHandle: (member: RosterMember) => canHandleMember(auth.venueRole, member),
    loading,
    failure,
    load,
    /** Whose place or role is being changed. */
    busy,
    change,
    edit,
  })
}

export type Roster = ReturnType<typeof useRoster>
