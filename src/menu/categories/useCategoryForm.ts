/*
 * Holds the dialog in which a category is added or changed, along with its packaging. open points
 * the dialog at a category, or at none for a new one, and the shared form takes its starting
 * values from there. save settles conflicts with the stored category first, then writes through
 * the editor's place, closes the dialog and reloads the menu.
 */
import { computed, reactive } from 'vue'
import { useSharedForm } from '@/components/editing/useSharedForm'
import { useDialogAbout } from '@/components/useDialogAbout'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import type { SalesChannel } from '@/core/session/channels'
import type { MenuEditor } from '../editor/useMenuEditor'
import type { MenuCategory } from '../editor/records'
import { usePackagingForm } from '../packaging/usePackagingForm'
import { salesChannelCatalogue } from '../salesChannelCatalogue'
import { defaultVatGroup, vatRateTitle } from '../vatRates'

export type CategoryFormState = ReturnType<typeof useCategoryForm>

const fieldLabels = {
  name: 'MENU_CATEGORY_NAME',
  vatCode: 'VAT_RATE_LABEL',
  channelsOff: 'MENU_CHANNELS_TITLE',
} as const

/** The form of one category, new or not. */
export function useCategoryForm(editor: MenuEditor) {
  const labels = useLabels()
  const { running: saving, error, unanswered, begin, run: trySave } = useTask()
  const dialog = useDialogAbout<MenuCategory>(({ id }) =>
    editor.categories.find((category) => category.id === id),
  )
  const packaging = usePackagingForm(editor.packaging, 'categories')

  const { form, conflict, restart, agree } = useSharedForm({
    stored: () => dialog.about,
    // A stored category without a tax group shows an empty one, not the default, and save does
    // nothing until one is chosen.
    toForm: (category) => ({
      name: category?.name ?? '',
      vatCode: category ? (category.vatCode ?? '') : defaultVatGroup(editor.vatRates),
      channelsOff: [...(category?.channelsOff ?? [])],
    }),
    labelOf: (field) => labels[fieldLabels[field]],
    formatOf(field, value) {
      if (field === 'vatCode') return vatRateTitle(editor.vatRates, String(value))
      return field === 'channelsOff' ? soldIn(value as SalesChannel[]) : undefined
    },
  })

  // The form keeps the channels that are off, but people read where the category is sold: with two
  // channels in the editor and one of them off, the text names the other.
  const soldIn = (channelsOff: readonly SalesChannel[]) =>
    salesChannelCatalogue
      .filter(({ channel }) => editor.channels.includes(channel) && !channelsOff.includes(channel))
      .map(({ label }) => labels[label])
      .join(', ')

  // Closing is ignored while a save runs. That is why save closes the dialog through
  // dialog.isOpen: saving is still true at that point, and this setter would refuse.
  const isOpen = computed({
    get: () => dialog.isOpen,
    set: (open) => {
      if (!open && !saving.value) dialog.isOpen = false
    },
  })

  function open(category?: MenuCategory) {
    if (saving.value) return
    begin()
    void editor.needVatRates()
    // This must come before restart, because the form reads its stored values from dialog.about.
    dialog.open(category)
    restart()
    if (category && editor.place.isStored) void packaging.open(category.id)
  }

  async function save() {
    if (!form.value.name.trim() || !form.value.vatCode) return
    editor.error = ''
    await trySave(async () => {
      const id = dialog.about?.id
      // A new category has nothing stored to disagree with. When agree gives a falsy result,
      // nothing is written and the dialog stays open.
      if (id && !(await agree())) return
      // Read after agree, so that what is sent is the form as it stands once the conflict is
      // settled.
      const { vatCode, channelsOff } = form.value
      const category = { name: form.value.name.trim(), vatCode }
      if (!id) await editor.place.addCategory(category)
      else {
        // With a single channel, channelsOff is left out of the request altogether.
        const hasChannels = editor.channels.length > 1
        await editor.place.saveCategory(id, { ...category, ...(hasChannels && { channelsOff }) })
        if (editor.place.isStored) await packaging.save(id)
      }
      dialog.isOpen = false
      void editor.reload()
    })
  }

  const isNew = computed(() => !dialog.about)
  /** A new one may be in the menu already. */
  const held = computed(() => unanswered.value && isNew.value)

  return reactive({ form, conflict, packaging, isOpen, isNew, saving, error, held, open, save })
}
