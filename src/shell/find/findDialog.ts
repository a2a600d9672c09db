import { ref, shallowRef } from 'vue'
import { onSessionReset } from '@/core/session/sessionReset'
import type { FindHit } from './catalogueSearch'

interface FindPreset {
  /** What the field begins with. */
  query: string
  /** Shown instead of a search for as long as the field still says so. */
  hits?: FindHit[]
}

export const findDialogOpen = ref(false)
export const findPreset = shallowRef<FindPreset | null>(null)

/** Lets people look for any screen or setting by its everyday name. */
export function openFindDialog(preset: FindPreset | null = null) {
  findPreset.value = preset
  findDialogOpen.value = true
}

// What one person looked for is not for the next.
onSessionReset(() => {
  findDialogOpen.value = false
  findPreset.value = null
})
