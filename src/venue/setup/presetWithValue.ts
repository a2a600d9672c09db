/**
 * The presets with the value that holds now, where it isn't one of them. A 0 at either end stays
 * there: it stands for "none" or "no limit".
 */
export function presetWithValue(presets: readonly number[], value: number): number[] {
  if (presets.includes(value)) return [...presets]
  const greater = presets.findIndex((preset) => preset !== 0 && preset > value)
  const end = presets.length > 1 && presets.at(-1) === 0 ? presets.length - 1 : presets.length
  return presets.toSpliced(greater === -1 ? end : greater, 0, value)
}
