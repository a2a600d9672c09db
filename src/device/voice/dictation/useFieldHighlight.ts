import { watch } from 'vue'

const mark = 'voice-target'

/** Marks the field that hears what is said. */
export function useFieldHighlight(heardBy: () => Element | null) {
  watch(heardBy, (field, _, onCleanup) => {
    const frame = field?.closest('.v-field, .bare-field') ?? field
    if (!frame) return
    const highlight = () => frame.classList.contains(mark) || frame.classList.add(mark)
    // The kit writes the classes of its frames anew whenever something changes in them.
    const rewritten = new MutationObserver(highlight)
    rewritten.observe(frame, { attributeFilter: ['class'] })
    highlight()
    onCleanup(() => {
      rewritten.disconnect()
      frame.classList.remove(mark)
    })
  })
}
