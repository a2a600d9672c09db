/*
 * Translates request bodies into planned work, for templates and for whatever else is prepared.
 * readWork returns a partial with just the fields that were sent, fit for laying over stored work.
 * newWork first finds the product or dish, sets defaults, and then lays readWork's result over
 * them.
 */
import type { PrepTaskInput } from '../../src/prep/records.ts'
import { stationsOf } from '../floor/stations.ts'
import { findItem } from '../menu/menu.ts'
import { findIngredient } from '../recipes/ingredients.ts'
import { Refusal } from '../server/endpoint.ts'
import { choiceOf, textOf } from '../server/inputs.ts'
import type { Venue } from '../server/world.ts'
import { usualStation, type PlannedWork } from './tasks.ts'

/** The fields that a request sets of some planned work. */
export function readWork(venue: Venue, body: PrepTaskInput): Partial<PlannedWork> {
  const { name, quantity, unit, targetTime, note, station, stationId } = body
  // Written as a negation so that NaN is refused along with zero and negative numbers. Null
  // passes, as it means "up to the venue's level".
  if (typeof quantity === 'number' && !(quantity > 0)) throw new Refusal(400, 'BAD_REQUEST')
  const stations = stationsOf(venue)
  // An exact stationId goes before a kind, for which the first station of that kind is taken. If
  // neither matches, stationId is left out and the earlier value stands.
  const madeAt =
    stations.find(({ id }) => id === stationId) ?? stations.find(({ kind }) => kind === station)
  return {
    ...(name !== undefined && { name: textOf(name) }),
    ...(quantity !== undefined && { quantity }),
    ...(unit !== undefined && { unit }),
    ...(targetTime !== undefined && { targetTime }),
    ...(note !== undefined && { note }),
    ...(madeAt && { stationId: madeAt.id }),
  }
}

/** New work, named as the product or the dish that it makes. */
export function newWork(venue: Venue, body: PrepTaskInput): Omit<PlannedWork, 'id'> {
  const refType = choiceOf(body.refType, ['semi', 'dish', 'manual'])
  // An unknown ingredient is refused with 404 here, before any work is built.
  const ingredient = refType === 'semi' ? findIngredient(venue, body.ingredientId) : undefined
  const dish = refType === 'dish' ? findItem(venue, body.menuItemId) : undefined
  const made = { ingredientId: ingredient?.id, menuItemId: dish?.id }
  // The name is blanked for readWork so that the product's own name survives the last spread. A
  // station in the request overrides the usual one: manual work sent with "bar" starts with a
  // kitchen station and ends at the first bar.
  return {
    refType,
    ...made,
    name: ingredient?.name ?? dish?.name ?? textOf(body.name),
    quantity: null,
    targetTime: '',
    note: '',
    stationId: usualStation(venue, made),
    ...readWork(venue, { ...body, name: undefined }),
  }
}
