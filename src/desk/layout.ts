import type { StationKind } from '@/station/records'

/** The boards of a person's day, as the server lays them out by roster and workplace. */
export interface DeskLayout {
  tabs: string[]
  /** One tab for each of them takes the place of the single kitchen and bar tabs. */
  stations?: DeskStation[]
  /** What the single kitchen and bar tabs are called here. */
  labels?: Partial<Record<StationKind, string | null>>
  /** The tab to open first. */
  primary?: string | null
}

interface DeskStation {
  id: string
  kind: StationKind
  name: string
}

export interface DeskTab {
  key: string
  board: 'sala' | StationKind | 'lada' | 'kurier'
  stationId?: string
  /** The venue's own name for it. */
  name?: string
}

/** The tabs of a layout in the order of the work: the room first, then the stations, then the counter, then the road. */
export function deskTabs({ tabs, stations = [], labels = {} }: DeskLayout): DeskTab[] {
  const listed = (...boards: ('sala' | 'lada' | 'kurier')[]): DeskTab[] =>
    boards.filter((board) => tabs.includes(board)).map((board) => ({ key: board, board }))
  const room = listed('sala')
  const beyond = listed('lada', 'kurier')
  if (stations.length) {
    const ofStation = ({ id, kind, name }: DeskStation): DeskTab => ({
      key: `st:${id}`,
      board: kind,
      stationId: id,
      name,
    })
    return [...room, ...stations.map(ofStation), ...beyond]
  }
  const kinds = (['kitchen', 'bar'] as const).filter((kind) => tabs.includes(kind))
  return [
    ...room,
    ...kinds.map((kind) => ({ key: kind, board: kind, name: labels[kind] ?? undefined })),
    ...beyond,
  ]
}

/** The tab that a word of the layout or of a link means; "kitchen" is the first kitchen station. */
export function findTab(tabs: readonly DeskTab[], key: string): DeskTab | undefined {
  return tabs.find((tab) => tab.key === key) ?? tabs.find((tab) => tab.board === key)
}
