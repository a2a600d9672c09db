/*
 * Checks the shared motion in a real document, with Vuetify's own dialogs, text fields and
 * skeleton loader. The motion is installed once, before the first test, and stays in force for the
 * rest. Each test renders a small component that is driven by a ref, changes the ref, and then
 * reads classes, positions or the focus from the document.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { createApp, defineComponent, h, nextTick, ref, withDirectives } from 'vue'
import { VCard } from 'vuetify/components/VCard'
import { VDialog } from 'vuetify/components/VDialog'
import { VTextField } from 'vuetify/components/VTextField'
import { VSkeletonLoader } from 'vuetify/components/VSkeletonLoader'
import '../../styles/layers.css'
import '../../styles/motion.css'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { bump } from './bump'
import { installMotion } from './installMotion'

// This app is never mounted and merely receives the directive; the first test hands `bump` to its
// element directly. One call has to do for the whole run, because the observers that follow the
// overlays are not disconnected again.
beforeAll(() => installMotion(createApp({})))

function dimmed() {
  return [...document.querySelectorAll('.dialog-behind')].map((content) => content.textContent)
}

function topOf(selector: string) {
  return document.querySelector(selector)?.getBoundingClientRect().top
}

test('a total pulses when it grows, and only then', async () => {
  const total = ref<number | undefined>()
  const { container } = await renderScreen(
    defineComponent({
      setup: () => () => withDirectives(h('b', String(total.value)), [[bump, total.value]]),
    }),
  )
  const pulses = async (next: number) => {
    total.value = next
    await nextTick()
    const pulsing = container.querySelector('.num-bump') !== null
    // Taken off by hand, so that the next step sees only a pulse of its own: the class from 3 to 4
    // would otherwise still be there when 4 follows 4.
    container.querySelector('b')?.classList.remove('num-bump')
    return pulsing
  }
  expect(await pulses(3)).toBe(false)
  expect(await pulses(4)).toBe(true)
  expect(await pulses(4)).toBe(false)
  expect(await pulses(2)).toBe(false)
})

test('of several dialogs only the topmost stands in full light', async () => {
  const open = ref(['Order', 'Dish', 'Note'])
  await renderScreen(
    defineComponent({
      setup: () => () =>
        ['Blocked', 'Order', 'Dish', 'Note'].map((title) => {
          const looks = { class: { 'blocking-overlay': title === 'Blocked' } }
          const dialog = { modelValue: open.value.includes(title), ...looks }
          return h(VDialog, dialog, () => h(VCard, { title }))
        }),
    }),
  )
  await vi.waitFor(() => expect(dimmed()).toEqual(['Order', 'Dish']))
  open.value = ['Order', 'Dish']
  await vi.waitFor(() => expect(dimmed()).toEqual(['Order']))
  open.value = ['Blocked']
  await vi.waitFor(() => expect(dimmed()).toEqual([]))
  // What comes later stays beneath.
  open.value = ['Blocked', 'Note']
  // Note opens after Blocked and is dimmed all the same: a blocking overlay counts as the topmost
  // one, whatever the order of opening.
  await vi.waitFor(() => expect(dimmed()).toEqual(['Note']))
})

test('a placeholder fades over the content that replaces it', async () => {
  const loaded = ref(false)
  await renderScreen(
    defineComponent({
      setup: () => () =>
        h('div', [
          loaded.value ? h('p', 'Tomato soup') : h(VSkeletonLoader, { type: 'list-item' }),
        ]),
    }),
  )
  loaded.value = true
  // Once for the new content, and once for those who watch the document.
  await nextTick()
  await new Promise(requestAnimationFrame)
  expect(topOf('.skeleton-ghost')).toBe(topOf('p'))
  await vi.waitFor(() => expect(document.querySelector('.skeleton-ghost')).toBeNull())
})

test('whoever types at once types into a dialog’s first field, and stays in the next one', async () => {
  const open = ref(false)
  await renderScreen(
    defineComponent({
      setup: () => () =>
        h(VDialog, { modelValue: open.value }, () =>
          h(VCard, () => [
            h(VTextField, { label: 'Nazwa', autofocus: true }),
            h(VTextField, { label: 'Cena' }),
          ]),
        ),
    }),
  )
  // None of the kit's delays pass.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  try {
    open.value = true
    await expect.poll(() => document.activeElement?.getAttribute('type')).toBe('text')
    const [name, price] = document.querySelectorAll<HTMLElement>('.v-dialog input')
    expect(document.activeElement).toBe(name)
    price?.focus()
    // Runs the delayed calls that are due within 500 ms. That is inside the 1000 ms for which
    // focusFirstField replaces the field's own `focus`, so a late call on the first field can't
    // pull the cursor out of the second.
    vi.advanceTimersByTime(500)
    expect(document.activeElement).toBe(price)
  } finally {
    vi.useRealTimers()
  }
})
