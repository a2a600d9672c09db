import { editValueMark } from './editValue'

/** How a field is sent, where the form holds it otherwise than the record does. */
export type SavedAs<Form extends object> = (key: keyof Form & string, value: unknown) => unknown

/**
 * What was saved from here although its answer may have been lost. Read back it is nobody else's
 * change: people would be asked to choose between themselves and "somebody else".
 */
export function ownSaves<Form extends object>(savedAs: SavedAs<Form> = (_, value) => value) {
  let sent = new Map<keyof Form & string, string>()

  /** Taken before it is sent: the lists in a form change in their place. */
  const marksOf = (form: Form) =>
    new Map(
      (Object.keys(form) as (keyof Form & string)[]).map((key) => [
        key,
        editValueMark(savedAs(key, form[key])),
      ]),
    )

  function note(marks: ReturnType<typeof marksOf>) {
    sent = marks
  }

  /** What has arrived of it is what the form has to be compared with from now on. */
  function recognize(base: Form, read: Form) {
    const found = marksOf(read)
    for (const [key, mark] of sent) {
      if (found.get(key) !== mark) continue
      base[key] = read[key]
      // Should it come once more, somebody else has put it back.
      sent.delete(key)
    }
  }

  return { marksOf, note, recognize, forget: () => sent.clear() }
}
