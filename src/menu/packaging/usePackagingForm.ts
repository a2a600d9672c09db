import { reactive, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import type { PackagingLink } from '../editor/records'
import type { MenuPackaging } from './useMenuPackaging'

/** A product of a list that is being edited; its field may be empty for now. */
export type TypedLink = Omit<PackagingLink, 'qty'> & { qty: number | null }

export type PackagingForm = ReturnType<typeof usePackagingForm>

/** What a dish or the dishes of a category are packed in, while their form is open. */
export function usePackagingForm(packaging: MenuPackaging, of: 'categories' | 'items') {
  /** The stored list is known, and can be replaced. */
  const known = ref(false)
  /** Only a dish can do without: it then is packed as its category says. */
  const own = ref(false)
  const links = ref<TypedLink[]>([])
  let opened = ''
  let opening = 0

  const state = () => JSON.stringify([own.value, links.value])

  async function open(id: string) {
    const mine = ++opening
    known.value = false
    await packaging.refresh()
    const lists = of === 'items' ? packaging.byItem : packaging.byCategory
    if (mine !== opening || !lists) return
    const stored = lists[id]
    own.value = of === 'categories' || !!stored
    links.value = (stored ?? []).map(({ productId, qty }) => ({ productId, qty }))
    opened = state()
    known.value = true
  }

  async function save(id: string) {
    if (!known.value || (of === 'items' && state() === opened)) return
    const items = own.value ? links.value.filter(({ qty }) => (qty ?? 0) > 0) : []
    const body = of === 'items' ? { own: own.value, items } : { items }
    await apiCall(`/menu/${of}/${id}/packaging`, { method: 'PUT', body })
    opened = state()
    void packaging.loadLists()
  }

  return reactive({ known, own, links, open, save })
}
