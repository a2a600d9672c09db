/*
 * Measures the watermark's word in windows of several sizes, and checks that it doesn't catch
 * taps.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { renderScreen } from '../../tests/screens/renderScreen'
import TrainWatermark from './TrainWatermark.vue'

function shownWord() {
  return document.querySelector<HTMLElement>('.zelu-train-wm .word')
}

test.each([
  { size: [360, 740], props: {}, word: 'TRAINING' },
  { size: [1024, 600], props: { word: 'Demo' }, word: 'Demo' },
] as const)('$word spans a window of $size and lets taps through', async (wanted) => {
  const [width, height] = wanted.size
  await page.viewport(width, height)
  await renderScreen(TrainWatermark, { props: wanted.props })
  await expect.poll(() => shownWord()?.textContent).toBe(wanted.word)

  await expect
    .poll(() => {
      // The larger share counts, whichever side limits the word: 900 px in a width of 1024 gives
      // 0.88. A word that isn't there yet gives 0, and the poll goes on.
      const box = shownWord()?.getBoundingClientRect()
      return Math.max((box?.width ?? 0) / width, (box?.height ?? 0) / height)
    })
    .toSatisfy((share: number) => share > 0.8 && share <= 0.9)
  // elementFromPoint passes over what has no pointer events, so it finds the watermark only if
  // that would take the tap.
  expect(document.elementFromPoint(width / 2, height / 2)?.closest('.zelu-train-wm')).toBeNull()
})

test('stays readable in the smallest window, and grows with it', async () => {
  await page.viewport(20, 20)
  await renderScreen(TrainWatermark)
  await expect.poll(() => shownWord()?.style.fontSize).toBe('8px')
  await page.viewport(412, 892)
  // Without a size parseInt gives NaN, which is never greater than 50.
  await expect.poll(() => parseInt(shownWord()?.style.fontSize ?? '')).toBeGreaterThan(50)
})
