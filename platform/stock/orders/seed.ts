import { cardIdOf, idOf } from '../../seed/idOf.ts'
import { newId, type Venue } from '../../server/world.ts'
import type { StoredLine, StoredOrder } from './book.ts'

function line(name: string, given: Partial<StoredLine>): StoredLine {
  return {
    id: newId(),
    name,
    productId: cardIdOf(name),
    unit: 'kg',
    orderAmount: 10,
    unitPrice: null,
    splits: [],
    ...given,
  }
}

function daysAgo(days: number): string {
  return new Date(Date.now() - days * 86_400_000).toISOString()
}

/** Every state in which an order can be. */
export function seedOrders({ isNew }: Venue): StoredOrder[] {
  if (isNew) return []
  return [
    {
      id: newId(),
      ref: 'ZAM/004',
      status: 'draft',
      supplierId: idOf('Zielony Targ'),
      lines: [
        line('Ananas', { orderAmount: 6, unitPrice: 11.43 }),
        line('Kwiaty na stoły', { productId: null, unit: 'szt', orderAmount: 12 }),
      ],
    },
    {
      id: newId(),
      ref: 'ZAM/003',
      status: 'sent',
      supplierId: idOf('Hurtownia Smakosz'),
      sentAt: daysAgo(9),
      lines: [
        line('Ryż arborio', { orderAmount: 20, unitPrice: 12.38 }),
        line('Oliwa', { unit: 'l', orderAmount: 15, unitPrice: 36.5 }),
      ],
    },
    {
      id: newId(),
      ref: 'ZAM/002',
      status: 'received',
      supplierId: idOf('Mięsny Dworek'),
      sentAt: daysAgo(6),
      receivedAt: daysAgo(4),
      lines: [line('Boczek', { orderAmount: 12, receivedAmount: 11.4, unitPrice: 27.62 })],
    },
  ]
}
