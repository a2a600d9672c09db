export interface Supplier {
  id: string
  name: string
  nip: string
  street: string
  postalCode: string
  city: string
  contactName: string
  phone: string
  email: string
  acceptsEmailOrders: boolean
  /** Net; 0 is none. */
  minOrderValue: number
  /** Weekdays from 0, Sunday, joined by commas; empty without fixed days. */
  deliveryDays: string
  leadTimeDays: number
  notes: string
  /** Others get no orders. */
  isActive: boolean
  /** Stands for what the venue fetches itself. */
  isSelfPurchase: boolean
  /** How many cards name it. */
  productCount: number
}

export type SupplierInput = Partial<Omit<Supplier, 'id' | 'isSelfPurchase' | 'productCount'>>
