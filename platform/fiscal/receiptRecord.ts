import type { FiscalReceipt, ReceiptLine } from '../../src/fiscal/records.ts'
import type { PaymentMethod } from '../../src/waiter/records.ts'
import type { Ordered } from '../stock/goods.ts'

export interface StoredReceiptLine extends ReceiptLine {
  /** For what goes back into the store; missing for what isn't a dish. */
  ordered?: Ordered
}

/** A receipt with all that lists, corrections and the cash report read off it. */
export interface Receipt extends Omit<
  FiscalReceipt,
  'status' | 'paidMethod' | 'canCopy' | 'correctedGrosze'
> {
  /**
   * "waiting": sold, but not known to be printed, because the printer is out of paper, switched off
   * or busy.
   */
  status: 'printed' | 'waiting' | 'plu' | 'emerg'
  /** When it came out of the printer, and the number it got there, whether or not anybody heard. */
  paper?: { no: string; at: string }
  /** Sold without a printer: there is a picture in place of the paper. */
  isPicture?: boolean
  /** How the guests pay. */
  method?: PaymentMethod
  /** The printer only tells cash from all else. */
  paidMethod: 'card' | 'cash'
  issuedById?: string
  issuedByName?: string
  buyerName?: string
  /** What goes into the drawer for it: of a mixed payment, the cash in it. */
  cash: number
  items: StoredReceiptLine[]
}
