/*
 * Searches for settings by words on the owner's phone, first without a network and then with one,
 * and follows a hit to its place on the settings page. The dialog's code must have arrived before
 * the network goes, which hasLoaded tells.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { JourneyVenue, useBrowser } from './venue.ts'

useBrowser()

/**
 * Looks for a part of the address among everything the page has fetched, so the rest of a built
 * file's name may vary.
 */
function hasLoaded(page: Page, file: string) {
  return page.evaluate(
    (name) => performance.getEntriesByType('resource').some((entry) => entry.name.includes(name)),
    file,
  )
}

test('a setting is found by its everyday name, and its place flashes', async () => {
  const page = await new JourneyVenue().signIn('owner', 'phone')
  await page.waitForURL('**/owner')
  // Whoever has lost the network finds their way about all the same.
  await expect.poll(() => hasLoaded(page, 'VoiceFindDialog')).toBe(true)
  await page.context().setOffline(true)
  await page.getByRole('button', { name: 'Menu', exact: true }).click()
  await page.getByRole('button', { name: 'Szukaj funkcji' }).click()
  const dialog = page.getByRole('dialog', { name: 'Szukaj funkcji' })
  await dialog.getByRole('textbox').fill('xyz')
  await dialog.getByText('Nic nie znaleziono').waitFor()
  await page.context().setOffline(false)
  // Misspelt, with a v for the w of "motyw": Enter must still lead to the section on looks.
  await dialog.getByRole('textbox').fill('ciemny motyv')
  await dialog.getByRole('textbox').press('Enter')

  await page.waitForURL('**/settings')
  await page.locator('[data-find="SET_SEC_LOOK"].find-flash').waitFor()
  expect(new URL(page.url()).search).toBe('')

  await page.goto('/settings?find=GI_WIFI')
  await page.getByText('Tego ustawienia nie widać teraz na tej stronie.').waitFor()
  // The parameter leaves the address even when there was nothing to flash, so a reload doesn't
  // search again.
  expect(new URL(page.url()).search).toBe('')
})
