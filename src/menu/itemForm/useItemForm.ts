import { computed, reactive, ref, watch } from 'vue'
import { useTask } from '@/core/api/useTask'
import { useVersionedForm } from '@/components/editing/useVersionedForm'
import type { MenuEditor } from '../editor/useMenuEditor'
import type { MenuItem } from '../editor/records'
import { suggestShortName } from '../names/shortName'
import { usePackagingForm } from '../packaging/usePackagingForm'
import { itemForm, itemInput, newItemForm, type ItemForm } from './itemForm'
import { useItemChoices } from './useItemChoices'
import { useItemPhoto } from './useItemPhoto'

export type ItemFormState = ReturnType<typeof useItemForm>

/** The form of one dish, from its opening until all of it is saved. */
export function useItemForm(editor: MenuEditor) {
  const { place } = editor
  const choices = useItemChoices(editor)
  const photo = useItemPhoto()
  const packaging = usePackagingForm(editor.packaging, 'items')
  const { running: saving, error, run: trySave } = useTask()
  /** Empty for a new dish, until it is stored. */
  const itemId = ref('')
  const isNew = ref(false)
  /** Nobody has typed a short name yet: it follows the name. */
  const followsName = ref(false)

  const versioned = useVersionedForm<MenuItem, ItemForm>({
    toForm: itemForm,
    send,
    labelOf: choices.labelOf,
    formatOf: choices.formatOf,
  })
  const { form, conflict } = versioned

  const isOpen = computed({
    get: () => !!form.value,
    // What is on its way belongs to this dish, and so does what may still go wrong.
    set: (open) => !open && !saving.value && versioned.close(),
  })

  function start(id: string) {
    itemId.value = id
    isNew.value = followsName.value = !id
    error.value = ''
    void editor.needVatRates()
    void photo.open(place.isStored ? id : '')
    if (place.isStored) void packaging.open(id)
  }

  function openItem(item: MenuItem) {
    if (saving.value) return
    versioned.open(item)
    start(item.id)
  }

  function openNew(categoryId: string) {
    if (saving.value) return
    place.startNewItem()
    versioned.openNew(newItemForm(categoryId))
    start('')
  }

  watch(
    () => form.value?.name,
    (name) => {
      if (form.value && name !== undefined && followsName.value) {
        form.value.shortName = suggestShortName(name, editor.items, itemId.value)
      }
    },
  )

  async function send(edited: ItemForm, editVersion: number) {
    const isFirst = !itemId.value
    const hasChannels = editor.channels.length > 1
    const body = itemInput(edited, { isNew: isNew.value, hasChannels })
    const stored = isFirst
      ? await place.addItem(body)
      : await place.saveItem(itemId.value, { ...body, editVersion })
    // Should the photo fail now, the next save changes this dish and makes no second one.
    itemId.value = stored.id
    return stored
  }

  async function save() {
    let isDone = false
    editor.error = ''
    await trySave(async () => {
      if (!(await versioned.save())) return
      if (await photo.save(itemId.value)) editor.noteItem(itemId.value, { hasPhoto: true })
      if (place.isStored) await packaging.save(itemId.value)
      isDone = true
    })
    if (!isDone) return
    void editor.reload()
    versioned.close()
  }

  const removePhoto = () =>
    trySave(async () => {
      await photo.remove(itemId.value)
      if (!photo.hasStored) editor.noteItem(itemId.value, { hasPhoto: false })
    })

  return reactive({
    form,
    conflict,
    isOpen,
    isNew,
    itemId,
    followsName,
    choices,
    photo,
    packaging,
    saving,
    error,
    openItem,
    openNew,
    save,
    removePhoto,
  })
}
