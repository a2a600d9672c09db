/*
 * The owner rearranges the floor on a phone while a waiter's screen shows the same room.
 * dragByFinger sends raw touch events, and the result is read from the waiter's side alone.
 * Guests, sum and order of the moved table must come through unchanged.
 */
import type { Locator, Page } from 'playwright'
import { expect, test } from 'vitest'
import { JourneyVenue, useBrowser } from './venue.ts'

useBrowser()

/** Drags something with a finger, as the phone itself reports it. */
async function dragByFinger(page: Page, target: Locator, x: number, y: number) {
  await target.scrollIntoViewIfNeeded()
  const box = await target.boundingBox()
  // An element that isn't drawn has no box, and without one there is no place to put the finger.
  if (!box) throw new Error('Nothing to drag')
  const [startX, startY] = [box.x + box.width / 2, box.y + box.height / 2]
  const finger = await page.context().newCDPSession(page)
  // The share is the part of the way already covered: for 16 px to the right the finger passes 4,
  // 8, 12 and 16. At the end no finger is left on the glass, so the list of points is empty.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', share: number) =>
    finger.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: type === 'touchEnd' ? [] : [{ x: startX + share * x, y: startY + share * y }],
    })
  await touch('touchStart', 0)
  for (const share of [0.25, 0.5, 0.75, 1]) await touch('touchMove', share)
  await touch('touchEnd', 1)
}

test('the owner moves the furniture by finger while guests sit there', async () => {
  const venue = new JourneyVenue()
  const [owner, waiter] = await Promise.all([
    venue.signIn('owner', 'phone'),
    venue.signIn('waiter'),
  ])
  const seen = waiter.getByRole('button', { name: /^4 Zajęty \d/ }).first()
  const leftOf = async () => (await seen.boundingBox())?.x ?? 0
  await seen.waitFor()
  // Taken before the drag, as the later check is relative to it.
  const before = await leftOf()
  const name = await seen.innerText()

  await owner.waitForURL('**/owner')
  await owner.goto('/admin/floor')
  await dragByFinger(owner, owner.locator('[data-table="4"]'), 16, 0)
  // The two screens may draw the room at different scales, so more than 10 px is asked for and not
  // exactly 16.
  await expect.poll(leftOf, { timeout: 20_000 }).toBeGreaterThan(before + 10)
  expect(await seen.innerText()).toBe(name)

  await owner.getByRole('button', { name: 'Dodaj element' }).click()
  await owner.getByText('Scena', { exact: true }).click()
  await waiter.getByText('Scena').first().waitFor({ timeout: 20_000 })
  await seen.click()
  await waiter.getByRole('dialog', { name: 'Zamówienie · 4' }).getByText('Kaczka').waitFor()
})
