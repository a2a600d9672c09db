/** An empty value (no text, 0, false) as nothing at all, so that an optional field is left out. */
export function emptyToUndefined<Value>(value: Value): Value | undefined {
  return value || undefined
}
