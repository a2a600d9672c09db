/*
 * Checks the counts behind the tabs with a server whose answers are held back, so that the test
 * decides in which order they arrive.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { fakePage } from '../../tests/rules/fakePage'
import { fakeServer } from '../../tests/rules/fakeServer'
import type { DeskTab } from './layout'
import { useTabCounts } from './useTabCounts'

test('a hidden tab blinks when more waits there, and not for what is served already', async () => {
  fakePage()
  setActivePinia(createPinia())
  const answers: ((waiting: number) => void)[] = []
  fakeServer(
    () =>
      new Promise((resolve) =>
        answers.push((waiting) => resolve({ data: Array.from({ length: waiting }) })),
      ),
  )
  const tabs = ref<DeskTab[]>([{ key: 'sala', board: 'sala' }])
  // The open tab is the bar, which makes the room a hidden one.
  const { counts, blinking, count } = useTabCounts(tabs, ref('bar'))

  // Two rounds overlap, and the later one is answered first with 0. The 3 that then arrives for
  // the earlier round is out of date and must neither be shown nor blink.
  const rounds = [count(), count()]
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  answers[1]?.(0)
  await rounds[1]
  answers[0]?.(3)
  await rounds[0]
  expect([counts.value['sala'], blinking.value.size]).toEqual([0, 0])

  const next = count()
  await vi.waitFor(() => expect(answers).toHaveLength(3))
  // Going from 0 to 1 is a real increase, so now the tab blinks.
  answers[2]?.(1)
  await next
  expect([...blinking.value]).toEqual(['sala'])
})
