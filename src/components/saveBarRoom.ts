import { computed, onMounted, onUnmounted, ref } from 'vue'

const barsShown = ref(0)

/** A save bar stands at the screen's lower edge. */
export const hasSaveBar = computed(() => barsShown.value > 0)

/**
 * Tells floating things how high the save bar stands (`--save-bar-h`) while one is on the screen.
 * When one page's bar takes the place of another's, both are there for a moment.
 */
export function useSaveBarRoom() {
  onMounted(() => keepRoom(1))
  onUnmounted(() => keepRoom(-1))
}

function keepRoom(change: 1 | -1) {
  barsShown.value += change
  const { style } = document.documentElement
  if (hasSaveBar.value) style.setProperty('--save-bar-h', '72px')
  else style.removeProperty('--save-bar-h')
}
