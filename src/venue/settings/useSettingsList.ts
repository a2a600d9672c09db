import { ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import type { MenuCategory, PackagingOption } from '@/menu/editor/records'
import type { VenueSettingsGroup } from './groups'

type PortionCategory = Pick<MenuCategory, 'id' | 'name' | 'portionsEnabled'>

/** What a group of settings shows beside the venue's record; a page does without it when it fails. */
export function useSettingsList(group: VenueSettingsGroup) {
  const packagingOptions = shallowRef<PackagingOption[]>([])
  /** Which categories are sold by size: edited with the sizes, and saved with them. */
  const portionCats = ref<PortionCategory[]>([])

  async function load() {
    try {
      if (group === 'takeout') {
        packagingOptions.value = await apiCall('/products/packaging-options')
      } else if (group === 'portions') {
        const categories = await apiCall<MenuCategory[]>('/menu')
        portionCats.value = categories.map(({ id, name, portionsEnabled }) => ({
          id,
          name,
          portionsEnabled: !!portionsEnabled,
        }))
      }
    } catch {
      // The list stays as it was.
    }
  }

  async function save() {
    if (group !== 'portions') return
    await Promise.all(
      portionCats.value.map(({ id, portionsEnabled }) =>
        apiCall(`/menu/categories/${id}`, { method: 'PATCH', body: { portionsEnabled } }),
      ),
    )
  }

  return { packagingOptions, portionCats, edited: () => portionCats.value, load, save }
}
