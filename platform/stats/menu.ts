/*
 * Shows owners what each sold dish earns and how much of the sales its ingredients take. Visits of
 * the asked period give units, revenue and cost, while the class of a dish comes first from the
 * marks kept for the day. Prices and revenue share one basis, so margins and cost shares can be
 * compared.
 */
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { MenuReport, MenuReportItem } from '../../src/stats/records.ts'
import { stationKind } from '../floor/stations.ts'
import { findDish } from '../menu/menu.ts'
import type { Endpoint, StaffCall } from '../server/endpoint.ts'
import { owners } from '../venue/rights.ts'
import { settingsOf } from '../venue/settings.ts'
import { basisOf } from './basis.ts'
import { visitsBetween } from './book/visits.ts'
import { cogsOf, portionCosts } from './cost.ts'
import { currentClasses, menuClasses, unitsSold } from './menuClasses.ts'
import { periodOf } from './period.ts'
import { soldItems } from './sales.ts'
import { shareOf } from './share.ts'

function menuReport(call: StaffCall): MenuReport {
  const { venue } = call
  const basis = basisOf(call)
  const { from, to } = periodOf(call)
  const visits = visitsBetween(venue, from, to)
  const costOf = portionCosts(venue)
  // These marks rest on the 30 days before today whatever period is asked for, so a dish keeps its
  // class when the period changes.
  const known = currentClasses(venue)
  // What nobody had ordered before today is measured by this period alone.
  const fresh = menuClasses(venue, unitsSold(visits))
  const items = soldItems(call, visits, basis)
    .map(({ menuItemId, name, qty: units, revenue }): MenuReportItem => {
      // Brought to the same basis as the revenue before the cost is taken off. The contribution
      // starts from that revenue, not from price times units: 190 earned by 5 pieces costing 12
      // each leaves 130.
      const price = basis.amount(findDish(venue, menuItemId).item.price, menuItemId)
      const unitCost = costOf(menuItemId)
      return {
        menuItemId,
        name,
        klass: known.get(menuItemId) ?? fresh.get(menuItemId) ?? 'dog',
        units,
        price,
        unitCost,
        marginPct: shareOf(price - unitCost, price),
        contribution: roundMoney(revenue - unitCost * units),
      }
    })
    .sort((a, b) => b.contribution - a.contribution)

  const revenue = sumMoney(visits.map(basis.visit))
  const cost = cogsOf(venue, visits)
  // The chosen lines are passed on as one made-up visit, so their cost is worked out just as for
  // whole visits. A dish whose station has no kind counts as kitchen, so each line falls on
  // exactly one side.
  const costShareAt = (isMeant: (kind: string | undefined) => boolean) => {
    const lines = visits
      .flatMap((visit) => visit.lines)
      .filter(({ menuItemId }) =>
        isMeant(stationKind(venue, findDish(venue, menuItemId).item.prepStationId)),
      )
    return { pct: shareOf(cogsOf(venue, [{ lines }]), sumMoney(lines.map(basis.line))) }
  }
  // Counted over the listed items, so the four counts add up to the length of the list.
  const count = (klass: string) => items.filter((item) => item.klass === klass).length
  // Stock tracking counts as on unless the setting is explicitly false.
  return {
    ...basis.fields,
    stockTracking: settingsOf(venue).stockTrackingEnabled !== false,
    foodCost: {
      // Of all that was sold, boxes and delivery too, as the other reports have it.
      pct: shareOf(cost, revenue),
      cost,
      revenue,
      kitchen: costShareAt((kind) => kind !== 'bar'),
      bar: costShareAt((kind) => kind === 'bar'),
    },
    counts: {
      star: count('star'),
      plow: count('plow'),
      puzzle: count('puzzle'),
      dog: count('dog'),
    },
    items,
  }
}

export const menuStatsEndpoints: Endpoint[] = [owners('GET', '/stats/menu', menuReport)]
