/*
 * Keeps a venue's preparation templates and turns those due today into tasks of the day plan.
 * Requests pass through readTemplate, which builds on readWork, and the stored entries leave
 * through shown, which adds the station's kind and name. Filling the plan scales quantities by
 * today's guests against the baseline. Tasks are copies, so a changed template reaches the plan at
 * the next fill, and a deleted one leaves its tasks where they are.
 */
import type { PrepTemplate, PrepTemplateInput } from '../../src/prep/records.ts'
import { stationsOf } from '../floor/stations.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { findById } from '../server/findById.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { businessDay, weekdayOf } from '../venue/clock.ts'
import { opensAt } from '../venue/openingHours.ts'
import { seedTemplates, type StoredTemplate } from './seed.ts'
import { planOf } from './tasks.ts'
import { newWork, readWork } from './work.ts'

/**
 * Entries and baseline belong together: a new baseline changes what every non-null quantity comes
 * to at the next fill, without touching the entries.
 */
interface Templates {
  /** The guests for whom the quantities were written. */
  baseline: number | null
  entries: StoredTemplate[]
}

export const templatesOf = stateOf((venue: Venue): Templates => {
  return { baseline: venue.isNew ? null : 120, entries: seedTemplates(venue) }
})

/**
 * An unknown stationId gives an undefined kind and name rather than an error.
 */
function shown(venue: Venue, template: StoredTemplate): PrepTemplate {
  const station = stationsOf(venue).find(({ id }) => id === template.stationId)
  return { ...template, station: station?.kind, stationName: station?.name }
}

/**
 * Carries over just the fields that the request sent. A key holding undefined would otherwise wipe
 * the stored value in Object.assign, or the default in addTemplate. Null for minutesBeforeOpen
 * does pass, and means that targetTime counts instead.
 */
function readTemplate(venue: Venue, body: PrepTemplateInput) {
  const { minutesBeforeOpen, weekdays, active } = body
  return {
    ...readWork(venue, body),
    ...(minutesBeforeOpen !== undefined && { minutesBeforeOpen }),
    ...(weekdays !== undefined && { weekdays }),
    ...(active !== undefined && { active }),
  }
}

export function addTemplate(venue: Venue, body: PrepTemplateInput): StoredTemplate {
  // The order of the spreads matters: newWork lays down the defaults, and readTemplate comes last
  // with what the request says. A name in the request thus replaces the product's name that
  // newWork chose.
  const template: StoredTemplate = {
    id: newId(),
    ...newWork(venue, body),
    minutesBeforeOpen: null,
    weekdays: '',
    active: true,
    ...readTemplate(venue, body),
  }
  templatesOf(venue).entries.push(template)
  return template
}

/** "HH:MM", so many minutes before the doors open today. */
function readyAt(venue: Venue, { minutesBeforeOpen, targetTime }: StoredTemplate): string {
  // Without a distance to opening, the template's own fixed time is used; empty means as soon as
  // possible.
  if (minutesBeforeOpen === null) return targetTime ?? ''
  // A day without opening hours is planned as if the doors opened at noon.
  const [hours = 0, minutes = 0] = (opensAt(venue) ?? '12:00').split(':').map(Number)
  // Opening at 12:00 with 120 minutes gives 720 - 120 = 600, which is "10:00". The lower bound of
  // 0 keeps an early opening from reaching into the day before: 01:00 less 120 minutes becomes
  // "00:00".
  const ready = Math.max(0, hours * 60 + minutes - minutesBeforeOpen)
  return `${String(Math.floor(ready / 60)).padStart(2, '0')}:${String(ready % 60).padStart(2, '0')}`
}

/**
 * Copies today's share of the template into the plan, once a day. When other numbers of guests are
 * expected later, what nobody has made or written over follows them.
 */
export function fillFromTemplate(venue: Venue) {
  const { baseline, entries } = templatesOf(venue)
  const plan = planOf(venue)
  // With a baseline of 120 and 150 guests the factor is 1.25, so 10 l become 12.5 l. If either
  // number is missing or zero, quantities stay as written.
  const factor = baseline && plan.guestsToday ? plan.guestsToday / baseline : 1
  const weekday = String(weekdayOf(businessDay(venue)))
  // The list is split before comparing, so an entry has to equal the weekday exactly: "1,4"
  // matches "1" and "4", and a space after the comma would prevent the match.
  const due = entries.filter(
    ({ active, weekdays }) => active && (!weekdays || weekdays.split(',').includes(weekday)),
  )
  for (const entry of due) {
    const { refType, ingredientId, menuItemId, name, quantity, unit, note, stationId } = entry
    // Rounded to two decimals: 10 for 100 guests instead of 120 gives 8.33. Null stays null, as it
    // stands for filling up to the venue's level.
    const scaled = quantity === null ? null : Math.round(quantity * factor * 100) / 100
    // Tasks keep no id of their template, so refType and name together tell whether it is already
    // in the plan. This is what makes repeated calls harmless to the list.
    const planned = plan.tasks.find(
      (task) => task.fromTemplate && task.name === name && task.refType === refType,
    )
    if (planned) {
      // A quantity that somebody changed by hand no longer equals scaled, and is left alone from
      // then on.
      const isUntouched = !planned.done && planned.quantity === planned.scaled
      // Both fields move together; if only quantity did, the next call would take the task for one
      // changed by hand.
      if (isUntouched) planned.quantity = planned.scaled = scaled
      continue
    }
    plan.tasks.push({
      id: newId(),
      refType,
      ingredientId,
      menuItemId,
      name,
      quantity: scaled,
      scaled,
      unit,
      note: note ?? '',
      stationId,
      targetTime: readyAt(venue, entry),
      fromTemplate: true,
      released: false,
    })
  }
}

export const templateEndpoints: Endpoint[] = [
  staff('GET', '/prep/templates', ({ venue }) =>
    templatesOf(venue).entries.map((entry) => shown(venue, entry)),
  ),

  staff<{ guests?: number | null }>('PATCH', '/prep/templates/baseline', (call) => {
    // Zero is stored as null, which switches scaling off and keeps the factor from dividing by it.
    templatesOf(call.venue).baseline = call.body.guests || null
    call.publish('prep.changed')
  }),

  staff<PrepTemplateInput>('POST', '/prep/templates', ({ venue, body, publish }) => {
    const template = addTemplate(venue, body)
    publish('prep.changed')
    return shown(venue, template)
  }),

  staff<PrepTemplateInput>('PATCH', '/prep/templates/:id', ({ venue, params, body, publish }) => {
    const template = findById(templatesOf(venue).entries, params.id)
    // A cook only says "kitchen", which is no wish to move it from one kitchen to another.
    const staysHere = !body.stationId && body.station === shown(venue, template).station
    // With station undefined and no stationId, readWork finds no station and returns no stationId,
    // so the template keeps its own. A refused quantity throws before anything is assigned.
    Object.assign(template, readTemplate(venue, staysHere ? { ...body, station: undefined } : body))
    publish('prep.changed')
    return shown(venue, template)
  }),

  staff('DELETE', '/prep/templates/:id', ({ venue, params, publish }) => {
    const templates = templatesOf(venue)
    // An id that isn't there leaves the entries as they were, and the change is still published.
    templates.entries = templates.entries.filter(({ id }) => id !== params.id)
    publish('prep.changed')
  }),
]
