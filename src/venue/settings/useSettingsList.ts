import { ref, shallowRef } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import type { MenuCategory, PackagingOption } from '@/menu/editor/records'
import type { VenueSettingsGroup } from './groups'

type PortionCategory = Pick<MenuCategory, 'id' | 'name' | 'portionsEnabled'>

/**
 * What a group of settings shows beside the venue's record; a page does without it when it fails.
 * `quietly` makes a change that is no edit of the user's.
 */
export function useSettingsList(
  group: VenueSettingsGroup,
  quietly: (change: () => unknown) => Promise<void>,
) {
  /** Until then an empty list says nothing. */
  const listLoaded = ref(false)
  const listLoading = ref(false)
  const packagingOptions = shallowRef<PackagingOption[]>([])
  /** Which categories are sold by size: edited with the sizes, and saved with them. */
  const portionCats = ref<PortionCategory[]>([])
  /** As the server told them last: what differs was touched here. */
  let known = new Map<string, boolean>()
  /** The last save, which may have arrived without an answer: read back it is nobody else's change. */
  let sent = new Map<string, boolean>()

  async function load() {
    listLoading.value = true
    try {
      if (group === 'takeout') {
        packagingOptions.value = await apiCall('/products/packaging-options')
      } else if (group === 'portions') {
        await quietly(await newest())
      }
      listLoaded.value = true
    } catch {
      // What is known may be another venue's.
      listLoaded.value = false
    } finally {
      listLoading.value = false
    }
  }

  /** Gives what shows the list as it is by now, but for what was touched here. */
  async function newest(): Promise<() => void> {
    if (group !== 'portions') return () => undefined
    const categories = await apiCall<MenuCategory[]>('/menu')
    const stored = new Map(categories.map(({ id, portionsEnabled }) => [id, !!portionsEnabled]))
    return () => {
      const before = (id: string) => (sent.get(id) === stored.get(id) ? stored : known).get(id)
      const touched = portionCats.value.filter(
        ({ id, portionsEnabled }) => portionsEnabled !== before(id),
      )
      const choices = new Map(touched.map(({ id, portionsEnabled }) => [id, portionsEnabled]))
      known = stored
      sent = new Map()
      portionCats.value = categories.map(({ id, name, portionsEnabled }) => ({
        id,
        name,
        portionsEnabled: choices.get(id) ?? !!portionsEnabled,
      }))
    }
  }

  async function save() {
    if (group !== 'portions') return
    sent = new Map(portionCats.value.map(({ id, portionsEnabled }) => [id, portionsEnabled]))
    let stored: readonly MenuCategory[] = []
    await changeOrLook(
      Promise.all(
        portionCats.value.map(({ id, portionsEnabled }) =>
          apiCall(`/menu/categories/${id}`, { method: 'PATCH', body: { portionsEnabled } }),
        ),
      ),
      async () => (stored = await apiCall<MenuCategory[]>('/menu')),
      () => stored.every(({ id, portionsEnabled = false }) => sent.get(id) === portionsEnabled),
    )
    known = sent
    sent = new Map()
  }

  return {
    packagingOptions,
    portionCats,
    listLoaded,
    listLoading,
    edited: () => portionCats.value,
    load,
    newest,
    save,
  }
}
