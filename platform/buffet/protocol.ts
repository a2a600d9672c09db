/*
 * Answers the staff's request for what became of a day's buffet dishes. The endpoint takes the
 * board of the day from buffetDay, and serviceOf turns each wanted service into lines, through
 * lineOf, and totals. Both rest on the dishes whose status is done; a service without such a dish
 * is left out of the answer.
 */
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type {
  BuffetDayPlan,
  BuffetPlanItem,
  BuffetProtocol,
  ProtocolLine,
  ProtocolService,
} from '../../src/buffet/day/records.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { buffetDay } from './day.ts'
import { cookedWorth, wastePct } from './cookedWorth.ts'
import { findServing, planOf } from './plans.ts'

/**
 * What was eaten is derived: produced less returned, staff and waste, where a missing number
 * counts as 0. So 4500 made, 450 returned, 200 for staff and 100 wasted gives 3750. It stays null
 * until the dish is closed, as the leftovers may not be written down before.
 */
function lineOf(item: BuffetPlanItem, closedByName: string | undefined): ProtocolLine {
  const { prepareTotal: produced, returnedQty, staffQty, wasteQty, closed } = item
  const left = (returnedQty ?? 0) + (staffQty ?? 0) + (wasteQty ?? 0)
  return {
    name: item.name,
    unit: item.portionUnit,
    portionPerCover: item.portionPerCover ?? null,
    produced: produced ?? null,
    eaten: closed ? roundMoney((produced ?? 0) - left) : null,
    returned: returnedQty,
    staff: staffQty,
    waste: wasteQty,
    producedValue: item.costTotal,
    closed,
    ...(closedByName && { closedByName }),
  }
}

function serviceOf(venue: Venue, day: string, service: BuffetDayPlan): ProtocolService {
  const plan = planOf(venue, findServing(venue, service.id), day)
  const done = service.items.filter(({ status }) => status === 'done')
  const { producedValue, returnedValue, staffValue, wasteValue, realCost } = cookedWorth(done)
  const open = done.filter(({ closed }) => !closed)
  return {
    name: service.name,
    covers: service.covers.effective,
    lines: done.map((item) => {
      // The closer's name is read from the stored plan, whose items go by dishId where the board's
      // go by id. Without a plan item or a closing the line carries no name.
      const planned = plan.items.find(({ dishId }) => dishId === item.id)
      return lineOf(item, planned?.closed?.byName)
    }),
    totals: {
      producedValue,
      returnedValue,
      staffValue,
      wasteValue,
      wastePct: wastePct(wasteValue, producedValue),
      realCost,
      costPerCover: roundMoney(realCost / (service.covers.effective || 1)),
      openCount: open.length,
      openValue: sumMoney(open.map(({ costTotal }) => costTotal)),
    },
  }
}

export const protocolEndpoints: Endpoint[] = [
  staff('GET', '/buffet/protocol', ({ venue, query }): BuffetProtocol => {
    const board = buffetDay(venue, query.get('day') ?? undefined)
    const wanted = query.get('serviceId')
    const services = board.services
      .filter(({ id }) => !wanted || id === wanted)
      .map((service) => serviceOf(venue, board.businessDay, service))
      .filter(({ lines }) => lines.length)
    return { venueName: venue.name, businessDay: board.businessDay, services }
  }),
]
