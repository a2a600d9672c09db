import { computed, reactive, shallowReactive } from 'vue'
import { useActs } from '@/components/useActs'
import { confirmDone } from '@/components/notices/notices'
import { apiCall, apiCallNoData } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { clockText } from '@/core/i18n/dates'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import { useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import type { VenueRole } from '@/core/session/roles'
import { functionWords } from '@/schedule/scheduleVocabulary'
import type { StaffChange, StaffMember, StaffRemoval } from '../records'
import { isViewer, rowId, type Viewer } from './staffRights'

/** What is seen as done at once, and comes back if it is refused. */
type Permission = 'canOpenVenue' | 'buysAnytime'

/** Everybody who belongs to the venue, and what an owner does about them. */
export function useStaff() {
  const labels = useLabels()
  const auth = useAuthStore()
  const { answer, loading, failure, failing, load, show } = useLiveAnswer(() =>
    apiCall<readonly StaffMember[]>('/venue/staff'),
  )
  const { write } = createRepeatableWrite()
  const { busy, act } = useActs(() => undefined, failing)

  const hurried = shallowReactive(new Map<string, boolean>())
  const people = computed(() =>
    answer.value?.map((person) => ({
      ...person,
      canOpenVenue: hurried.get(`canOpenVenue ${rowId(person)}`) ?? person.canOpenVenue,
      buysAnytime: hurried.get(`buysAnytime ${rowId(person)}`) ?? person.buysAnytime,
    })),
  )
  const viewer = computed<Viewer>(() => ({
    userId: auth.userId,
    role: auth.venueRole,
    isFounder: !!answer.value?.some(({ isPrimary, userId }) => isPrimary && userId === auth.userId),
  }))

  function put(changed: Partial<StaffMember>, person: StaffMember) {
    const id = rowId(person)
    show((answer.value ?? []).map((one) => (rowId(one) === id ? { ...one, ...changed } : one)))
  }

  function endedText(endedWorkAt?: string | null): string {
    const time = clockText(endedWorkAt)
    return time && fillPlaceholders(labels.STAFF_WORK_ENDED_AT, { t: time })
  }

  function tellSaved(endedWorkAt?: string | null) {
    const ended = endedText(endedWorkAt)
    if (ended) confirmDone(`${labels.SAVED}. ${ended}`, 7000)
    else confirmDone(labels.SAVED, 4000)
  }

  /** The server only says that it isn't allowed; the owner wants to know what to do instead. */
  function reasonOf(error: unknown, person: StaffMember): unknown {
    if (!(error instanceof ApiError) || error.statusCode !== 403) return error
    if (person.isPrimary) return new Error('STAFF_FOUNDER_STAYS', { cause: error })
    if (isViewer(person, viewer.value)) return new Error('STAFF_OWN_ROLE_STAYS', { cause: error })
    return new Error('FORBIDDEN', { cause: error })
  }

  /** One change of one person at a time; after a refusal the list says how things really stand. */
  const change = (kind: string, person: StaffMember, work: () => Promise<unknown>) =>
    act(`${kind} ${rowId(person)}`, async () => {
      try {
        await work()
      } catch (error) {
        await load()
        throw reasonOf(error, person)
      }
    })

  const pathOf = (person: StaffMember) => `/venue/staff/${rowId(person)}`
  const patch = (person: StaffMember, word: string, body: object) =>
    write<StaffChange>(`${pathOf(person)}/${word}`, { method: 'PATCH', body })

  const changeRole = (person: StaffMember, role: VenueRole) =>
    person.role === role
      ? undefined
      : change('role', person, async () => {
          const { skills, ...row } = await patch(person, 'role', { role })
          put(row, person)
          if (!skills?.length) return confirmDone(labels.SAVED, 4000)
          const names = skills.map((skill) => labels[functionWords[skill].label]).join(', ')
          confirmDone(fillPlaceholders(labels.STAFF_ROLE_CHANGED_SKILLS, { s: names }), 9000)
        })

  const changeTraining = (person: StaffMember, trainingOnly: boolean, trainingRole?: VenueRole) =>
    change('training', person, async () => {
      const body = { trainingOnly, ...(trainingRole && { trainingRole }) }
      const { endedWorkAt, ...row } = await patch(person, 'training', body)
      put(row, person)
      tellSaved(endedWorkAt)
    })

  const allow = (person: StaffMember, permission: Permission, isAllowed: boolean) =>
    change(permission, person, async () => {
      const id = `${permission} ${rowId(person)}`
      hurried.set(id, isAllowed)
      try {
        await (permission === 'canOpenVenue'
          ? patch(person, 'opener', { canOpen: isAllowed })
          : patch(person, 'buys-anytime', { buysAnytime: isAllowed }))
        put({ [permission]: isAllowed }, person)
        confirmDone(labels.SAVED, 4000)
      } finally {
        hurried.delete(id)
      }
    })

  const block = (person: StaffMember) =>
    change('block', person, async () => {
      const blocked = person.status !== 'blocked'
      const { endedWorkAt, ...row } = await patch(person, 'block', { blocked })
      put(row, person)
      tellSaved(endedWorkAt)
    })

  const logOut = (person: StaffMember) =>
    change('logout', person, async () => {
      await apiCallNoData(`${pathOf(person)}/logout-all`, { method: 'POST' })
      confirmDone(labels.STAFF_LOGOUT_ALL_DONE, 4000)
    })

  /** These fail with what the server said, for the dialog that asked. */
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
    await apiCallNoData(`${pathOf(person)}/make-founder`, { method: 'POST' })
    await load()
  }

  return reactive({
    people,
    viewer,
    loading,
    failure,
    load,
    busy,
    changeRole,
    changeTraining,
    allow,
    block,
    logOut,
    invite,
    remove,
    endedText,
    setPassword,
    handOver,
  })
}

export type Staff = ReturnType<typeof useStaff>
