/*
 * Checks in rendered pages that a quick second tap at the same spot does nothing to what has
 * changed under it. The tests send a first tap, wait until the screen shows its effect, and tap
 * again while the mocked clock stands still, so the guard sees no time between the two. A tap
 * farther off, or one after the clock has moved on, must work again. The guard's memory of the
 * last tap outlives a test, which is why the clock moves before every one.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import type { Locator } from 'vitest/browser'
import { VBtn, VDialog } from 'vuetify/components'
import SharedBarIconBtn from '@/components/SharedBarIconBtn.vue'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { holdSecondTaps } from './secondTaps'

// The guard's listeners stay on the window, so they are added once for all the tests.
beforeAll(holdSecondTaps)

/** Stands still in between: the finger is quick, however long the page takes. */
let now = 0
/**
 * 1000 ms is more than the guard's 500, so whatever is tapped next counts as a first tap.
 */
const later = () => (now += 1000)
beforeEach(() => {
  later()
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => now)
  return () => clock.mockRestore()
})

/** A finger doesn't wait for what comes under it. */
function tap({ x: clientX, y: clientY }: { x: number; y: number }) {
  // The guard lets clicks with a detail of 0 pass as key presses, so a tap has to carry 1.
  const place = { clientX, clientY, detail: 1 }
  for (const type of ['mousedown', 'click']) {
    const event = new MouseEvent(type, { bubbles: true, cancelable: true, ...place })
    // Looked up anew for the click, which lands on whatever the mousedown has left there. No
    // pointerdown is sent, so nothing here tells the guard that a mouse is in use.
    document.elementFromPoint(clientX, clientY)?.dispatchEvent(event)
  }
}

test('an impatient second tap chooses nothing in the dialog that has opened under the finger', async () => {
  const isOpen = ref(false)
  const chosen: string[] = []
  const whole = 'position: fixed; inset: 0; width: 100%; height: 100%'
  const open = () => (isOpen.value = true)
  const choose = () => chosen.push('ill')
  const press = () => chosen.push('pressed')
  await renderScreen(
    defineComponent(() => () => [
      h(VBtn, { style: whole, onClick: open }, () => 'not here'),
      h(VDialog, { modelValue: isOpen.value, fullscreen: true, transition: false }, () =>
        h(VBtn, { style: whole, onClick: choose, onMousedown: press }, () => 'ill'),
      ),
    ]),
  )
  const finger = { x: 100, y: 100 }
  // Reads what a finger would hit, so the poll below ends when the dialog really covers the spot,
  // not merely when its state has changed.
  const under = () => document.elementFromPoint(finger.x, finger.y)?.textContent

  tap(finger)
  await expect.poll(under).toBe('ill')
  tap(finger)
  // Empty means that the mousedown was held back as well as the click.
  expect(chosen).toEqual([])
  // Another place was aimed at.
  tap({ x: 200, y: 200 })
  // The clock hasn't moved; distance alone lets this tap through: about 141 px from the first,
  // where less than 16 would count as the same spot.
  expect(chosen).toEqual(['pressed', 'ill'])
})

test('nor does it choose on the page that has come in place of the one before', async () => {
  const isStored = ref(false)
  const opened: string[] = []
  const whole = 'position: fixed; inset: 0; width: 100%; height: 100%'
  const store = () => (isStored.value = true)
  // The key makes Vue build a new element instead of patching the old one, so the guard finds
  // another surface under the finger.
  const page = (name: string, onClick: () => unknown) =>
    h('div', { key: name }, [h(VBtn, { style: whole, onClick }, () => name)])
  await renderScreen(
    defineComponent(
      () => () =>
        h('main', [
          isStored.value ? page('hours', () => opened.push('hours')) : page('save', store),
        ]),
    ),
  )
  const finger = { x: 150, y: 300 }
  tap(finger)
  await expect.poll(() => document.elementFromPoint(finger.x, finger.y)?.textContent).toBe('hours')
  tap(finger)
  expect(opened).toEqual([])
  tap({ x: 150, y: 400 })
  expect(opened).toEqual(['hours'])
})

