import type { TakeoutStatus } from '../takeout/records'

/** Whether the signed-in person delivers today, and who else does. */
export interface CourierDuty {
  ready: boolean
  /** How many other couriers are ready. */
  others: number
  /** The venue's couriers, for those who confirm them. */
  team?: DutyMember[]
}

export interface DutyMember {
  userId: string
  firstName: string
  ready: boolean
  readyAt?: string | null
}

/** The open deliveries as one person sees them, and the plan of that person's next run. */
export interface DeliveryQueue {
  orders: DeliveryJob[]
  /** Who can take over a delivery. */
  couriers: { userId: string; name: string }[]
  run?: CourierRun | null
  venue: { latitude?: number | null; longitude?: number | null }
  atWork?: boolean | null
  cancelledRecently: CancelledDelivery[]
}

export interface DeliveryJob {
  /** The key of every request about the delivery. */
  sessionId: string
  pickupCode: string
  status: TakeoutStatus
  /** Nobody has taken it without one. */
  courierUserId?: string | null
  courierName?: string
  /** The stop's place in the run. */
  runSeq?: number | null
  runEtaMinutes?: number | null
  /** From the venue. */
  distanceM?: number | null
  slotAt?: string | null
  /** As soon as possible, instead of at a time. */
  asap: boolean
  addressLine: string
  addressPostal?: string | null
  addressCity: string
  /** How to find the door. */
  addressNote?: string | null
  deliveryLat?: number | null
  deliveryLng?: number | null
  readyInMinutes?: number | null
  /** What the guest still has to pay at the door. */
  collect?: { method: 'cash' | 'card'; amount: number } | null
  canAsk?: boolean | null
  contactName?: string | null
  contactPhone?: string | null
  items: { qty: number; name: string; portionName?: string | null }[]
}

export interface CourierRun {
  depart: {
    /** "riding" while the courier is on the road. */
    reason: string
    now: boolean
    /** How long it is worth waiting for the rest. */
    waitMinutes: number
  }
  kitchenHasReady: boolean
  kitchenReadyInMinutes: number
  stops: number
  /** Until the courier is back at the venue. */
  returnMinutes: number
  /** What the courier needs to get to the venue. */
  approachMinutes?: number | null
}

export interface CancelledDelivery {
  sessionId: string
  pickupCode: string
  /** A code such as "GUEST", or somebody's own words. */
  reason?: string | null
}

export interface DeliveryChatMessage {
  id: string
  sender: string
  text: string
  lang?: string | null
}

/** Into the guest's hands, left at the door, left with a neighbour. */
export const deliveryOutcomes = ['handed', 'door', 'neighbor'] as const
export type DeliveryOutcome = (typeof deliveryOutcomes)[number]

/** What those who run the venue see of its deliveries. */
export interface CourierOverviewState {
  venue?: { lat: number; lng: number; name?: string } | null
  couriers: OverviewCourier[]
  /** Nobody has taken them. */
  waiting: WaitingDelivery[]
  /** Those of today. */
  delivered: DeliveredDelivery[]
  /** How many couriers the venue has. */
  venueCouriers: number
}

export interface OverviewCourier {
  userId: string
  name: string
  atWork: boolean
  /** "loading" before setting off; anything else is free. */
  state: 'riding' | 'loading' | 'free'
  ridingSince?: string | null
  position?: CourierPosition | null
  stops: CourierStop[]
  returnMinutes?: number | null
  approachMinutes?: number | null
}

interface CourierPosition {
  lat: number
  lng: number
  /** Recent enough to count as where the courier is. */
  fresh: boolean
  at: string
}

/** What a delivery is called in the overview. */
export interface OverviewDelivery {
  sessionId: string
  pickupCode: string
  /** The platform that sent it; "own" or nothing for the venue's own ones. */
  provider?: string | null
  externalNo?: string | null
  addressLine: string
  addressCity: string
}

interface OpenDelivery extends OverviewDelivery {
  lat?: number | null
  lng?: number | null
  status: TakeoutStatus
  asap: boolean
  slotAt?: string | null
  readyInMinutes?: number | null
}

export interface CourierStop extends OpenDelivery {
  seq?: number | null
  etaMinutes?: number | null
  lateMinutes?: number | null
}

export interface WaitingDelivery extends OpenDelivery {
  distanceM?: number | null
  /** Since when the bag stands there. */
  readySince?: string | null
}

export interface DeliveredDelivery extends OverviewDelivery {
  deliveredAt: string
  courierName: string
  outcome: DeliveryOutcome
  hasPhoto: boolean
}
