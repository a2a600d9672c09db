import { shallowRef, type Ref } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { deleteRecord } from '@/core/api/deleteRecord'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { isAlike, keepUnchanged } from '@/core/keepUnchanged'

/**
 * The tables or the elements of the open room. A change shows at once and is taken back if the server
 * turns it down; of several changes to one record, only the newest one's answer counts.
 */
export function usePlanRecords<Entry extends { id: string }>(
  path: string,
  roomId: Readonly<Ref<string | undefined>>,
  complain: (error: unknown) => void,
  /** Makes a record of the server's whole. */
  read: (record: Entry) => Entry = (record) => record,
) {
  const records = shallowRef<readonly Entry[]>([])
  /** As the server knows them: what is shown may lie under a finger, or be on its way. */
  const stored = new Map<string, Entry>()
  const saving = new Map<string, Promise<unknown>>()
  /** How many changes made here were answered. */
  let answers = 0
  let asked = 0
  let taken = 0
  const { writeOrLook } = createRepeatableWrite()

  const find = (id: string) => records.value.find((record) => record.id === id)

  function replace(next: Entry) {
    records.value = records.value.map((record) => (record.id === next.id ? next : record))
  }

  /** Changes what is shown, and nothing else: while a finger drags it, for instance. */
  function show(id: string, fields: Partial<Entry>) {
    const record = find(id)
    if (record) replace({ ...record, ...fields })
  }

  /** Takes back what was only shown since then. */
  function restore(before: Entry) {
    const isOnItsWay = saving.has(before.id)
    replace((!isOnItsWay && stored.get(before.id)) || before)
  }

  function store(reply: Entry): Entry {
    const record = read(reply)
    stored.set(record.id, record)
    return record
  }

  /** Whether it was saved; why not is told here. */
  async function patch(id: string, fields: Partial<Entry>): Promise<boolean> {
    if (!find(id)) return false
    show(id, fields)
    const shown = find(id)
    // An older change that is sent again after a lost answer must not overtake this one.
    const earlier = saving.get(id)
    const request = (async () => {
      await earlier?.catch(() => undefined)
      let now: Entry | undefined
      const reply = await changeOrLook(
        apiCall<Entry>(`${path}/${id}`, { method: 'PATCH', body: fields }),
        async () => (now = (await load(true)).find((record) => record.id === id)),
        () => !!now && holds(now, fields),
      )
      return reply ?? now
    })()
    saving.set(id, request)
    const showStored = () => {
      const record = stored.get(id)
      // Changed again meanwhile, it waits for the next answer.
      if (record && isAlike(find(id), shown)) replace(record)
    }
    try {
      const changed = await request
      if (changed) store(changed)
      answers++
      showStored()
      return true
    } catch (error) {
      showStored()
      complain(error)
      // It may be gone.
      void follow()
      return false
    } finally {
      if (saving.get(id) === request) saving.delete(id)
    }
  }

  const load = (silentBackground = false) =>
    apiCall<Entry[]>(path, { query: { roomId: roomId.value }, silentBackground })

  function fill(loaded: readonly Entry[] = []) {
    stored.clear()
    records.value = loaded.map(store)
  }

  /** Takes over what others have changed. What is being changed here stays until its own answer. */
  async function follow(): Promise<void> {
    const room = roomId.value
    const before = answers
    const number = ++asked
    const found = room && (await load(true).catch(() => undefined))
    if (!found || room !== roomId.value || number < taken) return
    // Asked before the newest answer came, it may not know of that change.
    if (before !== answers) return follow()
    taken = number
    const next = found.map((reply) => {
      const shown = find(reply.id)
      const isTouched = shown && !isAlike(shown, stored.get(reply.id))
      const record = store(reply)
      return isTouched ? shown : record
    })
    records.value = keepUnchanged(records.value, next)
  }

  async function create(body: object): Promise<Entry | undefined> {
    const room = roomId.value
    const known = new Set(stored.keys())
    let found: Entry | undefined
    const isNew = (record: Entry) => !known.has(record.id) && holds(record, body)
    try {
      const made = await writeOrLook<Entry>(
        path,
        { body },
        async () => (found = (await load(true)).find(isNew)),
        () => !!found,
      )
      const reply = made ?? found
      if (!reply) return undefined
      const record = store(reply)
      answers++
      // Another room may be open by now.
      if (room !== roomId.value) return undefined
      records.value = [...records.value.filter(({ id }) => id !== record.id), record]
      return record
    } catch (error) {
      complain(error)
      return undefined
    }
  }

  /** Fails with what the server said, for the question that stands open. */
  async function remove(id: string) {
    await deleteRecord(`${path}/${id}`)
    answers++
    records.value = records.value.filter((record) => record.id !== id)
  }

  return { records, load, fill, follow, find, show, restore, patch, create, remove }
}

/** Whether a record says what it was told to say. */
function holds(record: object, fields: object): boolean {
  return isAlike({ ...record, ...fields }, record)
}
