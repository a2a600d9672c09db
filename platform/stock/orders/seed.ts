/*
 * Builds the orders a demo venue starts with. The list runs from the newest number to the oldest,
 * and sharedDelivery() adds an older one that was gathered for two venues. Dates count back from
 * the moment of seeding, so the orders don't age.
 */
import { cardIdOf, idOf } from '../../seed/idOf.ts'
import { newId, type Venue } from '../../server/world.ts'
import type { StoredLine, StoredOrder } from './book.ts'

/**
 * What is given comes last and wins over the defaults. That matters for productId: an explicit
 * null makes a line without a card, although one is looked up by name.
 */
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
export function seedOrders({ isNew, name }: Venue): StoredOrder[] {
  if (isNew) return []
  // The small venue gets mint in place of the flowers, so its draft has no line without a card.
  const isSmall = name === 'Demo w parku'
  return [
    {
      id: newId(),
      ref: 'ZAM/004',
      status: 'draft',
      supplierId: idOf('Zielony Targ'),
      lines: [
        line('Ananas', { orderAmount: isSmall ? 4 : 6, unitPrice: 11.43 }),
        isSmall
          ? line('Mięta', { orderAmount: 2, unitPrice: 75.24 })
          : line('Kwiaty na stoły', { productId: null, unit: 'szt', orderAmount: 12 }),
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

/** A delivery that came to one venue for two, and waits to be passed on. */
export function sharedDelivery(other: Venue): StoredOrder {
  const group = { id: newId(), mode: 'hub' as const, others: [other.name] }
  // The share for the other venue is fixed when ordering. Of the oil 12 came instead of 15, yet 5
  // remain planned for it, which leaves the hub 7 instead of 10.
  const forOther = (amount: number) => [{ venueId: other.id, venueName: other.name, amount }]
  return {
    id: newId(),
    ref: 'ZAM/001',
    status: 'received',
    supplierId: idOf('Hurtownia Smakosz'),
    sentAt: daysAgo(4),
    receivedAt: daysAgo(1),
    group,
    lines: [
      line('Mąka pszenna', {
        orderAmount: 30,
        receivedAmount: 30,
        unitPrice: 2.81,
        splits: forOther(10),
      }),
      line('Oliwa', {
        unit: 'l',
        orderAmount: 15,
        receivedAmount: 12,
        unitPrice: 36.5,
        splits: forOther(5),
      }),
    ],
  }
}
