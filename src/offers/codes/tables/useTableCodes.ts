import { computed, reactive, ref, watch } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { runtimeConfig } from '@/core/config'
import { readStored, writeStored } from '@/core/deviceStorage'
import { isAlike } from '@/core/keepUnchanged'
import { useAuthStore } from '@/core/session/auth'
import type { FloorRoom, FloorTable } from '@/floor/records'
import {
  configuredGuestBase,
  guestBaseStorage,
  printedGuestBase,
  resolveGuestBase,
  tableQrLink,
} from '../guestLinks'
import type { VenueQrConfig } from '../records'

export interface CodedTable {
  id: string
  label: string
  roomName: string
}

export interface CodedRoom {
  id: string
  name: string
  tables: CodedTable[]
}

async function readRooms(): Promise<CodedRoom[]> {
  const rooms = await apiCall<FloorRoom[]>('/floor/rooms')
  const withTables = await Promise.all(
    rooms.map(async ({ id, name }) => {
      const tables = await apiCall<FloorTable[]>('/tables', { query: { roomId: id } })
      const coded = tables.map((table) => ({ id: table.id, label: table.label, roomName: name }))
      return { id, name, tables: coded }
    }),
  )
  return withTables.filter(({ tables }) => tables.length)
}

/** The codes of a venue's tables: what they lead to, what protects them, and what their cards say. */
export function useTableCodes() {
  const auth = useAuthStore()
  const config = useLiveAnswer(() => apiCall<VenueQrConfig>('/venue/qr'))
  const plan = useLiveAnswer(readRooms)
  const { write } = createRepeatableWrite()

  /** What the cards say stands above the tables, and must not push them away under a finger. */
  const isConfigSettled = ref(false)
  watch(config.loading, (isLoading) => (isConfigSettled.value ||= !isLoading))

  const rooms = computed(() => plan.answer.value ?? [])
  const tables = computed(() => rooms.value.flatMap((room) => room.tables))

  /** What the next read or write says; a reply may leave out what hasn't to do with it. */
  function takeConfig(asked: Promise<VenueQrConfig>) {
    const { protection } = config.answer.value ?? {}
    return config.take(asked.then((reply) => ({ protection, ...reply })))
  }
  const readConfig = () => takeConfig(apiCall<VenueQrConfig>('/venue/qr'))

  /** What became of a change whose answer got lost; without a network nobody can say. */
  const look = () => readConfig().catch(() => undefined)

  /** These fail with what the server said, for whoever asked. */
  async function changeTent(change: { text: string } | { lang2: string } | { lang3: string }) {
    const isMade = () => {
      const { tent, venueLanguage = '' } = config.answer.value ?? {}
      return 'text' in change
        ? tent?.texts[venueLanguage] === change.text.trim()
        : !!tent && isAlike({ ...tent, ...change }, tent)
    }
    const answering = write<VenueQrConfig>('/venue/qr/tent', { method: 'PATCH', body: change })
    await changeOrLook(takeConfig(answering), look, isMade)
  }
  async function setGeofence(enabled: boolean) {
    const body = { enabled }
    const reply = await changeOrLook(
      write<{ enabled: boolean; coordsSet: boolean }>('/venue/qr/geofence', {
        method: 'PATCH',
        body,
      }),
      look,
      () => config.answer.value?.protection?.geofence === enabled,
    )
    const known = config.answer.value
    if (!reply || !known?.protection) return
    const { enabled: geofence, coordsSet } = reply
    config.show({ ...known, protection: { ...known.protection, geofence, coordsSet } })
  }
  /** New cards are printed after these two, so that the newest token must be known. */
  async function ensureToken() {
    await write('/venue/qr/ensure-token', { body: {} })
    return readConfig()
  }
  async function rotate() {
    await takeConfig(write('/venue/qr/rotate', { body: {} }))
    // They are changed by now: a failure would have them changed once more, and with that end the
    // cards on the tables at once.
    await readConfig().catch(() => undefined)
  }

  const guestBase = ref(typedBase())
  const isPublic = configuredGuestBase() !== null
  /** What holds where the field is emptied. */
  const usualBase = ref('')
  async function findUsualBase() {
    usualBase.value = await resolveGuestBase()
    guestBase.value ||= usualBase.value
  }
  void findUsualBase()
  watch(guestBase, (base) => writeStored(guestBaseStorage, base))

  const linkOn = (base: string, { id }: CodedTable) =>
    tableQrLink(base, id, auth.activeVenueId ?? '', config.answer.value)

  return reactive({
    config: config.answer,
    rooms,
    tables,
    /** On cards a room's name only helps where there are several. */
    showRooms: computed(() => rooms.value.length > 1),
    loading: computed(() => config.loading.value || plan.loading.value),
    loaded: computed(() => !!plan.answer.value && isConfigSettled.value),
    configFailure: config.failure,
    planFailure: plan.failure,
    load: () => Promise.all([config.load(), plan.load()]),
    readConfig,
    changeTent,
    setGeofence,
    ensureToken,
    rotate,
    guestBase,
    /** Nobody has to say where the guests' application is. */
    isPublic,
    previewLink: (table: CodedTable) => linkOn(guestBase.value.trim() || usualBase.value, table),
    printLink: (table: CodedTable) => linkOn(printedGuestBase(), table),
  })
}

export type TableCodes = ReturnType<typeof useTableCodes>

/** The address that was typed on this device, unless the installation knows better by now. */
function typedBase(): string {
  const stored = readStored(guestBaseStorage) ?? ''
  const isKept =
    configuredGuestBase() === null ||
    stored.startsWith(`https://${runtimeConfig().guestHostLabel}.`)
  return isKept ? stored : ''
}
