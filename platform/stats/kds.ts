/*
 * Turns the visits of a period into preparation times. Lines that were cancelled or never became
 * ready drop out first, and the rest are joined to their dish's name and kind of station. That one
 * joined list feeds the overall figures, both stations and the ranking of slow dishes, so a change
 * to its filters moves the whole report.
 */
import { groupBy } from '../../src/core/groupBy.ts'
import type { KdsReport } from '../../src/stats/records.ts'
import { stationKind } from '../floor/stations.ts'
import { findDish } from '../menu/menu.ts'
import type { Endpoint, StaffCall } from '../server/endpoint.ts'
import { management } from '../venue/rights.ts'
import type { VisitLine } from './book/records.ts'
import { visitsBetween } from './book/visits.ts'
import { periodOf } from './period.ts'
import { averageOf } from './share.ts'

/** So many of the slowest dishes are told. */
const listed = 10

/**
 * Fractions stay in: 12:00:00 to 12:07:30 gives 7.5.
 */
function minutesBetween(from: string, to: string): number {
  return (Date.parse(to) - Date.parse(from)) / 60_000
}

/**
 * A line that isn't ready adds nothing to the average, where a 0 would pull it down.
 */
const prepMin = (lines: readonly VisitLine[]) =>
  averageOf(
    lines.flatMap(({ orderedAt, readyAt }) => (readyAt ? minutesBetween(orderedAt, readyAt) : [])),
  )

/** How long dishes take at their stations, and how long they wait there for somebody to take them. */
function kdsReport(call: StaffCall): KdsReport {
  const { venue } = call
  const { from, to } = periodOf(call)
  const made = visitsBetween(venue, from, to)
    .flatMap(({ lines }) => lines)
    .filter(({ cancelled, readyAt }) => !cancelled && readyAt)
    .map((line) => {
      // The station is found through the dish, not read off the ordered line. A dish whose station
      // has no kind is dropped below, from the overall figures too.
      const { name, prepStationId } = findDish(venue, line.menuItemId).item
      return { line, name, kind: stationKind(venue, prepStationId) }
    })
    .filter(({ kind }) => kind)
  const lines = made.map(({ line }) => line)
  const at = (wanted: string) => {
    const own = made.filter(({ kind }) => kind === wanted).map(({ line }) => line)
    return { prepMin: prepMin(own), count: own.length }
  }
  // Dishes are grouped by name, so two ids of the same name share a row. The cut comes after the
  // sorting, or it would keep arbitrary dishes.
  return {
    overall: {
      count: lines.length,
      prepMin: prepMin(lines),
      serveMin: averageOf(
        lines.flatMap(({ readyAt, servedAt }) =>
          readyAt && servedAt ? minutesBetween(readyAt, servedAt) : [],
        ),
      ),
    },
    byStation: { kitchen: at('kitchen'), bar: at('bar') },
    byItem: [...groupBy(made, ({ name }) => name)]
      .map(([name, own]) => ({
        name,
        count: own.length,
        prepMin: prepMin(own.map(({ line }) => line)),
      }))
      .sort((a, b) => b.prepMin - a.prepMin)
      .slice(0, listed),
  }
}

export const kdsEndpoints: Endpoint[] = [management('GET', '/stats/kds', kdsReport)]
