import { nextTick, onScopeDispose, ref } from 'vue'
import { prefersReducedMotion } from '@/core/motion/reducedMotion'

const markFor = 2600

/** Leads people to one order of the board, and marks it for as long as they need to find it. */
export function useMarkedOrder() {
  const markedId = ref<string>()
  let timer: ReturnType<typeof setTimeout> | undefined

  async function lead(board: HTMLElement | null, sessionId: string) {
    markedId.value = sessionId
    clearTimeout(timer)
    timer = setTimeout(() => (markedId.value = undefined), markFor)
    await nextTick()
    const behavior = prefersReducedMotion() ? 'instant' : 'smooth'
    board
      ?.querySelector(`[data-row="${CSS.escape(sessionId)}"]`)
      ?.scrollIntoView({ behavior, block: 'center' })
  }
  onScopeDispose(() => clearTimeout(timer))

  return { markedId, lead }
}
