import type { BuffetEvent, BuffetItem, BuffetService } from '../../src/buffet/menu/records.ts'
import type { RecipeLineInput } from '../../src/recipes/records.ts'
import { Refusal } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { seedBuffetMenu } from './seed/menu.ts'

export type StoredService = Omit<BuffetService, 'itemCount' | 'recipeCoverage'>

type ComputedOfItem =
  'serveOffsetEffective' | 'defaultPrepMinutes' | 'recipeLines' | 'recipeIncomplete'

export interface StoredDish extends Omit<BuffetItem, ComputedOfItem> {
  /** What one portion takes; empty for what follows the card or is laid out as bought. */
  recipe: RecipeLineInput[]
}

type ComputedOfEvent = 'roomName' | 'style' | 'itemCount' | 'recipeCoverage' | 'past'

export type StoredEvent = Omit<BuffetEvent, ComputedOfEvent>

/** Services, events and their dishes: an event's dishes bear its id in place of a service's. */
export interface BuffetMenu {
  services: StoredService[]
  events: StoredEvent[]
  dishes: StoredDish[]
  /** No longer on any menu; the plans of the days on which they were served still tell of them. */
  removed: StoredDish[]
}

export const buffetMenuOf = stateOf((venue: Venue): BuffetMenu =>
  venue.isNew
    ? { services: [], events: [], dishes: [], removed: [] }
    : { ...seedBuffetMenu(venue), removed: [] },
)

export function dishesOf(venue: Venue, serviceId: string | null): StoredDish[] {
  return buffetMenuOf(venue).dishes.filter((dish) => dish.serviceId === serviceId)
}

export function findService(venue: Venue, id: unknown): StoredService {
  const service = buffetMenuOf(venue).services.find((one) => one.id === id)
  if (!service) throw new Refusal(404, 'BUFFET_SERVICE_NOT_FOUND')
  return service
}

export function findEvent(venue: Venue, id: unknown): StoredEvent {
  const event = buffetMenuOf(venue).events.find((one) => one.id === id)
  if (!event) throw new Refusal(404, 'BUFFET_EVENT_NOT_FOUND')
  return event
}

export function findDishOfBuffet(venue: Venue, id: unknown): StoredDish {
  const dish = buffetMenuOf(venue).dishes.find((one) => one.id === id)
  if (!dish) throw new Refusal(404, 'BUFFET_ITEM_NOT_FOUND')
  return dish
}

/** The same for a dish in a day's plan, which may have left the menu since. */
export function findPlannedDish(venue: Venue, id: unknown): StoredDish {
  const removed = buffetMenuOf(venue).removed.find((one) => one.id === id)
  return removed ?? findDishOfBuffet(venue, id)
}

/** Takes dishes off the menu and says how many there were. */
export function removeDishes(venue: Venue, isMeant: (dish: StoredDish) => boolean): number {
  const menu = buffetMenuOf(venue)
  const gone = menu.dishes.filter(isMeant)
  menu.dishes = menu.dishes.filter((dish) => !gone.includes(dish))
  menu.removed.push(...gone)
  return gone.length
}
