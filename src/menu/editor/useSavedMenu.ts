import { computed, ref, shallowRef } from 'vue'
import { sameEditValue } from '@/components/editing/editValue'
import { oneSaveAtATime } from '@/components/editing/oneSaveAtATime'
import { usePendingEdits } from '@/components/editing/usePendingEdits'
import { changeOrLook } from '@/core/api/changeAndRead'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { createOnce } from '@/core/api/createOnce'
import { deleteRecord } from '@/core/api/deleteRecord'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import type { MenuCategory, MenuItem, MenuItemInput } from './records'
import type { CategoryInput, MenuPlace, QuickChange } from './menuPlace'
import { menuOrder, moveInMenu, type MenuSpot } from './moveInMenu'

/** The venue's own menu: what is changed here is on sale at once. */
export function useSavedMenu() {
  const stored = shallowRef<readonly MenuCategory[]>([])
  /** Only a menu that has been read can be known to be empty. */
  const isRead = ref(false)
  const newAnswer = dropLateAnswers()
  const { write } = createRepeatableWrite()
  /** Names and prices that were typed in a row and are still on their way. */
  const edits = usePendingEdits<Partial<MenuItem>>()

  const categories = computed(() => {
    const { value: changes } = edits.changes
    if (!changes.size) return stored.value
    // Only what is edited is another record, and drawn anew.
    return stored.value.map((category) =>
      category.items.some(({ id }) => changes.has(id))
        ? { ...category, items: category.items.map(edits.withEdits) }
        : category,
    )
  })

  async function load() {
    await order.settled()
    const isNewest = newAnswer()
    const menu = await apiCall<MenuCategory[]>('/menu', { recurring: true })
    if (!isNewest()) return
    stored.value = menu
    isRead.value = true
  }

  /** What became of a change whose answer got lost; without a network nobody can say. */
  const look = () => load().catch(() => undefined)

  function clear() {
    newAnswer()()
    stored.value = []
    isRead.value = false
    edits.clear()
  }

  /** A menu that was asked for before this would take it back. */
  function replace(menu: readonly MenuCategory[]) {
    newAnswer()()
    stored.value = menu
  }

  /** Notes what the platform has accepted of a dish. */
  function noteItem(id: string, fields: Partial<MenuItem>) {
    const noted = (item: MenuItem) => (item.id === id ? { ...item, ...fields } : item)
    replace(
      stored.value.map((category) =>
        category.items.some((item) => item.id === id)
          ? { ...category, items: category.items.map(noted) }
          : category,
      ),
    )
  }

  const pathOf = (id: string) => `/menu/items/${id}`

  function saveItem(id: string, body: MenuItemInput) {
    return apiCall<MenuItem>(pathOf(id), { method: 'PATCH', body })
  }

  /** Shown as it is stored, also where the menu can't be read again right after it. */
  async function saveWhole(id: string, body: MenuItemInput) {
    const item = await saveItem(id, body)
    noteItem(id, item)
    return item
  }

  async function saveCategory(id: string, body: CategoryInput) {
    await apiCall(`/menu/categories/${id}`, { method: 'PATCH', body })
    replace(
      stored.value.map((category) => (category.id === id ? { ...category, ...body } : category)),
    )
  }

  const newItem = createOnce<MenuItem>('/menu/items', ({ id, editVersion }, body) =>
    saveItem(id, { ...body, editVersion }),
  )

  const storedItem = (id: string) =>
    stored.value.flatMap(({ items }) => items).find((one) => one.id === id)

  function isStored(id: string, change: QuickChange): boolean {
    const item = storedItem(id)
    return !!item && sameEditValue({ ...item, ...change }, item)
  }

  const lastChange = new Map<string, Promise<unknown>>()

  /** One after the other for each dish: an older change that comes late must not be the last. */
  function changeItem(id: string, change: QuickChange): Promise<unknown> {
    const sent = new Map([[id, change]])
    // A dish is off sale only once the platform says so; what was typed is shown at once.
    if (!('isAvailable' in change)) edits.change(id, change)
    const send = async () => {
      try {
        const item = await changeOrLook(saveItem(id, change), look, () => isStored(id, change))
        noteItem(id, { ...change, ...item })
      } finally {
        edits.settle(sent)
      }
    }
    const turn = (lastChange.get(id) ?? Promise.resolve()).then(send, send)
    lastChange.set(id, turn)
    return turn
  }

  let sentOrder: ReturnType<typeof menuOrder> | undefined
  const order = oneSaveAtATime(() => {
    sentOrder = menuOrder(stored.value)
    return apiCall('/menu/reorder', { method: 'POST', body: sentOrder })
  })

  /** Fails when the order wasn't saved: then only a load shows the true one. */
  async function move(dragged: MenuSpot, target: MenuSpot) {
    const moved = moveInMenu(stored.value, dragged, target)
    if (!moved) return
    replace(moved)
    // What is shown is the wish: only what was read tells what became of it.
    await changeOrLook(order.save(), load, () => sameEditValue(menuOrder(stored.value), sentOrder))
  }

  const place: MenuPlace = {
    categories,
    isStored: ref(true),
    addCategory: ({ name, vatCode }) => write('/menu/categories', { body: { name, vatCode } }),
    saveCategory,
    deleteCategory: (id) =>
      changeOrLook(
        deleteRecord(`/menu/categories/${id}`),
        look,
        () => !stored.value.some((category) => category.id === id),
      ),
    addItem: newItem.create,
    startNewItem: newItem.startNew,
    saveItem: saveWhole,
    changeItem,
    deleteItem: (id) => changeOrLook(deleteRecord(pathOf(id)), look, () => !storedItem(id)),
  }

  const wipe = () =>
    changeOrLook(apiCall('/menu', { method: 'DELETE' }), look, () => !stored.value.length)

  return { place, isRead, load, clear, noteItem, move, wipe }
}
