/*
 * Scrolls real pages to see when ScrollTopFab shows up, where it rests and when it gives way to
 * text. The last two tests share a page of thirty rows, made of inputs or of paragraphs.
 */
import { expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { renderScreen } from '../../tests/screens/renderScreen'
import ScrollTopFab from './ScrollTopFab.vue'

test('the way up is offered from 401 px on', async () => {
  const longPage = defineComponent(
    () => () => h('main', { style: 'height: 3000px' }, [h(ScrollTopFab)]),
  )
  const screen = await renderScreen(longPage)
  const button = screen.getByRole('button', { name: 'Na górę strony' })
  scrollTo(0, 401)
  await expect.element(button).toBeVisible()
  scrollTo(0, 400)
  await expect.element(button).not.toBeInTheDocument()
  scrollTo(0, 2000)
  await button.click()
  await expect.poll(() => scrollY).toBe(0)
})

async function openRows(tag: string, style: string) {
  const rows = Array.from({ length: 30 }, () => h(tag, { class: 'row', style }, 'Doniesiono '))
  const page = defineComponent(() => () => h('main', [rows, h(ScrollTopFab)]))
  const { getByRole, container } = await renderScreen(page)
  return { up: getByRole('button', { name: 'Na górę strony' }), container }
}

test('it never rests on a button', async () => {
  const { up, container } = await openRows(
    'input',
    'display: block; width: 100%; height: 48px; margin-bottom: 100px; background: gray',
  )
  // Only heights are compared, as the rows take the full width. A button from 500 to 540 covers a
  // row that starts at 530, but not one that starts at 540: edges may touch.
  const covered = () => {
    const { top, bottom } = up.element().getBoundingClientRect()
    const areas = [...container.querySelectorAll('.row')].map((row) => row.getBoundingClientRect())
    return areas.some((area) => area.top < bottom && area.bottom > top)
  }
  // The rows repeat every 148 px, so these steps of 40 px bring different parts of a row to the
  // button's place.
  for (const place of [500, 540, 580, 620]) {
    scrollTo(0, place)
    await expect.element(up).toBeVisible()
    await expect.poll(covered).toBe(false)
  }
})

test('it leaves words to whoever has stopped to read them, until the page is scrolled', async () => {
  // Just the timeouts are faked: the wait of 3.1 seconds can be skipped while animation frames go
  // on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { up } = await openRows('p', 'height: 50px; margin: 0; text-align: center')
  scrollTo(0, 500)
  await expect.element(up).toBeVisible()
  await vi.advanceTimersByTimeAsync(3100)
  await expect.element(up).not.toBeInTheDocument()
  scrollTo(0, 510)
  await expect.element(up).toBeVisible()
})
