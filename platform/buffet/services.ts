/*
 * Keeps the venue's list of buffet services and answers the requests that read or change it.
 * Services and dishes lie in two separate arrays of the same menu, tied by serviceId, so whatever
 * replaces or deletes a service's dishes has to go through clearDishes. A request body is first
 * read into a partial service, which is then laid over a stored or a new one. Every change runs
 * inside changing, which tells the other screens once it has succeeded.
 */
import type {
  BuffetService,
  BuffetServiceInput,
  ExampleSize,
} from '../../src/buffet/menu/records.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, numberOf, textOf } from '../server/inputs.ts'
import { readFields } from '../server/readFields.ts'
import type { Venue } from '../server/world.ts'
import { management } from '../venue/rights.ts'
import { createMissingGoods } from './exampleGoods.ts'
import { coverageOf } from './recipes.ts'
import { celebrationMenu, celebrations, exampleDishes, examplesOf } from './seed/examples.ts'
import { newService } from './seed/menu.ts'
import { readBuffetDishes } from './seed/readDishes.ts'
import { buffetMenuOf, dishesOf, findService, removeDishes, type StoredService } from './store.ts'

const kinds = ['breakfast', 'lunch', 'dinner', 'event'] as const
const styles = ['self_service', 'plated'] as const

/**
 * The dish count and the recipe coverage are worked out at each reading and aren't stored, so they
 * can't fall behind the dishes.
 */
function serviceView(venue: Venue, service: StoredService): BuffetService {
  const dishes = dishesOf(venue, service.id)
  return { ...service, itemCount: dishes.length, recipeCoverage: coverageOf(venue, dishes) }
}

function serviceList(venue: Venue): BuffetService[] {
  return buffetMenuOf(venue).services.map((service) => serviceView(venue, service))
}

/**
 * Anything falsy becomes null, so an emptied field is stored as null and not as an empty string.
 */
const textOrNull = (value: unknown) => (value ? String(value) : null)

/**
 * The result is partial: callers spread it over a complete service, and a field it lacks keeps the
 * value that was there.
 */
function readService(body: unknown): Partial<StoredService> {
  return readFields<StoredService>(body, {
    kind: (value) => choiceOf(value, kinds),
    style: (value) => choiceOf(value, styles),
    name: (value) => textOf(value, 'BUFFET_SERVICE_NAME_REQUIRED'),
    weekdays: textOrNull,
    startTime: textOrNull,
    endTime: textOrNull,
    baselineCovers: (value) => numberOf(value, 1),
    // Only a literal false switches a service off; null or 0 leaves it active.
    active: (value) => value !== false,
  })
}

/** Nobody plates a breakfast; other styles stay as long as there are dishes of theirs. */
function changeService(venue: Venue, service: StoredService, change: Partial<StoredService>) {
  // A copy is changed, so the stored service still shows the old style for the comparison below,
  // and a refusal leaves the menu as it was.
  const next = { ...service, ...change }
  // This comes before the lock: a plated service turned into a breakfast becomes self-service even
  // when it has dishes.
  if (next.kind === 'breakfast') next.style = 'self_service'
  else if (next.style !== service.style && dishesOf(venue, service.id).length) {
    throw new Refusal(409, 'BUFFET_STYLE_LOCKED')
  }
  const { services } = buffetMenuOf(venue)
  // indexOf compares by identity, so the caller must pass the very object that stands in the list,
  // not a copy. After this line that object is no longer in it.
  services[services.indexOf(service)] = next
}

/**
 * The dishes move to the menu's removed list, where the plans of earlier days still find them. The
 * number returned is how many left the menu.
 */
function clearDishes(venue: Venue, serviceId: string): number {
  return removeDishes(venue, (dish) => dish.serviceId === serviceId)
}

function changing<Body>(
  method: 'POST' | 'PATCH' | 'DELETE',
  path: string,
  change: (call: StaffCall<Body>) => unknown,
): Endpoint {
  return management<Body>(method, path, (call) => {
    // The change goes first: when it throws, nothing is published. It isn't awaited, so it has to
    // be done by the time it returns.
    const reply = change(call)
    call.publish('buffet.changed')
    return reply
  })
}

