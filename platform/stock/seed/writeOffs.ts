import type { WriteOff } from '../../../src/stock/losses/records.ts'
import { newId } from '../../server/world.ts'

type Told = Omit<WriteOff, 'id' | 'createdAt' | 'stockDeducted'> & { daysAgo: number }

const lately: Told[] = [
  {
    type: 'waste',
    name: 'Żurek na zakwasie',
    quantity: 2,
    unit: 'szt',
    costValue: 9.4,
    saleValue: 56,
    comment: 'Taca się przechyliła przy stoliku 12',
    createdByName: 'Kasia',
    stationName: 'Kuchnia gorąca',
    daysAgo: 1,
  },
  {
    type: 'supply',
    name: 'Płyn do zmywarki',
    quantity: 1,
    unit: 'opak',
    costValue: 72.36,
    saleValue: 0,
    comment: 'Zmywak',
    createdByName: 'Piotr',
    stationName: '',
    daysAgo: 1,
  },
  {
    type: 'staff',
    name: 'Pierogi ruskie',
    quantity: 6,
    unit: 'szt',
    costValue: 31.2,
    saleValue: 192,
    comment: 'Obiad dla zmiany',
    createdByName: 'Marek',
    stationName: 'Kuchnia gorąca',
    daysAgo: 2,
  },
  {
    type: 'shortage',
    name: 'Rum biały',
    quantity: 1,
    unit: 'szt',
    costValue: 56.1,
    saleValue: 0,
    comment: 'Remanent',
    createdByName: 'Zenon',
    stationName: '',
    daysAgo: 5,
  },
  {
    type: 'supply',
    name: 'Ręczniki papierowe',
    quantity: 6,
    unit: 'szt',
    costValue: 31.7,
    saleValue: 0,
    comment: 'Sala i taras',
    createdByName: 'Kasia',
    stationName: '',
    daysAgo: 6,
  },
]

export function seedWriteOffs(): WriteOff[] {
  return lately.map(({ daysAgo, ...writeOff }) => ({
    ...writeOff,
    id: newId(),
    stockDeducted: true,
    createdAt: new Date(Date.now() - daysAgo * 24 * 3_600_000).toISOString(),
  }))
}
