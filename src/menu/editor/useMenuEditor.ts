import { computed, ref, shallowReactive } from 'vue'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import type { MenuItem } from '../editorRecords'
import { useMenuPackaging } from '../packaging/useMenuPackaging'
import type { QuickChange } from './menuPlace'
import type { MenuSpot } from './moveInMenu'
import { useMenuVenue } from './useMenuVenue'
import { useSavedMenu } from './useSavedMenu'

export type MenuEditor = ReturnType<typeof useMenuEditor>

/** The menu while its owner works on it, for the page and all of its dialogs. */
export function useMenuEditor(onLoaded: () => void) {
  const labels = useLabels()
  const { loadVenue, loadRest, ...venue } = useMenuVenue()
  const { place, load, clear, noteItem, move, wipe } = useSavedMenu()
  const packaging = useMenuPackaging()

  const loading = ref(true)
  /** Only a menu that has been read can be known to be empty. */
  const loaded = ref(false)
  const loadError = ref('')
  const actionError = ref('')
  const error = computed({
    get: () => actionError.value || loadError.value,
    set: (text) => {
      actionError.value = text
      loadError.value = ''
    },
  })

  /** Whether it was read; what is shown stays otherwise. */
  async function read(request: () => Promise<unknown>): Promise<boolean> {
    const isSame = sameSession()
    try {
      await request()
      if (isSame()) loadError.value = ''
      return isSame()
    } catch (failure) {
      if (isSame()) loadError.value = errorText(labels, failure)
      return false
    }
  }

  /** After a change of the menu. */
  const reload = () => read(load)

  /** The menu with everything that its dishes refer to. */
  async function reloadAll() {
    const isSame = sameSession()
    loading.value = !loaded.value
    void packaging.load()
    const isRead = await read(() => Promise.all([load(), loadVenue()]))
    if (!isSame()) return
    loading.value = false
    if (!isRead || loaded.value) return
    loaded.value = true
    onLoaded()
  }

  function reloadEverything() {
    void loadRest()
    return reloadAll()
  }

  onEachSession(() => {
    clear()
    packaging.clear()
    loaded.value = false
    error.value = ''
    return reloadEverything()
  })
  onLive('reconnected', reloadEverything)
  onLive('menu.changed', () => loaded.value && reload())

  async function showFailure(action: Promise<unknown>): Promise<boolean> {
    const isSame = sameSession()
    try {
      await action
      return true
    } catch (failure) {
      if (isSame()) actionError.value = errorText(labels, failure)
      return false
    }
  }

  /** The dishes that are being taken off sale or put back. */
  const switching = shallowReactive(new Set<string>())

  async function switchItem({ id, isAvailable }: MenuItem) {
    if (switching.has(id)) return
    switching.add(id)
    await showFailure(place.changeItem(id, { isAvailable: !isAvailable }))
    switching.delete(id)
  }

  const changeItem = (id: string, change: QuickChange) => showFailure(place.changeItem(id, change))

  async function moveTo(dragged: MenuSpot, target: MenuSpot) {
    if (!(await showFailure(move(dragged, target)))) await reload()
  }

  return {
    ...venue,
    packaging,
    place,
    categories: place.categories,
    items: computed(() => place.categories.value.flatMap(({ items }) => items)),
    loading,
    loaded,
    error,
    reload,
    reloadAll,
    noteItem,
    switching,
    switchItem,
    changeItem,
    moveTo,
    wipe,
  }
}
