import { computed, ref, watch, type Ref } from 'vue'

/**
 * Whether what is on its way was sent since the dialog opened. Somebody who closed it and begins anew
 * doesn't wait with the next words until the last ones have arrived.
 */
export function sentSinceOpened(open: Ref<boolean>, saving: () => boolean | undefined) {
  const isEarlier = ref(false)
  watch(open, (isOpen) => (isEarlier.value = isOpen && !!saving()), { immediate: true })
  watch(saving, () => (isEarlier.value = false))
  return computed(() => !!saving() && !isEarlier.value)
}