export const serviceEndpoints: Endpoint[] = [
  staff('GET', '/buffet/services', ({ venue }) => serviceList(venue)),

  staff('GET', '/buffet/examples', ({ query }) =>
    examplesOf(choiceOf(query.get('kind') ?? 'breakfast', kinds)),
  ),

  changing('POST', '/buffet/services/seed', ({ venue }) => {
    buffetMenuOf(venue).services.push(
      newService('breakfast', 'Śniadanie', ['07:00', '10:30']),
      newService('lunch', 'Obiad', ['12:30', '15:00']),
      newService('dinner', 'Kolacja', ['18:00', '21:00']),
    )
    return serviceList(venue)
  }),

  changing('POST', '/buffet/event-templates/seed', ({ venue }) => {
    const menu = buffetMenuOf(venue)
    const isKnown = (name: string) =>
      menu.services.some((service) => service.kind === 'event' && service.name === name)
    // A celebration counts as known when an event service of the same name exists, so a second
    // call adds nothing and answers with added: 0.
    const added = celebrations.filter(({ name }) => !isKnown(name))
    const createdIngredients: { name: string }[] = []
    let recipeLines = 0
    for (const { name, covers } of added) {
      const service = { ...newService('event', name), baselineCovers: covers }
      const dishes = readBuffetDishes(service.id, celebrationMenu)
      createdIngredients.push(...createMissingGoods(venue, dishes))
      // Counts the lines over all recipes: dishes with 3, 0 and 2 lines add 5.
      recipeLines += dishes.reduce((sum, { recipe }) => sum + recipe.length, 0)
      menu.services.push(service)
      menu.dishes.push(...dishes)
    }
    return { added: added.length, recipeLines, createdIngredients }
  }),

  changing<BuffetServiceInput>('POST', '/buffet/services', ({ venue, body }) => {
    // The service is built below with an empty name, so the body has to bring a real one.
    textOf(body.name, 'BUFFET_SERVICE_NAME_REQUIRED')
    const kind = choiceOf(body.kind, kinds)
    const service = { ...newService(kind, ''), ...readService(body) }
    // Has to follow the merge, since the body may have brought another style.
    if (kind === 'breakfast') service.style = 'self_service'
    buffetMenuOf(venue).services.push(service)
    return serviceView(venue, service)
  }),

  changing<BuffetServiceInput>('PATCH', '/buffet/services/:id', ({ venue, params, body }) => {
    changeService(venue, findService(venue, params.id), readService(body))
  }),

  changing('DELETE', '/buffet/services/:id', ({ venue, params }) => {
    const { services } = buffetMenuOf(venue)
    const service = findService(venue, params.id)
    // Without this the dishes would stay on the menu under the id of a service that is gone.
    clearDishes(venue, service.id)
    services.splice(services.indexOf(service), 1)
  }),

  changing('DELETE', '/buffet/services/:id/items', ({ venue, params }) => {
    clearDishes(venue, findService(venue, params.id).id)
  }),

  changing<{ covers?: number | null }>(
    'POST',
    '/buffet/services/:id/import/:size',
    ({ venue, params, body }) => {
      const service = findService(venue, params.id)
      // The size is only cast, not checked; an empty list of dishes is what leads to the 404. That
      // comes before anything is cleared, so the old dishes survive a refusal.
      const dishes = exampleDishes(service.kind, params.size as ExampleSize, service.id)
      if (!dishes.length) throw new Refusal(404, 'BUFFET_EXAMPLE_UNKNOWN')
      // The venue counts its rolls, where the example weighs them.
      const [first] = dishes
      if (first) {
        const skipped = { ingredientName: 'Szczypiorek', exampleUnit: 'g', existingUnit: 'pcs' }
        first.skippedLines = [skipped]
      }
      // Clearing must come before the push: the new dishes bear the same serviceId and would be
      // swept out with the old ones.
      const removed = clearDishes(venue, service.id)
      buffetMenuOf(venue).dishes.push(...dishes)
      // Without covers, or with 0 or null, the service keeps its number of guests. The change
      // carries no new style, so the dishes just added don't set off the style lock.
      if (body.covers) changeService(venue, service, { baselineCovers: numberOf(body.covers, 1) })
      const createdIngredients = createMissingGoods(venue, dishes)
      return { added: dishes.length, removed, createdIngredients }
    },
  ),
]
