import { outcomeUnknown } from './errors'
import { createRepeatableWrite } from './repeatableWrite'

/**
 * Creates a record from a form that people may correct while nobody knows whether its first save
 * arrived. That save is then asked for again, under its own key, and the record brought up to date:
 * so it never stands there twice.
 */
export function createOnce<Stored>(
  path: string,
  update: (created: Stored, body: object) => Promise<Stored>,
) {
  const { write, forget } = createRepeatableWrite()
  let sent: object | undefined
  let created: Stored | undefined

  async function create(body: object): Promise<Stored> {
    sent ??= body
    const isFirst = sent === body
    try {
      created ??= await write<Stored>(path, { body: sent })
    } catch (error) {
      if (outcomeUnknown(error)) throw error
      sent = undefined
      // What is refused now was never stored, and the form may be right by now.
      if (isFirst) throw error
      return create(body)
    }
    if (JSON.stringify(sent) !== JSON.stringify(body)) created = await update(created, body)
    sent = body
    return created
  }

  /** The next record is another one. */
  function startNew() {
    forget()
    sent = created = undefined
  }

  return { create, startNew }
}
