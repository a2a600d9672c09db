/*
 * Holds the state behind the dialog of a set menu, from opening to saving. Opening puts the stored
 * set, or nothing for a new one, under a shared form; saving first settles the form with what is
 * stored, then changes the set or creates it, closes the dialog and reloads the editor. An empty
 * set id is what tells a new set from an existing one throughout.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { useSharedForm } from '@/components/editing/useSharedForm'
import { useTask } from '@/core/api/useTask'
import { confirmDone } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { createOnce } from '@/core/api/createOnce'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { formatMoney } from '@/core/i18n/numbers'
import type { MenuEditor } from '../editor/useMenuEditor'
import type { MenuSet } from '../editor/records'
import { newSetForm, setForm, setInput, slotsInput, type SlotForm } from './setForm'

export type SetFormState = ReturnType<typeof useSetForm>

const fieldLabels = {
  name: 'MENU_ITEM_NAME',
  price: 'MENU_ITEM_PRICE',
  categoryId: 'MENU_CATEGORY_NAME',
  slots: 'SET_CHOICES',
} as const

/** The form of one set menu, new or not. */
export function useSetForm(editor: MenuEditor) {
  const labels = useLabels()
  const { running: saving, error, run: attempt } = useTask()
  /** Empty for a new one. */
  const setId = ref('')
  const stored = shallowRef<MenuSet>()
  const shown = ref(false)
  // Number of the latest opening; a read that finishes under an older number is ignored.
  let opening = 0

  const read = (id: string) => apiCall<MenuSet>(`/menu/sets/${id}`)
  const { form, conflict, restart, agree } = useSharedForm({
    stored: () => stored.value,
    refresh: async () => (stored.value = await read(setId.value)),
    toForm: (set) => (set ? setForm(set) : newSetForm(editor.categories[0]?.id)),
    // Slots are reduced to what would be sent, so screen keys and surcharges of 0 or null play no
    // part.
    savedAs: (field, value) => (field === 'slots' ? slotsInput(value as SlotForm[]) : value),
    labelOf: (field) => labels[fieldLabels[field]],
    formatOf(field, value) {
      if (field === 'slots') return (value as SlotForm[]).map(slotText).join('\n')
      return field === 'categoryId'
        ? editor.categories.find(({ id }) => id === value)?.name
        : undefined
    },
  })

  // One slot as a line of text; a dish that the editor no longer has gets a label in place of its
  // name.
  function slotText({ name, picked, surcharges }: SlotForm): string {
    const dishes = picked.map((dishId) => {
      const dish = editor.items.find(({ id }) => id === dishId)?.name ?? labels.ITEM_NOT_FOUND
      const surcharge = surcharges[dishId]
      return surcharge ? `${dish} +${formatMoney(surcharge, editor.currencySymbol)}` : dish
    })
    return `${name}: ${dishes.join(', ')}`
  }

  const isOpen = computed({
    get: () => shown.value,
    set: (open) => {
      // Closing is ignored during a save, and so is setting true: the dialog opens through show()
      // alone.
      if (!open && !saving.value) shown.value = false
    },
  })

  const change = (id: string, body: object) => apiCall(`/menu/sets/${id}`, { method: 'PUT', body })
  // The callback gets a set that already exists and the present form, and writes the form over it.
  // That is how a retry after a lost answer still saves later edits.
  const newSet = createOnce<{ id: string }>('/menu/sets', async (created, body) => {
    await change(created.id, body)
    return created
  })

  // The id and the stored set must be in place before restart(), because the form is made from
  // them.
  function show(id: string, set?: MenuSet) {
    setId.value = id
    stored.value = set
    error.value = ''
    restart()
    shown.value = true
  }

  function openNew() {
    if (saving.value) return
    // Makes a read still under way outdated, so its set can't replace the empty form.
    opening++
    newSet.startNew()
    show('')
  }

  /** Whether it could be read. */
  async function openSet(id: string): Promise<boolean> {
    if (saving.value) return false
    // If A is opened as 1 and B as 2 before A has answered, A finds opening at 2: it neither shows
    // nor reports an error, and returns false.
    const own = ++opening
    editor.error = ''
    try {
      const set = await read(id)
      if (own === opening) show(id, set)
      return own === opening
    } catch (failure) {
      if (own === opening) editor.error = errorText(labels, failure)
      return false
    }
  }

  async function save() {
    await attempt(async () => {
      if (!(await agree())) return
      const body = setInput(form.value)
      await (setId.value ? change(setId.value, body) : newSet.create(body))
      // Set directly, as isOpen refuses to close while saving is still true. A failed request
      // never gets here, so the dialog stays open with its entries.
      shown.value = false
      confirmDone(labels.SET_CREATED, 4000)
      void editor.reload()
    })
  }

  return reactive({ form, conflict, isOpen, saving, error, openNew, openSet, save })
}
