import { computed, nextTick, onScopeDispose, reactive, ref, watch } from 'vue'
import { oneSaveAtATime } from '@/components/editing/oneSaveAtATime'
import { ownSaves } from '@/components/editing/ownSaves'
import { closeKind, showNotice } from '@/components/notices/notices'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { isAlike } from '@/core/keepUnchanged'
import { onLive } from '@/core/live/onLive'
import { onWindowEvent } from '@/core/onWindowEvent'
import { useAuthStore } from '@/core/session/auth'
import { loadVenueChannels, resetVenueChannels } from '@/core/session/channels'
import { beforeHandover, isHandingOver } from '@/core/session/handover'
import { onSessionReset, sameSession } from '@/core/session/sessionReset'
import type { VenueSettings } from '../records'
import {
  readVenueFields,
  settingsGroups,
  type VenueFields,
  type VenueSettingsGroup,
} from './groups'
import { showSaved } from './showSaved'
import { joinTicked, useSettingsConflict } from './useSettingsConflict'
import { useSettingsList } from './useSettingsList'
import { useVenuePhotos } from './useVenuePhotos'
import { isQrOwnerSwitchable } from './tableQrMode'

/** A page that closes saves once more; one that opens right after it must not read what was before. */
const closingSaves = new Set<Promise<unknown>>()

/**
 * The venue's settings on a page that edits one group of them. Every field can be read; what changes
 * in the group saves itself shortly after the last touch. Nothing is saved before it has been loaded.
 */
