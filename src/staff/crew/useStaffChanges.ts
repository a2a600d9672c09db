import { shallowReactive } from 'vue'
import type { useActs } from '@/components/useActs'
import { noteMade } from '@/core/api/changeAndRead'
import { apiCallNoData } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import type { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { clockText } from '@/core/i18n/dates'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import { useLabels } from '@/core/i18n/labels'
import type { VenueRole } from '@/core/session/roles'
import { functionWords } from '@/schedule/scheduleVocabulary'
import type { StaffChange, StaffMember } from '../records'
import { hush, tell } from './staffNotice'
import { rowId } from './staffRights'

/** What is seen as done at once, and comes back if it is refused. */
type Permission = 'canOpenVenue' | 'buysAnytime'

interface StaffList {
  act: ReturnType<typeof useActs>['act']
  write: ReturnType<typeof createRepeatableWrite>['write']
  /** Shows a row as it is now. */
  put: (changed: Partial<StaffMember>, person: StaffMember) => void
  load: () => Promise<void>
  /** The row as the server knows it. */
  known: (person: StaffMember) => StaffMember | undefined
  reasonOf: (error: unknown, person: StaffMember) => unknown
}

export function pathOf(person: StaffMember): string {
  return `/venue/staff/${rowId(person)}`
}

/** What an owner changes in a row of the list, without a dialog. */
export function useStaffChanges({ act, write, put, load, known, reasonOf }: StaffList) {
  const labels = useLabels()

  /** "Praca zakończona o 18:05.", for somebody whom a change has sent home. */
  function endedText(endedWorkAt?: string | null): string {
    const time = clockText(endedWorkAt)
    return time && fillPlaceholders(labels.STAFF_WORK_ENDED_AT, { t: time })
  }

  function tellSaved(endedWorkAt?: string | null) {
    const ended = endedText(endedWorkAt)
    if (ended) tell(`${labels.SAVED}. ${ended}`, { timeout: 7000 })
    else tell(labels.SAVED)
  }

  const hurried = shallowReactive(new Map<string, boolean>())

  /**
   * One change of its kind at a time. After a failure the list says how things really stand: what it
   * shows as done has only lost its answer.
   */
  const change = (
    kind: string,
    person: StaffMember,
    work: () => Promise<unknown>,
    isMade: (row: StaffMember) => boolean = () => false,
  ) =>
    act(`${kind} ${rowId(person)}`, async () => {
      hush()
      try {
        await work()
      } catch (error) {
        await load()
        const row = known(person)
        if (!row || !outcomeUnknown(error) || !isMade(row)) throw reasonOf(error, person)
        noteMade(error)
        tell(labels.SAVED)
      } finally {
        hurried.delete(`${kind} ${rowId(person)}`)
      }
    })

  const patch = (person: StaffMember, word: string, body: object) =>
    write<StaffChange>(`${pathOf(person)}/${word}`, { method: 'PATCH', body })

  async function changeRole(person: StaffMember, role: VenueRole) {
    if (person.role === role) return
    await change(
      'role',
      person,
      async () => {
        const { skills, ...row } = await patch(person, 'role', { role })
        put(row, person)
        if (!skills?.length) return tell(labels.SAVED)
        const names = skills.map((skill) => labels[functionWords[skill].label]).join(', ')
        tell(fillPlaceholders(labels.STAFF_ROLE_CHANGED_SKILLS, { s: names }), { timeout: 9000 })
      },
      (row) => row.role === role,
    )
  }

  const changeTraining = (person: StaffMember, trainingOnly: boolean, trainingRole?: VenueRole) =>
    change(
      'training',
      person,
      async () => {
        const body = { trainingOnly, ...(trainingRole && { trainingRole }) }
        const { endedWorkAt, ...row } = await patch(person, 'training', body)
        put(row, person)
        tellSaved(endedWorkAt)
      },
      (row) =>
        row.trainingOnly === trainingOnly && (!trainingRole || row.trainingRole === trainingRole),
    )

  /** The row as it will be, once what was just switched is stored. */
  function asSwitched(person: StaffMember): StaffMember {
    if (!hurried.size) return person
    const switched = (permission: Permission) =>
      hurried.get(`${permission} ${rowId(person)}`) ?? person[permission]
    return {
      ...person,
      canOpenVenue: switched('canOpenVenue'),
      buysAnytime: switched('buysAnytime'),
    }
  }

  const allow = (person: StaffMember, permission: Permission, isAllowed: boolean) =>
    change(
      permission,
      person,
      async () => {
        hurried.set(`${permission} ${rowId(person)}`, isAllowed)
        await (permission === 'canOpenVenue'
          ? patch(person, 'opener', { canOpen: isAllowed })
          : patch(person, 'buys-anytime', { buysAnytime: isAllowed }))
        put({ [permission]: isAllowed }, person)
        tell(labels.SAVED)
      },
      (row) => row[permission] === isAllowed,
    )

  /** Somebody who is blocked already may come back. */
  const block = (person: StaffMember) => {
    const blocked = person.status !== 'blocked'
    return change(
      'block',
      person,
      async () => {
        const { endedWorkAt, ...row } = await patch(person, 'block', { blocked })
        put(row, person)
        tellSaved(endedWorkAt)
      },
      (row) => (row.status === 'blocked') === blocked,
    )
  }

  /** Fails with what the server said, for a dialog. */
  async function endSessions(person: StaffMember) {
    await apiCallNoData(`${pathOf(person)}/logout-all`, { method: 'POST' })
    tell(labels.STAFF_LOGOUT_ALL_DONE)
  }
  const logOut = (person: StaffMember) => change('logout', person, () => endSessions(person))

  return { asSwitched, endedText, changeRole, changeTraining, allow, block, logOut, endSessions }
}
