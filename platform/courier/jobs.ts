import type { DeliveryJob } from '../../src/courier/records.ts'
import { Refusal } from '../server/endpoint.ts'
import type { User, Venue } from '../server/world.ts'
import type { Change } from '../service/changes.ts'
import {
  findTakeout,
  giveOut,
  openTakeouts,
  takeoutStatus,
  takeoutTotal,
  type TakeoutSession,
} from '../takeout/orders.ts'
import type { DeliveryDetails } from '../takeout/records.ts'
import type { Position } from '../venue/position.ts'

/** Every delivery on its way through the house and the town, oldest first. */
export function openDeliveries(venue: Venue): TakeoutSession[] {
  return openTakeouts(venue).filter(({ takeout }) => takeout.channel === 'delivery')
}

export function findDelivery(venue: Venue, id: string | undefined): TakeoutSession {
  const session = findTakeout(venue, id)
  if (session.takeout.channel !== 'delivery') throw new Refusal(404, 'NOT_FOUND')
  return session
}

export function deliveryOf({ takeout }: TakeoutSession): DeliveryDetails {
  return (takeout.delivery ??= {})
}

export function isOnRoad(session: TakeoutSession): boolean {
  return takeoutStatus(session) === 'delivering'
}

export function jobsOf(venue: Venue, userId: string): TakeoutSession[] {
  return openDeliveries(venue).filter((one) => deliveryOf(one).courierUserId === userId)
}

/** The bag is out of the house. */
export function takeToTheRoad(change: Change, session: TakeoutSession, courierUserId?: string) {
  giveOut(change, session)
  Object.assign(deliveryOf(session), { leftAt: new Date().toISOString(), courierUserId })
}

/** Orders for one house make one stop. */
export function houseOf({ takeout: { addressLine = '', addressCity = '' } }: TakeoutSession) {
  return `${addressLine.trim().toLowerCase()}|${addressCity.trim().toLowerCase()}`
}

/** Each address has its place in the streets around the venue: no map is asked for it. */
export function placeOf(venue: Venue, session: TakeoutSession): Position | undefined {
  if (!venue.position || !session.takeout.addressLine) return undefined
  let mix = 7
  for (const letter of houseOf(session)) mix = (mix * 31 + letter.charCodeAt(0)) % 100_003
  const angle = ((mix % 360) * Math.PI) / 180
  const metres = 500 + (mix % 2500)
  const { lat, lng } = venue.position
  return {
    lat: Number((lat + (metres * Math.cos(angle)) / 111_320).toFixed(6)),
    lng: Number((lng + (metres * Math.sin(angle)) / 68_200).toFixed(6)),
  }
}

/** Until the last dish is made, as far as the cooks have said. */
export function readyInMinutes(session: TakeoutSession): number | undefined {
  const times = session.lines
    .filter(({ status }) => status === 'new' || status === 'preparing')
    .flatMap(({ readyEtaAt }) => (readyEtaAt ? Date.parse(readyEtaAt) : []))
  return times.length
    ? Math.max(1, Math.ceil((Math.max(...times) - Date.now()) / 60_000))
    : undefined
}

/** Since when the bag stands there. */
export function readySince({ lines }: TakeoutSession): string | undefined {
  const times = lines.flatMap(({ readyAt }) => readyAt ?? []).sort()
  return times.at(-1)
}

export function amountToCollect({ takeout, ...session }: TakeoutSession): DeliveryJob['collect'] {
  const { payment, paidAt, delivery } = takeout
  if (payment !== 'at_door' || paidAt) return undefined
  return {
    method: delivery?.collectMethod ?? 'cash',
    amount: takeoutTotal({ ...session, takeout }),
  }
}

/** The dishes that the bag holds. */
export function contentsOf({ lines }: TakeoutSession) {
  return lines
    .filter(({ status }) => status !== 'cancelled')
    .map(({ qty, name, portionName }) => ({ qty, name, portionName }))
}

export function checkIsTheirs(session: TakeoutSession, { id }: User) {
  if (deliveryOf(session).courierUserId !== id) throw new Refusal(409, 'DELIVERY_TAKEN')
}
