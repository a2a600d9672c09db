/*
 * Makes sample data for one evening's buffet: a board with a single service, and the recipe of one
 * of its dishes. The dishes are in different states, some cooked, some delivered and some still to
 * do, and their times are set from the moment of seeding.
 */
import type { BuffetBoard, BuffetDayItem } from '../../src/buffet/records.ts'
import { newId, type Venue } from '../server/world.ts'
import { venueDay, venueTime } from '../venue/clock.ts'

/**
 * Counted from now: seeded at 18:00, a dish due in 110 minutes is served at 19:50.
 */
function inMinutes(venue: Venue, minutes: number): string {
  return venueTime(venue, new Date(Date.now() + minutes * 60_000))
}

/**
 * What is given is spread last and wins over the defaults. These describe a dish the kitchen has
 * finished but not delivered, at 150 g a cover; prepareTotal has no default, so each entry below
 * states it.
 */
function dish(name: string, given: Partial<BuffetDayItem>): BuffetDayItem {
  return {
    id: newId(),
    name,
    handledBy: 'kitchen',
    status: 'done',
    released: true,
    delivered: false,
    closed: false,
    portionUnit: 'g',
    portionPerCover: 150,
    refillPending: [],
    ...given,
  }
}

/** Tonight's buffet, half laid out. */
export function seedBuffet(venue: Venue): BuffetBoard {
  // A new venue starts with an empty board instead of the samples.
  if (venue.isNew) return { services: [] }
  const yesterday = venueDay(venue, new Date(Date.now() - 24 * 3_600_000))
  const items = [
    dish('Bigos z kociołka', { prepareTotal: 4500, portionPerCover: 250 }),
    dish('Sałatka jarzynowa', {
      prepareTotal: 3000,
      delivered: true,
      refillPending: [{ id: newId(), qty: 450, requestedByName: 'Kasia' }],
      handledBy: 'buffet',
      storageName: 'Chłodnia',
      fromFridge: { qty: 800, storedDay: yesterday },
    }),
    dish('Pieczywo mieszane', {
      handledBy: 'buffet',
      status: 'todo',
      prepareTotal: 40,
      portionUnit: 'szt',
      portionPerCover: 2,
      storageName: 'Magazyn suchy',
    }),
    dish('Tort czekoladowy', {
      prepareTotal: 24,
      portionUnit: 'porcja',
      portionPerCover: 1,
      serveAt: inMinutes(venue, 110),
    }),
    dish('Pierogi z kapustą', { prepareTotal: 6000, delivered: true }),
    dish('Żeberka', { prepareTotal: 5200, status: 'todo' }),
  ]
  return { services: [{ id: newId(), name: 'Kolacja bufetowa', state: 'on', items }] }
}

/** What one guest's portion takes; of the other dishes nobody has written it down. */
export const buffetRecipes: Record<string, { name: string; quantity: number; unit: string }[]> = {
  Żeberka: [
    { name: 'Żeberka wieprzowe', quantity: 220, unit: 'g' },
    { name: 'Miód', quantity: 12.5, unit: 'g' },
  ],
}
