import { shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { deleteRecord } from '@/core/api/deleteRecord'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'

/**
 * The tables or the elements of one room. A change shows at once and is taken back if the server
 * turns it down; of several changes to one record, only the newest one's answer counts.
 */
export function usePlanRecords<Entry extends { id: string }>(
  path: string,
  complain: (error: unknown) => void,
  /** Makes a record of the server's whole. */
  read: (record: Entry) => Entry = (record) => record,
) {
  const records = shallowRef<readonly Entry[]>([])
  const edits = new Map<string, number>()
  const saving = new Map<string, Promise<unknown>>()
  const { write } = createRepeatableWrite()

  const find = (id: string) => records.value.find((record) => record.id === id)

  function replace(next: Entry) {
    records.value = records.value.map((record) => (record.id === next.id ? next : record))
  }

  /** Changes what is shown, and nothing else: while a finger drags it, for instance. */
  function show(id: string, fields: Partial<Entry>) {
    const record = find(id)
    if (record) replace({ ...record, ...fields })
  }

  /** `before` is the record to go back to if the server says no. */
  async function patch(id: string, fields: Partial<Entry>, before = find(id)) {
    if (!before) return
    const edit = (edits.get(id) ?? 0) + 1
    edits.set(id, edit)
    show(id, fields)
    // An older change that is sent again after a lost answer must not overtake this one.
    const earlier = saving.get(id)
    const request = (async () => {
      await earlier?.catch(() => undefined)
      return apiCall<Entry>(`${path}/${id}`, { method: 'PATCH', body: fields })
    })()
    saving.set(id, request)
    try {
      const reply = await request
      if (edits.get(id) === edit) replace(read(reply))
    } catch (error) {
      if (edits.get(id) === edit) replace(before)
      complain(error)
    }
  }

  function fill(loaded: readonly Entry[] = []) {
    records.value = loaded.map(read)
  }

  async function create(body: object): Promise<Entry | undefined> {
    try {
      const record = read(await write<Entry>(path, { body }))
      records.value = [...records.value, record]
      return record
    } catch (error) {
      complain(error)
      return undefined
    }
  }

  /** Fails with what the server said, for the question that stands open. */
  async function remove(id: string) {
    await deleteRecord(`${path}/${id}`)
    records.value = records.value.filter((record) => record.id !== id)
  }

  return { records, fill, find, show, patch, create, remove }
}
