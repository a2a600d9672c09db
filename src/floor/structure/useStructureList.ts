/*
 * Keeps one list of rooms or stations in step with the server. The list lives in the live answer,
 * and the changes are written into it from what the server returned, after the request has
 * succeeded. Failures of adding, renaming and removing pass to the caller, and no confirmation is
 * shown then.
 */
import { computed } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { deleteRecord } from '@/core/api/deleteRecord'
import { errorText } from '@/core/api/errorText'
import { ApiError } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useLabels, type Labels } from '@/core/i18n/labels'

interface Place {
  id: string
  isActive: boolean
}

const noticeTime = 3500

/** Why a room or station stays as it was. */
export function structureFailure(labels: Labels, error: unknown) {
  // Anything but an `ApiError` gets an empty code, matches none of the cases and ends in the
  // general error text.
  const code = error instanceof ApiError ? error.message : ''
  if (code === 'LAST_ACTIVE_ROOM' || code === 'LAST_ACTIVE_STATION') return labels.OBJ_MIN_ONE
  // Nobody chose a table here.
  return code === 'TABLE_ALREADY_OPEN' ? labels.ROOM_HAS_GUESTS : errorText(labels, error)
}

/** The venue's rooms or its stations, in the server's order. */
export function useStructureList<Entry extends Place>(path: '/rooms' | '/stations') {
  const labels = useLabels()
  const read = () => apiCall<readonly Entry[]>(path)
  const { answer, loading, failure, load, show } = useLiveAnswer(read)
  const entries = computed(() => answer.value ?? [])
  // `entries` is empty both before the first answer and for a venue without entries; this tells
  // the two apart.
  const loaded = computed(() => answer.value !== undefined)
  const { write } = createRepeatableWrite()

  // Swaps the entry in place, so the order stays. An id that isn't in the list changes nothing.
  function replace(changed: Entry) {
    show(entries.value.map((entry) => (entry.id === changed.id ? changed : entry)))
  }

  /** Fails with what the server said, for the dialog that asked. */
  async function add(fields: Partial<Entry>) {
    const made = await write<Entry>(path, { body: fields })
    // With no list read yet, showing the new entry alone would pass it off as the whole list, so
    // the list is read instead.
    if (loaded.value) show([...entries.value, made])
    else void load()
    confirmDone(labels.SAVED, noticeTime)
  }

  async function rename(id: string, fields: Partial<Entry>) {
    replace(await apiCall<Entry>(`${path}/${id}`, { method: 'PATCH', body: fields }))
    confirmDone(labels.SAVED, noticeTime)
  }

  // The state before the click is kept in `isActive`. The last callback looks in the list for the
  // opposite: for a room that was open, it is true once the list shows it closed.
  async function toggle({ id, isActive }: Entry) {
    const body = { isActive: !isActive }
    const changed = await changeOrLook(
      apiCall<Entry>(`${path}/${id}`, { method: 'PATCH', body }),
      async () => show(await read()),
      () => entries.value.some((entry) => entry.id === id && entry.isActive !== isActive),
    )
    if (changed) replace(changed)
  }

  /** Fails with what the server said, for the question that stands open. */
  async function remove({ id }: Entry) {
    // Comes first: if it fails, the entry stays in the list.
    await deleteRecord(`${path}/${id}`)
    show(entries.value.filter((entry) => entry.id !== id))
    confirmDone(labels.SAVED, noticeTime)
  }

  return { entries, loading, loaded, failure, load, add, rename, toggle, remove }
}

export type StructureList<Entry extends Place> = ReturnType<typeof useStructureList<Entry>>
