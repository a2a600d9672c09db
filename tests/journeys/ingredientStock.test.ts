/*
 * Goes from an ingredient's dialog to its stock card and back by the browser's history, which must
 * restore the tab and open the dialog again.
 */
import { test } from 'vitest'
import { JourneyVenue, useBrowser } from './venue.ts'

useBrowser()

test("the phone's back button leads from an ingredient's stock card to the ingredient", async () => {
  const venue = new JourneyVenue()
  const owner = await venue.signIn('owner', 'phone')
  await owner.waitForURL('**/owner')
  await owner.goto('/recipes?tab=ingredients')
  await owner.getByRole('button', { name: 'Edytuj: Awokado' }).click()
  const ingredient = owner.getByRole('dialog', { name: 'Edytuj składnik' })
  await ingredient.getByRole('link', { name: 'Awokado' }).click()
  await owner.waitForURL('**/products?edit=*')
  await owner.getByRole('dialog').getByRole('button', { name: 'Zapisz' }).waitFor()
  await owner.goBack()
  await owner.waitForURL('**/recipes?tab=ingredients')
  // The locator searches afresh each time, so this finds the dialog reopened after going back.
  await ingredient.waitFor()
})
