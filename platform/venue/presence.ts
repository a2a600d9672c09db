/*
 * Answers whether the venue's working day is open, and opens or closes it. Staff may read; both
 * changes go through the key check, and each handler ends in the same presence answer. The day is
 * one shared object changed in place, so refusals are thrown before anything is written to it.
 */
import { openServices } from '../buffet/openServices.ts'
import { couriersReadyOf } from '../courier/duty.ts'
import { Refusal, staff, staffWho, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { presentCount, scheduleGapOf } from '../staff/roster.ts'
import { seatedTables } from '../stats/live.ts'
import { businessDay, venueTime } from './clock.ts'
import { holdsKey, workingDayOf } from './workingDay.ts'

interface OpenDay {
  scheduleCheck?: boolean
  withoutSchedule?: boolean
}

function presence(call: StaffCall) {
  const { world, venue } = call
  const { open, openedAt, openedByName, carriedOpen } = workingDayOf(venue)
  return {
    open,
    openedAt: open ? openedAt : null,
    openedDay: open ? businessDay(venue, openedAt) : null,
    openedByName: open ? openedByName : null,
    canOpen: holdsKey(call.workplace),
    openTables: seatedTables(venue),
    onShift: presentCount(world, venue),
    onboarding: !venue.hasOpened,
    carriedOpen,
  }
}

function openDay(call: StaffCall<OpenDay>) {
  const { venue, user, body, publish } = call
  const gap = scheduleGapOf(venue)
  // The gap stops only a caller that asked for the check and hasn't chosen to go on without a
  // schedule.
  if (gap && body.scheduleCheck && !body.withoutSchedule) {
    throw new Refusal(409, 'SCHEDULE_NOT_PUBLISHED', gap)
  }
  const day = workingDayOf(venue)
  // Opening a day that is open already keeps the first time and name, and publishes nothing.
  if (!day.open) {
    Object.assign(day, { open: true, openedAt: new Date(), openedByName: user.firstName })
    publish('presence.changed')
    publish('roster.changed')
  }
  return presence(call)
}

function closeDay(call: StaffCall<{ force?: boolean }>) {
  const { venue, body, publish } = call
  const day = workingDayOf(venue)
  const services = openServices(venue)
  if (seatedTables(venue)) throw new Refusal(409, 'PRESENCE_OPEN_TABLES')
  // Force passes over running services, but not over seated tables, which are checked first.
  if (services.length && !body.force) throw new Refusal(409, 'DAY_HAS_OPEN_SERVICES', { services })
  const time = venueTime(venue)
  // Each service carries the venue's time at closing. With none running, the list from an earlier
  // closing is emptied.
  day.carriedOpen = services.map(({ id, name }) => ({ id, name, time }))
  Object.assign(day, { open: false, closedAt: new Date() })
  couriersReadyOf(venue).clear()
  publish('presence.changed')
  return presence(call)
}

const keyHolders = staffWho(({ workplace }) => holdsKey(workplace))

export const presenceEndpoints: Endpoint[] = [
  staff('GET', '/venue/presence', presence),
  keyHolders('POST', '/venue/presence/open', openDay),
  keyHolders('POST', '/venue/presence/close', closeDay),
]
