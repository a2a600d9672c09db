import { reactive, shallowRef } from 'vue'

/**
 * A dialog about one of many records, or about a new one. Where each opening makes it anew
 * (`:key="dialog.opening"`), neither what was typed nor a late answer meets the next record.
 */
export function useDialogAbout<Subject extends object>() {
  const about = shallowRef<Subject>()
  const dialog = reactive({ about, isOpen: false, opening: 0, open })

  function open(subject?: Subject) {
    about.value = subject
    dialog.opening++
    dialog.isOpen = true
  }
  return dialog
}
