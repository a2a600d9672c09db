import type {
  ItemChatMessage,
  OrderLine,
  PaymentMethod,
  SessionOrder,
} from '../../src/waiter/records.ts'
import type { TakeoutDetails } from '../takeout/records.ts'
import type { PlaceNames } from './tables/places.ts'

/** An order line with everything that its views are made of: order, station queue, ready list. */
export interface SessionLine extends OrderLine {
  optionIds: string[]
  portionFactor: number
  createdAt: string
  /** Where it is made. */
  stationId: string | null
  delayMinutes?: number
  prepTimeMinutes?: number
  readyEtaAt?: string
  readyAt?: string
  /** First name of whoever put it on the order. */
  takenBy?: string
  /** Their user id; those of the evening's beginning are known by their names. */
  takenById?: string
  /** When it came to the guests. */
  servedAt?: string
  /** Ordered when the guests already had something. */
  addOn: boolean
  cancelRequest?: CancelRequest
  cancelledBy?: string
  cancelledById?: string
  /** Cancelled when its goods were in it already, and nobody has written down the loss. */
  lostGoods?: boolean
  chat: ChatMessage[]
  /** Of the receipt that it stands on. A line never gets a second one. */
  receiptNo?: number
  /** The staff discount that makes it cheaper, and the user id of whoever gave it. */
  staffDiscountId?: string
  discountById?: string
}

/** The question whether something that is on the stove can still be taken back. */
export interface CancelRequest {
  scope: 'item' | 'session'
  reason?: string
  /** Whoever asked wants a made dish written off as a loss. */
  asWaste?: boolean
  by?: { id: string; firstName: string }
}

interface ChatMessage extends ItemChatMessage {
  readByStaff: boolean
}

/** What the order says beside this is read off its lines, or holds for the whole venue. */
type OwnFields =
  | 'status'
  | 'splitCount'
  | 'closedBills'
  | 'billNames'
  | 'billMethods'
  | 'appGuests'
  | 'objectType'
  | 'loyaltyReward'

/** One party served: at a table, on a bar stool, or through the counter. */
export interface TableSession extends Pick<SessionOrder, OwnFields> {
  id: string
  tableId?: string
  barElementId?: string
  stoolNo?: number
  /** What the place was called when the party left it: the plan may change, the past doesn't. */
  satAt?: PlaceNames
  takeout?: TakeoutDetails
  openedAt: string
  lines: SessionLine[]
  guestName?: string
  waiterNote?: string
  /** The guests are gone and the table waits to be cleaned. */
  needsCleaning: boolean
  callsWaiter: boolean
  asksForBill: boolean
  wantsPaperReceipt: boolean
  /** Since when they want somebody: the first call, request or failed payment of theirs. */
  waitsSince?: string
  /** Why the guest's payment didn't go through. */
  payFailedNote?: string
  /** How often that happened. */
  paymentsFailed?: number
  paymentMethod?: PaymentMethod
  /** What a guest promised beyond the bill. */
  tipAmount?: number
  /** What guests gave, and the user id of whoever they gave it to. */
  tipsPaid: number
  tipsTakenById?: string
  promoCode?: string
}
