export type StationKind = 'kitchen' | 'bar'

/** A place where dishes or drinks are made. */
export interface Station {
  id: string
  name: string
  kind: StationKind
  isActive: boolean
}
