import { computed, reactive, ref, shallowReactive, watch } from 'vue'
import { tellAfterLeaving } from '@/components/notices/tellAfterLeaving'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { onEachSession } from '@/core/session/onEachSession'
import type { ImportedMenu } from '../draft/records'
import { useMenuPlace } from '../draft/useMenuPlace'
import { useMenuPreviewStore } from '../draft/useMenuPreviewStore'
import type { MenuItem } from './records'
import { useMenuPackaging } from '../packaging/useMenuPackaging'
import type { QuickChange } from './menuPlace'
import type { MenuSpot } from './moveInMenu'
import { useMenuVenue } from './useMenuVenue'
import { useSavedMenu } from './useSavedMenu'

export type MenuEditor = ReturnType<typeof useMenuEditor>

/** The menu while its owner works on it, for the page and all of its dialogs. */
export function useMenuEditor(onLoaded: () => void) {
  const labels = useLabels()
  const auth = useAuthStore()
  const { loadVenue, loadRest, ...venue } = useMenuVenue()
  const { place: storedPlace, isRead, load, clear, noteItem, move, wipe } = useSavedMenu()
  const place = useMenuPlace(storedPlace)
  const preview = useMenuPreviewStore()
  const packaging = useMenuPackaging()

  const hasVenue = ref(false)
  /** A draft needs nothing but its venue. */
  const loaded = computed(() => hasVenue.value && (isRead.value || !place.isStored.value))
  const loads = ref(0)
  const loading = computed(() => !loaded.value && loads.value > 0)
  const loadError = ref('')
  /** Why something that was done to the menu isn't so. */
  const error = ref('')

  /** Whether it was read; what is shown stays otherwise. */
  async function read(request: () => Promise<unknown>): Promise<boolean> {
    try {
      await request()
      loadError.value = ''
      return true
    } catch (failure) {
      loadError.value = errorText(labels, failure)
      return false
    }
  }

  /** What is on sale doesn't matter to a draft, and is read once that is gone. */
  const readMenu = async () => {
    if (place.isStored.value) await load()
  }

  /** After a change of the menu. */
  const reload = () => read(readMenu)

  /** What is being read may be older than a change of which the page has just heard. */
  let changedMeanwhile = false

  /** The menu with everything that its dishes refer to. */
  async function reloadAll() {
    const isFirst = !loaded.value
    changedMeanwhile = false
    loads.value++
    const isDone = await read(() => Promise.all([readMenu(), loadVenue()]))
    loads.value--
    if (!isDone) return
    hasVenue.value = true
    if (isFirst) onLoaded()
    if (changedMeanwhile) await reload()
  }

  function reloadEverything() {
    void loadRest()
    return reloadAll()
  }

  onEachSession(reloadEverything)
  watch(place.isStored, (isStored) => {
    if (!isStored || !auth.isLoggedIn) return
    clear()
    void reloadAll()
  })
  onLive('reconnected', reloadEverything)
  onLive('menu.changed', () => {
    if (loaded.value) void reload()
    else changedMeanwhile = true
  })

  async function showFailure(action: Promise<unknown>): Promise<boolean> {
    error.value = ''
    try {
      await action
      return true
    } catch (failure) {
      error.value = errorText(labels, failure)
      return false
    }
  }

  const items = computed(() => place.categories.value.flatMap((category) => category.items))
  const tellLate = tellAfterLeaving()

  /** By the time it is refused, people may be at another dish, or on another page. */
  async function changeItem(id: string, change: QuickChange) {
    const name = items.value.find((item) => item.id === id)?.name ?? ''
    error.value = ''
    try {
      await place.changeItem(id, change)
    } catch (failure) {
      error.value = `${name}: ${errorText(labels, failure)}`
      tellLate(name, failure)
    }
  }

  /** The dishes that are being taken off sale or put back. */
  const switching = shallowReactive(new Set<string>())

  async function switchItem({ id, isAvailable }: MenuItem) {
    if (switching.has(id)) return
    switching.add(id)
    await changeItem(id, { isAvailable: !isAvailable })
    switching.delete(id)
  }

  function showImported(menu: ImportedMenu) {
    preview.loadImported(menu, venue.stations.value, venue.currencySymbol.value)
  }

  async function moveTo(dragged: MenuSpot, target: MenuSpot) {
    if (!(await showFailure(move(dragged, target)))) await reload()
  }

  return reactive({
    ...venue,
    /** A draft may have others, and its own money. */
    stations: computed(() => (preview.active ? preview.stations : venue.stations.value)),
    venueStations: venue.stations,
    currencySymbol: computed(() =>
      preview.active ? preview.currencySymbol : venue.currencySymbol.value,
    ),
    packaging,
    place,
    categories: place.categories,
    items,
    loading,
    loaded,
    loadError,
    error,
    /** What was sent to be stored waits for its answer. */
    resting: computed(() => preview.resting),
    showImported,
    reload,
    reloadAll,
    noteItem,
    switching,
    switchItem,
    changeItem,
    moveTo,
    wipe,
  })
}
