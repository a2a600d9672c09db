import { computed } from 'vue'
import { confirmDone } from '@/components/notices/notices'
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
  const isLast =
    error instanceof ApiError && ['LAST_ACTIVE_ROOM', 'LAST_ACTIVE_STATION'].includes(error.message)
  return isLast ? labels.OBJ_MIN_ONE : errorText(labels, error)
}

/** The venue's rooms or its stations, in the server's order. */
export function useStructureList<Entry extends Place>(path: '/rooms' | '/stations') {
  const labels = useLabels()
  const { answer, loading, failure, show } = useLiveAnswer(() => apiCall<readonly Entry[]>(path))
  const entries = computed(() => answer.value ?? [])
  const { write } = createRepeatableWrite()

  function replace(changed: Entry) {
    show(entries.value.map((entry) => (entry.id === changed.id ? changed : entry)))
  }

  /** Fails with what the server said, for the dialog that asked. */
  async function add(fields: Partial<Entry>) {
    const made = await write<Entry>(path, { body: fields })
    show([...entries.value, made])
    confirmDone(labels.SAVED, noticeTime)
  }

  async function rename(id: string, fields: Partial<Entry>) {
    replace(await apiCall<Entry>(`${path}/${id}`, { method: 'PATCH', body: fields }))
    confirmDone(labels.SAVED, noticeTime)
  }

  async function toggle({ id, isActive }: Entry) {
    const body = { isActive: !isActive }
    replace(await apiCall<Entry>(`${path}/${id}`, { method: 'PATCH', body }))
  }

  /** Fails with what the server said, for the question that stands open. */
  async function remove({ id }: Entry) {
    await deleteRecord(`${path}/${id}`)
    show(entries.value.filter((entry) => entry.id !== id))
    confirmDone(labels.SAVED, noticeTime)
  }

  return { entries, loading, failure, add, rename, toggle, remove }
}

export type StructureList<Entry extends Place> = ReturnType<typeof useStructureList<Entry>>
