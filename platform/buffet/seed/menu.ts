/*
 * Builds a venue's first buffet menu: a daily dinner, an event template and two events, with the
 * dishes of each. The dishes are kept in one list and belong to a service or event by the id
 * handed to readBuffetDishes. That is why the services and events are made first and their ids
 * used afterwards.
 */
import type { BuffetKind } from '../../../src/buffet/menu/records.ts'
import { newId, type Venue } from '../../server/world.ts'
import { dayLater, venueDay } from '../../venue/clock.ts'
import type { BuffetMenu, StoredService } from '../store.ts'
import { readBuffetDishes } from './readDishes.ts'

const dinner = `
  Bigos z kociołka | ciepłe | kuchnia | 250 g | 60 | Kapusta kiszona 180, Kiełbasa 40, Śliwka suszona 8
  Sałatka jarzynowa | zimne | bufet | 150 g | 70 | Ziemniaki 60, Marchewka 40, Ogórek kiszony 25, Jajko 0.5, Majonez 20
  Pieczywo mieszane | pieczywo | bufet | 2 szt | 90 |
  Tort czekoladowy | zimne | kuchnia | 1 porcja | 80 | Czekolada gorzka 40, Masło 25, Jajko 1, Cukier 30
  Pierogi z kapustą | ciepłe | kuchnia | 150 g | 70 | Ciasto pierogowe 90, Kapusta kiszona 70, Cebula 15
  Żeberka | ciepłe | kuchnia | 200 g | 65 | Żeberka wieprzowe 220, Miód 12.5`

const wedding = `
  Rosół weselny | ciepłe | kuchnia | 300 ml | 100 | Bulion drobiowy 300, Makaron 40, Natka pietruszki 2
  Kotlet schabowy | ciepłe | kuchnia | 180 g | 80 | Schab z kością 180, Panierka 35, Jajko 0.5, Smalec 40
  Deska wędlin | zimne | bufet | 80 g | 70 | Szynka dojrzewająca 40, Salami 40
  Lemoniada | napoje | bar | 400 ml | 60 | Sok z cytryny 40, Syrop cukrowy 30
  Barszcz o północy | ciepłe | kuchnia | 250 ml | 90 | | 420`

/**
 * Hours are given as start and end; whichever is missing becomes null, as for the wedding
 * template. Callers that expect other than 20 guests override baselineCovers on the result.
 */
export function newService(kind: BuffetKind, name: string, hours: string[] = []): StoredService {
  const [startTime = null, endTime = null] = hours
  return {
    id: newId(),
    kind,
    style: 'self_service',
    name,
    weekdays: null,
    startTime,
    endTime,
    baselineCovers: 20,
    active: true,
  }
}

/** A dinner every day, and a wedding in ten days that was ordered from a template. */
export function seedBuffetMenu(venue: Venue): Omit<BuffetMenu, 'removed'> {
  const evening = newService('dinner', 'Kolacja bufetowa', ['18:00', '22:00'])
  // The template counts on 80 guests while the event made from it has 60: the event keeps its own
  // number.
  const template = { ...newService('event', 'Wesele'), baselineCovers: 80 }
  const event = {
    id: newId(),
    name: 'Wesele',
    date: dayLater(venueDay(venue), 10),
    time: '17:00',
    guests: 60,
    roomId: '',
    customerName: 'Państwo Nowakowie',
    customerPhone: '+48 600 555 410',
    templateId: template.id,
    planReleasedAt: '',
  }
  // A copy of the first event with its own id, without a time and for 25 guests. It keeps the same
  // templateId, and its date, set below, is four days after the wedding, so 14 days from today.
  const noTime = { ...event, id: newId(), name: 'Stypa', time: '', guests: 25, customerPhone: '' }
  // The wedding text is read once for each owner, so the template and both events have dishes
  // under their own ids.
  return {
    services: [evening, template],
    events: [event, { ...noTime, date: dayLater(event.date, 4), customerName: '' }],
    dishes: [
      ...readBuffetDishes(evening.id, dinner),
      ...readBuffetDishes(template.id, wedding),
      ...readBuffetDishes(event.id, wedding),
      ...readBuffetDishes(noTime.id, wedding),
    ],
  }
}
