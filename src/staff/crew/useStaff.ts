import { computed, reactive } from 'vue'
import { useActs } from '@/components/useActs'
import { apiCall, apiCallNoData } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useAuthStore } from '@/core/session/auth'
import type { VenueRole } from '@/core/session/roles'
import type { StaffMember, StaffRemoval } from '../records'
import { isViewer, rowId, type Viewer } from './staffRights'
import { pathOf, useStaffChanges } from './useStaffChanges'

/** Everybody who belongs to the venue, and what an owner does about them. */
export function useStaff() {
  const auth = useAuthStore()
  const { answer, loading, failure, failing, load, show } = useLiveAnswer(() =>
    apiCall<readonly StaffMember[]>('/venue/staff'),
  )
  const { write } = createRepeatableWrite()
  const { busy, act } = useActs(() => undefined, failing)

  const viewer = computed<Viewer>(() => ({
    userId: auth.userId,
    role: auth.venueRole,
    isFounder: !!answer.value?.some(({ isPrimary, userId }) => isPrimary && userId === auth.userId),
  }))

  function put(changed: Partial<StaffMember>, person: StaffMember) {
    const id = rowId(person)
    show((answer.value ?? []).map((one) => (rowId(one) === id ? { ...one, ...changed } : one)))
  }

  /** The server only says that it isn't allowed; the owner wants to know what to do instead. */
  function reasonOf(error: unknown, person: StaffMember): unknown {
    if (!(error instanceof ApiError) || error.statusCode !== 403) return error
    if (person.isPrimary) return new Error('STAFF_FOUNDER_STAYS', { cause: error })
    if (isViewer(person, viewer.value)) return new Error('STAFF_OWN_ROLE_STAYS', { cause: error })
    return new Error('FORBIDDEN', { cause: error })
  }

  const known = (person: StaffMember) => answer.value?.find((one) => rowId(one) === rowId(person))

  const { asSwitched, ...changes } = useStaffChanges({ act, write, put, load, known, reasonOf })

  // What follows fails with what the server said, for the dialog that asked.

  async function invite(email: string, role: VenueRole): Promise<StaffMember> {
    const invited = await write<StaffMember>('/venue/staff', { body: { email, role } })
    show([invited, ...(answer.value ?? [])])
    return invited
  }

  async function remove(person: StaffMember): Promise<StaffRemoval> {
    try {
      return await write<StaffRemoval>(pathOf(person), { method: 'DELETE' })
    } catch (error) {
      // Another owner was quicker, or there is nothing else to say of it: the person is gone.
      const status = error instanceof ApiError ? error.statusCode : 0
      if (status === 404 || (status >= 200 && status < 300)) return {}
      throw reasonOf(error, person)
    } finally {
      await load()
    }
  }

  async function setPassword(person: StaffMember, newPassword: string, myPassword: string) {
    const body = { newPassword, myPassword }
    await apiCallNoData(`${pathOf(person)}/reset-password`, { method: 'POST', body })
  }

  async function handOver(person: StaffMember) {
    // Done already, it would be refused: whoever asks again isn't the first owner any more.
    await write(`${pathOf(person)}/make-founder`)
    await load()
  }

  return reactive({
    people: computed(() => answer.value?.map(asSwitched)),
    viewer,
    loading,
    failure,
    load,
    busy,
    ...changes,
    invite,
    remove,
    setPassword,
    handOver,
  })
}

export type Staff = ReturnType<typeof useStaff>
