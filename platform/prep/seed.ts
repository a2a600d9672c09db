/*
 * Supplies the templates and tasks with which a demo venue's preparation work starts; a new venue
 * gets empty lists. Each builder fills in common defaults and lets the given fields overwrite
 * them, so an entry names just what differs. The templates become the venue's stored entries,
 * while the tasks fill its first day plan, since plans for later business days start without them.
 * The seeded "Ciasto na pizzę" appears in both lists under the same name and refType, which is how
 * fillFromTemplate recognises it and adds no second one.
 */
import type { PrepTemplate } from '../../src/prep/records.ts'
import { newId, type Venue } from '../server/world.ts'
import type { StoredTask } from './tasks.ts'

/**
 * Holds stationId alone; the station's kind and name are looked up when a template is shown, so
 * they follow changes to the station.
 */
export type StoredTemplate = Omit<PrepTemplate, 'station' | 'stationName'> & { stationId: string }

/**
 * The spread of given comes last and therefore wins over the defaults. An empty weekdays means
 * every day.
 */
function template(name: string, given: Partial<StoredTemplate>): StoredTemplate {
  return {
    id: newId(),
    refType: 'semi',
    name,
    quantity: null,
    unit: 'kg',
    targetTime: '',
    minutesBeforeOpen: 60,
    weekdays: '',
    active: true,
    note: '',
    stationId: 'kitchen-hot',
    ...given,
  }
}

/** What this kitchen makes every morning. */
export function seedTemplates(venue: Venue): StoredTemplate[] {
  if (venue.isNew) return []
  return [
    template('Bulion drobiowy', {
      ingredientId: 'bulion-drobiowy',
      quantity: 10,
      unit: 'l',
      minutesBeforeOpen: 120,
    }),
    template('Ciasto na pizzę', { ingredientId: 'ciasto-na-pizze', quantity: 8 }),
    template('Bigos staropolski', {
      refType: 'dish',
      menuItemId: 'bigos-staropolski',
      quantity: 30,
      unit: 'porcja',
      weekdays: '1,4',
    }),
    template('Lemoniada cytrynowa do dzbanków', {
      refType: 'manual',
      quantity: 6,
      unit: 'l',
      minutesBeforeOpen: 30,
      stationId: 'bar',
    }),
  ]
}

/** The morning's work is done; one thing is left for the evening. */
export function seedTasks(venue: Venue): StoredTask[] {
  if (venue.isNew) return []
  // Six hours before the moment of seeding, so the finished task lies in the past whenever the
  // demo is opened.
  const at = new Date(Date.now() - 6 * 3_600_000).toISOString()
  const task = (given: Partial<StoredTask>): StoredTask => ({
    id: newId(),
    refType: 'semi',
    name: '',
    quantity: null,
    targetTime: '',
    note: '',
    stationId: 'kitchen-hot',
    released: true,
    ...given,
  })
  return [
    task({
      ingredientId: 'ciasto-na-pizze',
      name: 'Ciasto na pizzę',
      quantity: 8,
      unit: 'kg',
      targetTime: '11:00',
      fromTemplate: true,
      done: { at, byName: 'Piotr', booked: 8 },
    }),
    task({
      refType: 'dish',
      menuItemId: 'zupa-rybna',
      name: 'Zupa rybna',
      quantity: 20,
      unit: 'porcja',
      note: 'na jutro, po zamknięciu kuchni',
      released: false,
    }),
  ]
}
