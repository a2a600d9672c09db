import type { Supplier } from '../suppliers/records'

/** An order of goods from one supplier, or a list of what the venue fetches itself. */
export interface PurchaseOrder {
  id: string
  status: 'draft' | 'sent' | 'received'
  supplierId: string | null
  supplierName: string | null
  /** The venue fetches it itself. */
  supplierSelf: boolean
  /** Ordered together with other venues: "each" has it delivered, or "hub" takes it for all. */
  group?: { mode: GroupDelivery; others: string[] } | null
  belowMin: boolean
  /** Net. */
  minOrderValue: number
  /** Whole days that a sent order is overdue. */
  lateDays?: number
  /** YYYY-MM-DD */
  expectedDelivery?: string | null
  /** Net value of what was ordered, and of what came. */
  totalValue: number
  receivedTotal?: number | null
  items: PurchaseOrderLine[]
  /** Part of the goods is for other venues, and still has to be passed on. */
  hasSplits: boolean
  splitsPending: boolean
  /** The supplier's documents since the order was sent, the newest first. */
  recentDocs: { id: string; number: string; purchasedAt: string }[]
}

export type GroupDelivery = 'each' | 'hub'

export interface PurchaseOrderLine {
  id: string
  name: string
  /** The stock card on which the goods arrive. */
  productId: string | null
  productName?: string | null
  unit: string
  orderAmount: number
  /** Net, for one unit. */
  unitPrice?: number | null
  /** Missing: the price is from before net and gross were kept apart. */
  priceBasis?: string | null
  lineTotal: number
  receivedAmount?: number | null
  receivedLineTotal?: number | null
  packSize: number
  packLabel: string
  packs?: number
  /** How much of an ingredient one unit holds. */
  contentPerUnit?: number | null
  contentUnit?: string | null
  /** "ingredient": what it is needed for. */
  refType?: string
  refId?: string
  /** The part of the amount that other venues get. */
  splits: { venueId: string; venueName: string; amount: number }[]
  /** On the board of group orders: the draft in which the line stands. */
  orderId?: string
}

/** The drafts of a network's venues, by the supplier that they have in common. */
export interface GroupOrderBoard {
  suppliers: GroupSupplier[]
  venues: { id: string; name: string }[]
  currencySymbol?: string
  history: SentGroupOrder[]
}

export interface GroupSupplier {
  /** Tells the supplier in every venue. */
  key: string
  name: string
  /** Net; 0 is none. */
  minOrderValue: number
  parts: { venueId: string; items: PurchaseOrderLine[] }[]
}

export interface SentGroupOrder {
  id: string
  createdAt: string
  supplierName: string
  mode: GroupDelivery
  hubVenueName?: string | null
  /** The venues' names. */
  venues: string[]
  /** So many of its orders have come, of so many. */
  received: number
  orders: number
  totalValue: number
}

/** What came of filling the orders from the shopping list. */
export interface OrderGenerationResult {
  orders?: PurchaseOrder[]
  created?: number
  kept?: number
  skippedNoCard?: number
}

/** What the paper for a supplier says: of one venue's order, or of several venues'. */
export interface PurchaseOrderPrintData {
  order?: { ref: string; sentAt?: string }
  group?: { ref: string; createdAt: string }
  buyer: DocumentParty | null
  supplier: (Partial<Supplier> & DocumentParty) | null
  lines: PurchaseOrderLine[]
  /** One for each address. */
  sections?: PrintedDelivery[]
  totalValue: number
  currencySymbol: string
  belowMin?: boolean
  minOrderValue?: number
  expectedDelivery?: string | null
}

export interface DocumentParty {
  legalName?: string | null
  name?: string | null
  street?: string | null
  postalCode?: string | null
  city?: string | null
  nip?: string | null
  contactName?: string | null
  phone?: string | null
  email?: string | null
}

export interface PrintedDelivery {
  venue?: DocumentParty
  /** To whom the goods of this address are invoiced. */
  company?: DocumentParty
  lines: PurchaseOrderLine[]
  totalValue: number
}