export function useVenueSettings(groupName: VenueSettingsGroup) {
  const labels = useLabels()
  const auth = useAuthStore()
  const group = settingsGroups[groupName]
  // The three tips are a proposal until the venue's own are known.
  const fields = reactive<VenueFields>({ ...readVenueFields({}), tipAmounts: [5, 10, 20] })
  const list = useSettingsList(groupName, changeQuietly)
  const unsavedKind = `unsaved-settings-${groupName}`

  const loading = ref(true)
  const loaded = ref(false)
  const saving = ref(false)
  const error = ref('')
  const photos = useVenuePhotos()
  /** As the server told them last: what differs was touched here. */
  let known = copyOf(fields)
  const own = ownSaves<VenueFields>()
  /** The venue's record as it was read last. */
  let record: Partial<VenueSettings> = {}
  /** What has gone out since: found on the server, it is nobody else's change. */
  let sentBody: Partial<VenueSettings> = {}
  const { conflict, settle } = useSettingsConflict()
  let isArmed = false
  let isLeft = false
  /** The last save failed, and another may not: the server was silent, or stumbled. */
  let isUnsaved = false
  /** On their way into the fields. */
  let proposals = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  async function loadVenue() {
    const isCurrent = sameSession()
    isArmed = false
    loading.value = true
    try {
      await Promise.all([saves.settled(), ...closingSaves])
      const venue = await apiCall<VenueSettings>('/venue')
      if (!isCurrent()) return
      Object.assign(fields, readVenueFields(venue))
      known = copyOf(fields)
      record = venue
      own.forget()
      error.value = ''
      // Whoever comes back sees what is stored, and changes that.
      closeKind(unsavedKind)
      await list.load()
      if (groupName === 'place') await photos.load()
      if (!isCurrent()) return
      // Whatever can be seen can be edited, and an edit made from now on is saved.
      loaded.value = true
      // What the load itself changes is no edit.
      await nextTick()
    } catch (failure) {
      if (isCurrent()) error.value = errorText(labels, failure)
    } finally {
      if (isCurrent()) {
        isArmed = loaded.value
        loading.value = false
      }
    }
  }

  // One venue's settings are never saved in another, which a session may go on in at any time, also
  // while the last save of a page that was left is on its way.
  const stopGuarding = onSessionReset(() => {
    dropAutosave()
    conflict.choose(null)
    isArmed = isUnsaved = false
    loaded.value = false
  })
  watch(
    () => auth.isLoggedIn && [auth.userId, auth.activeVenueId].join(),
    (session) => session && loadVenue(),
  )

  const saves = oneSaveAtATime(async () => {
    // It had to wait for the one before, and the venue is another by now.
    if (!loaded.value) return false
    saving.value = true
    error.value = ''
    try {
      await catchUp()
      if (!loaded.value) return false
      const sent = copyOf(fields)
      own.note(own.marksOf(sent))
      sentBody = copyOf<Partial<VenueSettings>>(group.body(fields))
      await store(sentBody)
      known = sent
      own.forget()
      resetVenueChannels()
      void loadVenueChannels()
      // Somebody in another venue may have taken over in between.
      if (!loaded.value) return false
      await list.save()
      isUnsaved = false
      showSaved(labels)
      return true
    } catch (failure) {
      isUnsaved =
        !(failure instanceof ApiError) || failure.statusCode < 400 || failure.statusCode >= 500
      error.value = errorText(labels, failure)
      if (isLeft && loaded.value) tellOnNextPage()
      return false
    } finally {
      saving.value = false
    }
  })

  /** Without an answer, only what the venue's record doesn't say afterwards has failed. */
  function store(body: Partial<VenueSettings>) {
    let stored: VenueFields | undefined
    return changeOrLook(
      apiCall('/venue', { method: 'PATCH', body }),
      async () => (stored = readVenueFields(await apiCall<VenueSettings>('/venue'))),
      // Not every setting is told under the name by which it is sent.
      () => !!stored && isAlike(copyOf(group.body(stored)), body),
    )
  }

  /** Whoever has left the page hears there that its last change isn't stored. */
  function tellOnNextPage() {
    showNotice({
      text: [labels.SETTINGS_UNSAVED, error.value],
      color: 'error',
      timeout: 0,
      kind: unsavedKind,
      actions: [{ text: labels.RETRY, run: save }],
    })
  }

  /** The group goes out whole, and somebody else may have changed what nobody touched here. */
  async function catchUp() {
    const [venue, showList] = await Promise.all([apiCall<VenueSettings>('/venue'), list.newest()])
    const newest = readVenueFields(venue)
    // What was stored without an answer is no news: whoever has turned it back since means that.
    own.recognize(known, newest)
    const agreed = await agreeOn(venue)
    const names = Object.keys(newest) as (keyof VenueFields)[]
    const isNews = (name: keyof VenueFields) =>
      isAlike(fields[name], known[name]) && !isAlike(fields[name], newest[name])
    const change = Object.fromEntries(names.filter(isNews).map((name) => [name, newest[name]]))
    await changeQuietly(() => {
      Object.assign(fields, change, agreed)
      showList()
    })
  }

  /** What was touched here, and has changed on the server, too. */
  async function agreeOn(venue: VenueSettings): Promise<Partial<VenueFields>> {
    const arrived = Object.entries(sentBody).filter(([name, value]) =>
      isAlike(value, venue[name as keyof VenueSettings]),
    )
    const last = { ...record, ...Object.fromEntries(arrived) }
    record = venue
    const [before, theirs] = [readVenueFields(last), readVenueFields(venue)]
    if (isAlike(before, theirs)) return {}
    await endOfTyping()
    const mine = readVenueFields({ ...last, ...copyOf(group.body(fields)) })
    const ticked = joinTicked(before, mine, theirs)
    // Whoever has left the page, or hands the device on, can't be asked: what they typed last holds.
    if (isLeft || isHandingOver.value) return ticked
    return { ...ticked, ...(await settle(before, mine, theirs)) }
  }

  /** Nobody is asked about the first digit of a number. */
  async function endOfTyping() {
    const isTyping = () => timer !== undefined
    while (isTyping()) await new Promise((resolve) => setTimeout(resolve, 100))
  }

  function dropAutosave() {
    clearTimeout(timer)
    timer = undefined
  }

  /** Sends the group at once; tells whether it is stored. */
  async function save(): Promise<boolean> {
    dropAutosave()
    // What was changed in this very moment goes along, and needs no save of its own.
    await nextTick()
    dropAutosave()
    return loaded.value && (await saves.save())
  }

  /** Proposes what nobody has said yet: it goes along with the next save, but starts none. */
  function fillIn(proposal: Partial<VenueFields>) {
    return changeQuietly(() => Object.assign(fields, proposal))
  }

  async function changeQuietly(change: () => unknown) {
    proposals++
    change()
    await nextTick()
    proposals--
  }

  function queueAutosave() {
    if (!isArmed || proposals) return
    clearTimeout(timer)
    timer = setTimeout(save, 700)
  }

  const quiet: readonly string[] = group.quiet ?? []
  const edited = (Object.keys(group.read({})) as (keyof VenueFields)[]).filter(
    (field) => !quiet.includes(field),
  )
  watch([() => edited.map((field) => fields[field]), list.edited], queueAutosave, { deep: true })

  const qrOwnerSwitchable = computed(() => isQrOwnerSwitchable(fields.qrMode))
  if (groupName === 'sales') {
    watch(
      () => fields.tableQrEnabled,
      (isOn) => {
        if (isArmed && qrOwnerSwitchable.value) fields.qrMode = isOn ? 'static' : 'none'
      },
      { flush: 'sync' },
    )
  }

  const saveAgain = () => isUnsaved && queueAutosave()
  onLive('reconnected', saveAgain)
  // Whoever chooses the same once more changes nothing, and means it all the same.
  onWindowEvent('focusout', saveAgain)
  onWindowEvent('click', saveAgain)
  /** Whether all is stored, for whoever is about to leave the application. */
  async function saveRest(): Promise<boolean> {
    if (timer !== undefined) return save()
    await saves.settled()
    return !isUnsaved
  }
  onScopeDispose(beforeHandover(saveRest))
  onScopeDispose(() => {
    isLeft = true
    conflict.choose(null)
    if (timer === undefined && !isUnsaved) {
      stopGuarding()
      return
    }
    void saveLast()
  })

  async function saveLast() {
    const last = save()
    closingSaves.add(last)
    const isStored = await last
    closingSaves.delete(last)
    if (isStored) stopGuarding()
  }

  const servesTables = computed(() => fields.qrMode !== 'no_tables')
  return {
    fields,
    loading,
    /** Whether the fields are the venue's own; until then they are only defaults. */
    loaded,
    saving,
    error,
    /** Belongs to the `SettingsState` of the page. */
    conflict,
    loadVenue,
    save,
    saveRest,
    queueAutosave,
    fillIn,
    packagingOptions: list.packagingOptions,
    portionCats: list.portionCats,
    /** Whether the two lists above were read, and another try. */
    listLoaded: list.listLoaded,
    listLoading: list.listLoading,
    loadList: list.load,
    photos,
    qrOwnerSwitchable,
    servesTables,
    /** Guests only ever order from elsewhere. */
    purelyRemote: computed(
      () => !servesTables.value && !fields.counterSaleEnabled && !fields.selfServiceEnabled,
    ),
    geofenceAvailable: computed(
      () => fields.virtualOrders && (servesTables.value || fields.selfServiceEnabled),
    ),
  }
}

/** As it is sent: what isn't said is left out. */
function copyOf<Fields>(fields: Fields): Fields {
  return JSON.parse(JSON.stringify(fields)) as Fields
}
