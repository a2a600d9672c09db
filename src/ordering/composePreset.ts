import { shallowRef, watch, type Ref } from 'vue'

/** What the dish configurator starts with when a spoken order opens it. */
export interface ComposePreset {
  qty: number
  optionIds: string[]
  note: string
}

/**
 * Lets somebody who doesn't own the configurator start it and learn whether the dish was composed.
 * `open` is the configurator's open flag; closing it ends the wait.
 */
export function useComposePreset(open: Readonly<Ref<boolean>>) {
  const preset = shallowRef<ComposePreset | null>(null)
  let composed = false
  let settle: ((composed: boolean) => void) | undefined

  function start(next: ComposePreset): Promise<boolean> {
    finish()
    preset.value = next
    composed = false
    return new Promise((resolve) => (settle = resolve))
  }

  /** The note goes to the first line made from the preset. */
  function takeNote(): string {
    const note = preset.value?.note ?? ''
    composed = true
    preset.value = null
    return note
  }

  function finish() {
    preset.value = null
    settle?.(composed)
    settle = undefined
  }

  watch(open, (isOpen) => {
    if (!isOpen) finish()
  })

  return { preset, start, takeNote, finish }
}
