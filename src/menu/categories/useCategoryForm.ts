import { computed, reactive, ref } from 'vue'
import { useTask } from '@/core/api/useTask'
import type { SalesChannel } from '@/core/session/channels'
import type { MenuEditor } from '../editor/useMenuEditor'
import type { MenuCategory } from '../editor/records'
import { usePackagingForm } from '../packaging/usePackagingForm'
import { defaultVatGroup } from '../vatRates'

export type CategoryFormState = ReturnType<typeof useCategoryForm>

interface CategoryForm {
  /** Empty for a new one. */
  id: string
  name: string
  vatCode: string
  channelsOff: SalesChannel[]
}

/** The form of one category, new or not. */
export function useCategoryForm(editor: MenuEditor) {
  const { running: saving, error, unanswered, begin, run: trySave } = useTask()
  const form = ref<CategoryForm | null>(null)
  const packaging = usePackagingForm(editor.packaging, 'categories')

  const isOpen = computed({
    get: () => !!form.value,
    set: (open) => {
      if (!open && !saving.value) form.value = null
    },
  })

  function open(category?: MenuCategory) {
    if (saving.value) return
    begin()
    form.value = {
      id: category?.id ?? '',
      name: category?.name ?? '',
      vatCode: category ? (category.vatCode ?? '') : defaultVatGroup(editor.vatRates),
      channelsOff: [...(category?.channelsOff ?? [])],
    }
    if (category && editor.place.isStored) void packaging.open(category.id)
  }

  async function save() {
    if (!form.value) return
    const { id, vatCode, channelsOff } = form.value
    const name = form.value.name.trim()
    if (!name || !vatCode) return
    editor.error = ''
    const hasChannels = editor.channels.length > 1
    const isSaved = await trySave(async () => {
      if (!id) return editor.place.addCategory({ name, vatCode })
      await editor.place.saveCategory(id, { name, vatCode, ...(hasChannels && { channelsOff }) })
      if (editor.place.isStored) await packaging.save(id)
    })
    if (!isSaved) return
    void editor.reload()
    form.value = null
  }

  /** A new one may be in the menu already. */
  const held = computed(() => unanswered.value && !form.value?.id)

  return reactive({ form, packaging, isOpen, saving, error, held, open, save })
}
