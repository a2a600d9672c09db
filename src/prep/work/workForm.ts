import type { LabelKey, Labels } from '@/core/i18n/labels'
import type { PrepKind, PrepStation, PrepTask, PrepTaskInput } from '../records'

/** What is made, how much of it and where, as a dialog shows it: of one day or of the template. */
export interface WorkForm {
  refType: PrepKind
  ingredientId: string | null
  menuItemId: string | null
  name: string
  quantity: number | null
  unit: string
  stationId: string | null
  note: string
}

/** How a dialog names its fields. */
export const workFieldLabels: Readonly<Record<keyof WorkForm, LabelKey>> = {
  refType: 'PREP_DISH',
  ingredientId: 'PREP_PICK_SEMI',
  menuItemId: 'PREP_DISH_PICK',
  name: 'PREP_NAME',
  quantity: 'WRITEOFF_QTY',
  unit: 'PREP_UNIT',
  stationId: 'BUFFET_HANDLED_BY',
  note: 'ORDER_NOTE',
}

/** What a field holds, where it isn't what people read. */
export function workFieldText(
  field: string,
  value: unknown,
  { stations }: { stations: Stations },
): string | undefined {
  return field === 'stationId' ? stations.find(({ id }) => id === value)?.name : undefined
}

type Stations = readonly PrepStation[]

type StoredWork = Pick<
  PrepTask,
  | 'refType'
  | 'ingredientId'
  | 'menuItemId'
  | 'name'
  | 'quantity'
  | 'unit'
  | 'station'
  | 'stationId'
  | 'note'
>

export function newWork(stations: Stations): WorkForm {
  return {
    refType: 'semi',
    ingredientId: null,
    menuItemId: null,
    name: '',
    quantity: 1,
    unit: '',
    stationId: stations[0]?.id ?? null,
    note: '',
  }
}

export function workOf(work: StoredWork, stations: Stations): WorkForm {
  const { refType, ingredientId, menuItemId, name, quantity, unit, station, stationId, note } = work
  return {
    refType,
    ingredientId: ingredientId ?? null,
    menuItemId: menuItemId ?? null,
    name,
    quantity,
    unit: unit ?? '',
    stationId: stationId ?? stations.find(({ kind }) => kind === station)?.id ?? null,
    note: note ?? '',
  }
}

/** The fields that must be filled in first. */
export function missingOfWork(labels: Labels, work: WorkForm): string[] {
  if (work.refType === 'semi') return work.ingredientId ? [] : [labels.PREP_PICK_SEMI]
  if (work.refType === 'dish') return work.menuItemId ? [] : [labels.PREP_DISH_PICK]
  return work.name.trim() ? [] : [labels.PREP_NAME]
}

/** What new work makes; it can't be changed later. */
export function workSubject({ refType, ingredientId, menuItemId }: WorkForm): PrepTaskInput {
  return {
    refType,
    ...(refType === 'semi' && { ingredientId: ingredientId ?? undefined }),
    ...(refType === 'dish' && { menuItemId: menuItemId ?? undefined }),
  }
}

/**
 * The fields that can always be changed. Products and dishes bring their names and know where they
 * are made; of anything else people say it, where the venue has several stations.
 */
export function workFields(
  { refType, name, quantity, unit, stationId, note }: WorkForm,
  { stations, hasStations }: { stations: Stations; hasStations: boolean },
): PrepTaskInput {
  const isManual = refType === 'manual'
  const station = isManual && hasStations && stations.find(({ id }) => id === stationId)
  return {
    ...(isManual && { name: name.trim() }),
    quantity: quantity && quantity > 0 ? quantity : null,
    ...(unit.trim() && { unit: unit.trim() }),
    note: note.trim(),
    ...(station && { station: station.kind, stationId: station.id }),
  }
}
