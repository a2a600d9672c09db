import { nextTick, watch } from 'vue'
import { useSettlingRows } from '@/core/motion/useSettlingRows'

const topOf = (one: Element) => one.getBoundingClientRect().top

/**
 * Whoever asks for more of a dish unfolds it for everybody, and moves all that stands below. What has
 * moved so takes no tap for a moment: another dish lies under the finger now.
 */
export function useSettlingPlan(plan: () => HTMLElement | null, news: () => unknown) {
  const settle = useSettlingRows(plan)
  const parts = () => [
    ...(plan()?.querySelectorAll<HTMLElement>(':scope > *, [role=listitem]') ?? []),
  ]

  watch(news, async () => {
    const before = new Map(parts().map((one) => [one, topOf(one)]))
    await nextTick()
    const moved = [...before].filter(([one, top]) => one.isConnected && topOf(one) !== top)
    if (moved.length) settle(moved.map(([one]) => one))
  })
}
