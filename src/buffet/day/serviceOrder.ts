import { timeOfDayMinutes } from '@/core/time/timeOfDay'
import type { BuffetDayPlan } from './records'
import { serviceDisplayNames } from '../serviceNames'

type Ranked = Pick<BuffetDayPlan, 'state' | 'startTime' | 'endTime'> & {
  items: readonly Pick<BuffetDayPlan['items'][number], 'status' | 'closed'>[]
}

/**
 * How likely a service is the one that people open the buffet for at this minute of the day: the one
 * that runs, then one that begins within two hours, then one with work left, then the next.
 */
export function serviceRank({ state, startTime, endTime, items }: Ranked, minute: number): number {
  if (state !== 'on') return -1
  const open = Number(items.some(({ status, closed }) => status === 'todo' || !closed))
  const start = timeOfDayMinutes(startTime)
  const end = timeOfDayMinutes(endTime)
  if (start === null) return 180 + open
  if (end !== null && start <= minute && minute <= end) return 400 + open
  const wait = start - minute
  if (wait <= 0) return 100 + 50 * open
  return wait <= 120 ? 300 + open : 200 - Math.min(99, Math.floor(wait / 10)) + open
}

export function defaultService<Service extends Ranked>(
  services: readonly Service[],
  now = new Date(),
): Service | undefined {
  const minute = now.getHours() * 60 + now.getMinutes()
  return services.toSorted((a, b) => serviceRank(b, minute) - serviceRank(a, minute))[0]
}

/** The services' names by id: what a party is called goes before what it is. */
export function dayServiceNames(services: readonly BuffetDayPlan[]): ReadonlyMap<string, string> {
  return serviceDisplayNames(
    services.map(({ id, name, kind, label, eventLabel }) => {
      return { id, name, eventLabel: eventLabel || (kind === 'event' ? label : null) }
    }),
  )
}
