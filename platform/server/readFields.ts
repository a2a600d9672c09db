type Readers<Fields> = { [Field in keyof Fields]?: (value: unknown) => Fields[Field] }

/** Those fields of a record that a request sets, each read as its reader takes it. */
export function readFields<Fields extends object>(
  body: unknown,
  readers: Readers<Fields>,
): Partial<Fields> {
  const sent = new Map(Object.entries(body ?? {}))
  const fields: Partial<Fields> = {}
  for (const name in readers) {
    const read = readers[name]
    if (read && sent.has(name)) fields[name] = read(sent.get(name))
  }
  return fields
}
