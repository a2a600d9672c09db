import { reactive, shallowRef, watch } from 'vue'

/**
 * A dialog about one of many records, or about a new one. Where each opening makes it anew
 * (`:key="dialog.opening"`), neither what was typed nor a late answer meets the next record.
 *
 * `newest` finds the subject as it is known now. Once it is no longer found, the dialog is about what
 * was known last.
 */
export function useDialogAbout<Subject extends object>(
  newest?: (subject: Subject) => Subject | undefined,
) {
  const about = shallowRef<Subject>()
  watch(
    () => about.value && newest?.(about.value),
    (known) => {
      if (known) about.value = known
    },
  )
  const dialog = reactive({ about, isOpen: false, opening: 0, open })

  function open(subject?: Subject) {
    about.value = subject
    dialog.opening++
    dialog.isOpen = true
  }
  return dialog
}
