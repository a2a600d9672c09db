/** Fixed ones come whatever happens, such as the rent; variable ones grow with the work, such as gas. */
export type OverheadKind = 'fixed' | 'variable'

export interface OverheadCost {
  id: string
  kind: OverheadKind
  name: string
  /** For the whole month, in whole units of the venue's currency. */
  amount: number
}

export interface OverheadMonth {
  rows: readonly OverheadCost[]
  /** The month (YYYY-MM) whose costs count for this one as long as it has none. */
  copyFrom: string | null
}
