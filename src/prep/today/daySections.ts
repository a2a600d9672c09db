/*
 * Gathers the day's work into sections and sorts them by when each begins. Open preparations make
 * one section straight from the tasks; the buffets and events of the day are turned into rows by
 * productionRows, ordered by urgency and counted. A section without a known start goes to the end.
 * Times are read through the momentOf and clockOf of the context, so the caller decides which day
 * and zone apply.
 */
import { serviceDisplayNames } from '@/buffet/serviceNames'
import type { Labels } from '@/core/i18n/labels'
import { joined } from '@/core/i18n/joined'
import { earliestTime } from '../productionFields'
import type { PrepDay } from '../records'
import {
  productionRows,
  taskOrder,
  type DayTask,
  type MomentOf,
  type ProductionRow,
} from './dayWork'

/** A part of the day's work: the preparations, or what one buffet or event needs. */
export interface PrepSection {
  key: string
  kind: 'prep' | 'buffet' | 'event'
  title: string
  /** "HH:MM", shown beside the title. */
  time: string
  /** Of a buffet or an event; the preparations have their own list. */
  rows: readonly ProductionRow[]
  /** When its work begins. */
  start: number | null
  /**
   * Counts finished work too, so total minus done is what is left.
   */
  total: number
  done: number
}

interface DayContext {
  labels: Labels
  momentOf: MomentOf
  /** "HH:MM" at the venue. */
  clockOf: (time: string | null | undefined) => string
}

interface Tasks {
  openTasks: readonly DayTask[]
  doneTasks: readonly DayTask[]
}

/** All advance work of the day, what begins first on top. */
export function daySections(
  { openTasks, doneTasks }: Tasks,
  day: PrepDay | undefined,
  context: DayContext,
): PrepSection[] {
  const { labels, momentOf } = context
  const sections: PrepSection[] = []
  // A day whose preparations are all done gets no such section; the done ones count only beside
  // open ones.
  if (openTasks.length) {
    sections.push({
      key: 'prep',
      kind: 'prep',
      title: labels.NAV_PREP,
      time: '',
      rows: [],
      start: earliestTime(openTasks.map((task) => taskOrder(task, momentOf))),
      total: openTasks.length + doneTasks.length,
      done: doneTasks.length,
    })
  }
  if (day) sections.push(...serviceSections(day, context))
  const orderOf = ({ start }: PrepSection) => start ?? Infinity
  // Equal starts are compared first because two unknown ones would give Infinity - Infinity, which
  // is NaN and no valid order.
  return sections.sort((a, b) => (orderOf(a) === orderOf(b) ? 0 : orderOf(a) - orderOf(b)))
}

function serviceSections({ sections: { buffet, events } }: PrepDay, context: DayContext) {
  const { labels, momentOf, clockOf } = context
  const names = serviceDisplayNames([
    ...buffet.map(({ serviceId: id, serviceName: name }) => ({ id, name })),
    ...events.map(({ eventId: id, name }) => ({ id, name })),
  ])
  // The prefixes keep keys apart when a buffet and an event share an id.
  const services = [
    ...buffet.map(({ serviceId, serviceName, startTime, rows }) => ({
      key: `b:${serviceId}`,
      kind: 'buffet' as const,
      title: joined(names.get(serviceId) || serviceName, labels.KDS_KIND_BUFFET),
      at: startTime,
      rows,
    })),
    ...events.map(({ eventId, name, eventTime, rows }) => ({
      key: `e:${eventId}`,
      kind: 'event' as const,
      title: names.get(eventId) || name,
      at: eventTime,
      rows,
    })),
  ]
  return services.flatMap(({ at, rows: sent, ...service }): PrepSection[] => {
    // productionRows builds a new array, so sorting in place leaves the rows of the day as they
    // came.
    const rows = productionRows(sent, momentOf).sort(byUrgency)
    if (!rows.length) return []
    const open = rows.filter(({ done }) => !done)
    const startOf = (some: readonly ProductionRow[]) =>
      earliestTime(some.map(({ startBy }) => startBy))
    // A title that already holds the clock time isn't given it twice: with "18:00" in the title,
    // time becomes empty.
    const time = clockOf(at)
    // Open rows decide the start: with one done from 9:00 and one open from 11:00, it is 11:00.
    // Once all are done their own times count, and without any the time of the service itself.
    return [
      {
        ...service,
        time: service.title.includes(time) ? '' : time,
        rows,
        start: startOf(open) ?? startOf(rows) ?? momentOf(at),
        total: rows.length,
        done: rows.length - open.length,
      },
    ]
  })
}

/** What is left to do first, by its beginning. */
function byUrgency(a: ProductionRow, b: ProductionRow): number {
  if (a.done !== b.done) return a.done ? 1 : -1
  // Rows without a start go behind those that have one, within the open and the done alike.
  const [first, second] = [a.startBy ?? Infinity, b.startBy ?? Infinity]
  return first === second ? 0 : first - second
}
