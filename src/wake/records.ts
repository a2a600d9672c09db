export const wakeKinds = ['order', 'ready', 'call', 'bill', 'message', 'test'] as const
export type WakeKind = (typeof wakeKinds)[number]

/** Why a tablet is lit up for somebody. */
export interface WakeAlert {
  key: string
  kind: WakeKind
  table: string | null
  number: string | null
  station: string | null
  /** How many dishes an order has. */
  count: number
  /** What is ready to carry. */
  dishes: string | null
  /** Who writes, and what. */
  from: string | null
  text: string | null
  /** When it rang (ISO). */
  at: string
  /** The screen that it is about. */
  route: string
}
