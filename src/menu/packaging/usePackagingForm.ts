import { reactive, ref } from 'vue'
import { sameEditValue } from '@/components/editing/editValue'
import { mergeEdits } from '@/components/editing/mergeEdits'
import { apiCall } from '@/core/api/client'
import type { PackagingLink } from '../editor/records'
import type { MenuPackaging } from './useMenuPackaging'

/** A product of a list that is being edited; its field may be empty for now. */
export type TypedLink = Omit<PackagingLink, 'qty'> & { qty: number | null }

type Quantities = Record<string, number | null | undefined>

const quantitiesOf = (links: readonly TypedLink[]): Quantities =>
  Object.fromEntries(links.map(({ productId, qty }) => [productId, qty]))

export type PackagingForm = ReturnType<typeof usePackagingForm>

/** What a dish or the dishes of a category are packed in, while their form is open. */
export function usePackagingForm(packaging: MenuPackaging, of: 'categories' | 'items') {
  /** The stored list is known, and can be replaced. */
  const known = ref(false)
  /** Only a dish can do without: it then is packed as its category says. */
  const own = ref(false)
  const links = ref<TypedLink[]>([])
  /** The list as it was read when the form was opened. */
  let base = stored('')
  /** What went out last. Without an answer it may be stored, and is no colleague's change then. */
  let sent: typeof base | undefined
  let opening = 0

  function stored(id: string): { own: boolean; links: TypedLink[] } {
    const links = (of === 'items' ? packaging.byItem : packaging.byCategory)?.[id]
    return {
      own: of === 'categories' || !!links,
      links: (links ?? []).map(({ productId, qty }) => ({ productId, qty })),
    }
  }

  async function open(id: string) {
    const mine = ++opening
    known.value = false
    sent = undefined
    await packaging.refresh()
    if (mine !== opening || !packaging.byItem) return
    base = stored(id)
    own.value = base.own
    links.value = stored(id).links
    known.value = true
  }

  /** What a colleague has changed meanwhile stays, but for the products that were changed here too. */
  function joinWith(theirs: typeof base) {
    if (sent && sameEditValue(theirs, sent)) base = theirs
    const { merged } = mergeEdits(
      quantitiesOf(base.links),
      quantitiesOf(links.value),
      quantitiesOf(theirs.links),
    )
    links.value = Object.entries(merged).flatMap(([productId, qty]) =>
      qty === undefined ? [] : [{ productId, qty }],
    )
    if (own.value === base.own) own.value = theirs.own
    base = theirs
  }

  async function save(id: string) {
    const isTouched = !!sent || !sameEditValue({ own: own.value, links: links.value }, base)
    if (!known.value || (of === 'items' && !isTouched)) return
    await packaging.loadLists()
    joinWith(stored(id))
    const items = own.value ? links.value.filter(({ qty }) => (qty ?? 0) > 0) : []
    sent = { own: own.value, links: items }
    const body = of === 'items' ? { own: own.value, items } : { items }
    await apiCall(`/menu/${of}/${id}/packaging`, { method: 'PUT', body })
    void packaging.loadLists()
  }

  return reactive({ known, own, links, open, save })
}
