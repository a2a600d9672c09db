import { readonly, ref, watch } from 'vue'
import './justCome.css'

/** Longer (ms) than a finger needs that was aimed at what stood there before. */
const aimed = 500

/**
 * True for the first moment of something that comes to the screen by itself. Nobody can have read it
 * yet: with the class `just-come` it takes no tap.
 */
export function useJustCome(what: () => unknown) {
  const isNew = ref(false)
  watch(
    what,
    (something, _, onCleanup) => {
      isNew.value = !!something
      const timer = setTimeout(() => (isNew.value = false), aimed)
      onCleanup(() => clearTimeout(timer))
    },
    { immediate: true },
  )
  return readonly(isNew)
}
