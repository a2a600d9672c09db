/** A record less some of its fields. */
export function without<Whole extends object, Field extends keyof Whole>(
  record: Whole,
  ...fields: Field[]
): Omit<Whole, Field> {
  const rest = { ...record }
  for (const field of fields) delete rest[field]
  return rest
}