test('nor another button that has slid under the finger, and what it opened stays open', async () => {
  const isTaken = ref(false)
  const isOpen = ref(false)
  const done: string[] = []
  // Strips of 90 px that begin 100 px apart: taps at heights of 50, 150 and 250 hit the first,
  // second and third.
  const wide = (top: number) => `position: fixed; top: ${top}px; left: 0; width: 100%; height: 90px`
  const take = () => (isTaken.value = true)
  const replace = () => done.push('replaced')
  const more = () => done.push('one more')
  const unfold = () => (isOpen.value = !isOpen.value)
  await renderScreen(
    defineComponent(
      () => () =>
        h('main', [
          h('div', [
            isTaken.value
              ? h(VBtn, { key: 'replace', style: wide(0), onClick: replace }, () => 'replace')
              : h(VBtn, { key: 'take', style: wide(0), onClick: take }, () => 'take'),
            h(VBtn, { style: wide(100), onClick: more }, () => 'more'),
            h(
              VBtn,
              { style: wide(200), ariaExpanded: isOpen.value, onClick: unfold },
              () => 'unfold',
            ),
          ]),
        ]),
    ),
  )
  tap({ x: 50, y: 50 })
  await expect.poll(() => document.elementFromPoint(50, 50)?.textContent).toBe('replace')
  tap({ x: 50, y: 50 })
  // Both buttons lie on the same surface, so here it is the change of control that holds the tap
  // back.
  expect(done).toEqual([])

  // Whoever counts taps the same button as fast as they can.
  for (let taps = 0; taps < 3; taps++) tap({ x: 50, y: 150 })
  // Same button, and its state hasn't changed between taps, so none of them is held back though no
  // time passes.
  expect(done).toEqual(['one more', 'one more', 'one more'])

  tap({ x: 50, y: 250 })
  // The second tap is compared by aria-expanded, so it has to wait until Vue has written the new
  // value.
  await expect.poll(() => document.querySelector('[aria-expanded=true]')).toBeTruthy()
  tap({ x: 50, y: 250 })
  expect(isOpen.value).toBe(true)
})

test('nor does it take back what the first one has ticked or chosen', async () => {
  const isChosen = ref(false)
  const toggle = () => (isChosen.value = !isChosen.value)
  const { getByRole } = await renderScreen(
    defineComponent(() => () => [
      h('input', { type: 'checkbox', 'aria-label': 'Bar' }),
      h(VBtn, { ariaPressed: isChosen.value, onClick: toggle }, () => 'Pager 12'),
    ]),
  )
  const middleOf = (place: Locator) => {
    const { x, y, width, height } = place.element().getBoundingClientRect()
    return { x: x + width / 2, y: y + height / 2 }
  }
  const tick = getByRole('checkbox')
  tap(middleOf(tick))
  await expect.element(tick).toBeChecked()
  // A checkbox needs no change of an aria state: the guard holds any second tap on the same one.
  tap(middleOf(tick))
  await expect.element(tick).toBeChecked()

  const pager = getByRole('button')
  // The first round switches the button on, the next one off; in both, the second tap must leave
  // the state as it is.
  for (const pressed of ['true', 'false']) {
    tap(middleOf(pager))
    await expect.element(pager).toHaveAttribute('aria-pressed', pressed)
    tap(middleOf(pager))
    await expect.element(pager).toHaveAttribute('aria-pressed', pressed)
    // Without this the next round's first tap would still count as a second one and be held back.
    later()
  }
})

test('a bar’s button and the word below it are one', async () => {
  const isOn = ref(false)
  const toggle = () => (isOn.value = !isOn.value)
  const { getByText } = await renderScreen(
    defineComponent(
      () => () =>
        h(SharedBarIconBtn, { icon: '', label: 'Głos', pressed: isOn.value, onClick: toggle }),
    ),
  )
  const { x, y } = getByText('Głos').element().getBoundingClientRect()
  // A point just inside the word's corner, so that the tap starts from the word and not from the
  // icon.
  const word = { x: x + 4, y: y + 4 }
  tap(word)
  await expect.poll(() => document.querySelector('[aria-pressed=true]')).toBeTruthy()
  // The guard has to trace the word to its button to see that aria-pressed went from false to
  // true; otherwise this tap would switch it off again.
  tap(word)
  expect(isOn.value).toBe(true)
})
