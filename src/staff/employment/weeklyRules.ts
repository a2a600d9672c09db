import type { WeeklyException } from '@/schedule/records'

/** The rules with another one for its weekday; without a kind, that weekday has none any more. */
export function withRule(
  rules: readonly WeeklyException[],
  weekday: number,
  change: Pick<WeeklyException, 'from' | 'to'> & { kind: WeeklyException['kind'] | null },
): WeeklyException[] {
  const others = rules.filter((rule) => rule.weekday !== weekday)
  const { kind, ...hours } = change
  if (!kind) return others
  const { from = null, to = null } = rules.find((rule) => rule.weekday === weekday) ?? {}
  const span = kind === 'only' ? { from, to, ...hours } : { from: null, to: null }
  return [...others, { weekday, kind, ...span }].sort((a, b) => a.weekday - b.weekday)
}

/** Only within hours, but within which? */
export function lacksHours({ kind, from, to }: WeeklyException): boolean {
  return kind === 'only' && from == null && to == null
}
