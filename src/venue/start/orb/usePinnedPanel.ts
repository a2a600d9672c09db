import { computed, ref, watch } from 'vue'
import { useDisplay } from 'vuetify'
import { readStoredFlag, writeStoredFlag } from '@/core/deviceStorage'

const storageKey = 'morentaStartPanelPinned'
/** From here on (px) a page has room for the panel beside it. */
const wideFrom = 1400

/** Whether the panel stays beside the page, as the person has left it on this device. */
export function usePinnedPanel() {
  const { width } = useDisplay()
  const isWide = computed(() => width.value >= wideFrom)
  const isPinned = ref(isWide.value && readStoredFlag(storageKey, false))
  watch(isWide, (wide) => {
    if (!wide) isPinned.value = false
  })

  function togglePin() {
    isPinned.value = !isPinned.value
    writeStoredFlag(storageKey, isPinned.value)
  }

  return { isWide, isPinned, togglePin }
}
