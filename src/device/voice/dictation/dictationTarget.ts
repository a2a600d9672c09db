import { computed, shallowReactive } from 'vue'

/** Starts a field's dictation, or stops it. */
type Toggle = () => void

const targets = shallowReactive<Toggle[]>([])

/** The field that the floating microphone drives: of those on screen, the one shown last. */
export const dictationTarget = computed(() => targets.at(-1) ?? null)

export function registerDictationTarget(toggle: Toggle) {
  targets.push(toggle)
}

export function unregisterDictationTarget(toggle: Toggle) {
  const index = targets.lastIndexOf(toggle)
  if (index >= 0) targets.splice(index, 1)
}
