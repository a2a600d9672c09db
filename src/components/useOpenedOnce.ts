import { readonly, ref, watchEffect } from 'vue'

/** True from the first opening on. What draws it is loaded then, and stays to close gracefully. */
export function useOpenedOnce(isOpen: () => unknown) {
  const opened = ref(false)
  watchEffect(() => {
    if (isOpen()) opened.value = true
  })
  return readonly(opened)
}
