/*
 * Ties the addresses of the schedule to the functions that do the work, and settles who may call
 * them. A request passes the guard for its role first, then a wrapper that runs the change,
 * publishes it and shapes the answer. Changes to the plan answer with the schedule of the period
 * being looked at, while leave and absence only announce that something changed. Requests that
 * just read go to their function without such a wrapper.
 */
import { runsVenue } from '../../src/core/session/roles.ts'
import { staffWho, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { management } from '../venue/rights.ts'
import { clearAutomaticPlan, planAutomatically } from './automaticPlan.ts'
import { askAvailability, type AvailabilityInput } from './availability.ts'
import { staffingBalance } from './balance.ts'
import { decideOffer } from './deciding.ts'
import { demandByHours, keepDemand, planContext } from './demand.ts'
import { addLeave, dropLeave, plannedLeave } from './leaves.ts'
import { ownScheduleEndpoints } from './own/endpoints.ts'
import {
  addShift,
  changePerson,
  changeShift,
  dropShift,
  markNoShow,
  setMark,
  takeFromReserve,
} from './planning.ts'
import { publishSchedule } from './publishing.ts'
import { askedPeriod, checkedPeriod, mayPlan, scheduleState, type Period } from './scheduleState.ts'
import { shiftLinkEndpoints } from './shiftLink.ts'
import {
  acknowledgeAbsence,
  endOffer,
  offerShift,
  substitutesFor,
  type OfferInput,
} from './substitutes.ts'
import { compareTraffic } from './traffic.ts'

/** Owners and managers, unless the venue is closed and the key is with somebody else. */
const planners = staffWho((call) => runsVenue(call.role) && mayPlan(call))

/**
 * Anybody else is refused with a code of its own, so the reason can be told apart from other
 * refusals.
 */
const ownersOnly = staffWho(({ role }) => role === 'owner', 'SCHEDULE_OWNER_ONLY')

/**
 * For changes whose caller doesn't need the schedule back. If the change throws, nothing is
 * published.
 */
function announced<Body>(change: (call: StaffCall<Body>) => object | void) {
  return (call: StaffCall<Body>) => {
    const outcome = change(call)
    call.publish('schedule.changed', { by: call.user.id })
    return outcome
  }
}

/** A change of the plan: everybody hears whose it was, and the author reads the whole period anew. */
function planned<Body>(change: (call: StaffCall<Body>) => object | void) {
  return (call: StaffCall<Body>) => {
    // An impossible period is refused before anything has changed.
    const period = askedPeriod(call)
    // Runs before scheduleState, so that the answer already shows the change; if it throws, nobody
    // is told of one.
    const outcome = change(call)
    call.publish('schedule.changed', { by: call.user.id })
    // The outcome is spread last, so a field it shares with the schedule wins. This is how extras
    // such as cleared or availAt reach the author.
    return { ...scheduleState(call, period), ...outcome }
  }
}

/** What is done to all days of a period, which the request carries itself. */
function withPeriod(change: (call: StaffCall, period: Period) => object) {
  // Two periods can be in play when this sits inside planned: the one in the body says which days
  // are changed, and the one from askedPeriod says which days are sent back.
  return (call: StaffCall<Partial<Period>>) => {
    const { from, to } = call.body
    // The body is unchecked input, so the period goes through checkedPeriod before the change gets
    // it.
    return change(call, checkedPeriod(from, to))
  }
}

/**
 * The guards differ by what is done: editing shifts, marks, demand or leave takes planners, which
 * also asks mayPlan, while offers, absences and availability questions take management. The
 * balance is for owners alone. In nested wrappers planned has to be the outer one, as withPeriod
 * neither publishes nor reads the schedule.
 */
export const scheduleEndpoints: Endpoint[] = [
  ...ownScheduleEndpoints,
  ...shiftLinkEndpoints,

  management('GET', '/schedule', (call) => scheduleState(call)),

  planners('POST', '/schedule/shifts', planned(addShift)),
  planners('PATCH', '/schedule/shifts/:id', planned(changeShift)),
  planners('DELETE', '/schedule/shifts/:id', planned(dropShift)),
  management('POST', '/schedule/shifts/:id/reserve', planned(takeFromReserve)),
  planners('PUT', '/schedule/marks', planned(setMark)),
  planners('PATCH', '/schedule/people/:userId', planned(changePerson)),

  planners('POST', '/schedule/publish', planned(withPeriod(publishSchedule))),
  planners('POST', '/schedule/auto', planned(withPeriod(planAutomatically))),
  planners('POST', '/schedule/clear', planned(withPeriod(clearAutomaticPlan))),

  management('POST', '/schedule/shifts/:id/candidates', substitutesFor),
  management<OfferInput>('POST', '/schedule/offers', planned(offerShift)),
  management('DELETE', '/schedule/offers/:id', planned(endOffer)),
  management(
    'POST',
    '/schedule/offers/:id/approve',
    planned((call) => decideOffer(call, call.params.id, true)),
  ),
  management(
    'POST',
    '/schedule/offers/:id/reject',
    planned((call) => decideOffer(call, call.params.id, false)),
  ),
  management('POST', '/schedule/absences/:id/ack', planned(acknowledgeAbsence)),
  management<AvailabilityInput>(
    'POST',
    '/schedule/availability-requests',
    planned(askAvailability),
  ),

  planners('PUT', '/schedule/demand', planned(keepDemand)),
  management('GET', '/schedule/demand/defaults', ({ venue }) => ({ rows: demandByHours(venue) })),
  management('GET', '/schedule/plan/context', planContext),
  management('POST', '/schedule/plan/traffic', compareTraffic),
  ownersOnly('GET', '/schedule/balance', staffingBalance),

  management('GET', '/schedule/people/:id/leave', plannedLeave),
  planners('POST', '/schedule/people/:id/leave', announced(addLeave)),
  planners('DELETE', '/schedule/people/:id/leave', announced(dropLeave)),

  /** Only the message that tells of somebody's absence asks for this. */
  management('POST', '/schedule/no-show/:userId/absent', announced(markNoShow)),
]
