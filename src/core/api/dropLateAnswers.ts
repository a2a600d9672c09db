/**
 * Keeps a late answer from replacing a newer one where loads overlap. Call the returned function
 * before each load; what it gives tells whether that load's answer may still be shown.
 */
export function dropLateAnswers(): () => () => boolean {
  let asked = 0
  let shown = 0
  return () => {
    const number = ++asked
    return () => {
      if (number < shown) return false
      shown = number
      return true
    }
  }
}
