/*
 * Works the template tab of the prep page in a browser, against a simulated server that can be
 * told to refuse a request or lose its answer. What the page shows is checked through its roles
 * and Polish texts, and what was really saved is read back through the API.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import type { PrepPlan, PrepTemplate } from '../records'
import PrepPage from '../PrepPage.vue'

// Tests add, change and delete entries on the simulated server, and the last one counts them, so
// each has to start from the same stock.
beforeEach(async () => {
  await simulate('/reset')
  await simulate('/clear')
})

const row = (name: string) => page.getByRole('listitem').filter({ hasText: name })
const button = (name: string | RegExp) => page.getByRole('button', { name })
/**
 * A locator is looked up anew at each use, so this one serves whichever dialog is open at the
 * time.
 */
const dialog = page.getByRole('dialog')

async function openTemplate(as: 'manager' | 'kitchen' = 'manager') {
  await signInAs(as)
  await renderScreen(PrepPage, { path: '/prep?tab=template' })
  // Waiting for a known row means the list has loaded; without it, a later check that some row is
  // absent could pass on an empty page.
  await expect.element(row('Bulion drobiowy')).toBeVisible()
}

async function stored(name: string) {
  const entries = await apiCall<PrepTemplate[]>('/prep/templates')
  return entries.find((entry) => entry.name === name)
}

test('an entry is changed, switched off and deleted; a refused change keeps what was typed', async () => {
  await openTemplate()
  await button('Edytuj: Ciasto na pizzę').click()
  await dialog.getByRole('textbox', { name: 'Ilość' }).fill('9,5')
  // Switches to a time of day but leaves that time empty, which is why the row then reads "jak
  // najszybciej" and no minutes are stored.
  await dialog.getByRole('button', { name: 'O godzinie' }).click()
  // Only one PATCH is refused. The second click on save goes through without anything being typed
  // again, so 9.5 can only be stored if the dialog kept it.
  await simulate('/fault', {
    path: '/prep/templates',
    method: 'PATCH',
    status: 409,
    error: 'FORBIDDEN',
    times: 1,
  })
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(dialog.getByText('Brak uprawnień')).toBeVisible()
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  // The dot before "kg" lets the pattern match a no-break space too.
  await expect.element(row('Ciasto na pizzę')).toHaveTextContent(/9,5.kg.*jak najszybciej/)
  expect(await stored('Ciasto na pizzę')).toMatchObject({ quantity: 9.5, minutesBeforeOpen: null })

  await expect.element(dialog).not.toBeInTheDocument()
  await page.getByRole('checkbox', { name: /Ciasto na pizzę/ }).click()
  // The click returns before the change has to be stored, so the server is asked repeatedly until
  // it is.
  await expect.poll(async () => (await stored('Ciasto na pizzę'))?.active).toBe(false)
  await button('Usuń: Ciasto na pizzę').click()
  await dialog.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(row('Ciasto na pizzę')).not.toBeInTheDocument()
  expect(await stored('Ciasto na pizzę')).toBeUndefined()
})

test('a new entry whose answer was lost is there once, at the cook’s own station', async () => {
  await openTemplate('kitchen')
  await expect.element(row('Lemoniada')).not.toBeInTheDocument()
  await button('Dodaj do szablonu').click()
  await dialog.getByRole('button', { name: 'Inne' }).click()
  await dialog.getByRole('textbox', { name: 'Co przygotować' }).fill('Obrać ziemniaki')
  // The server gets the entry but its answer never arrives. The dialog must still close, and the
  // row must be there exactly once.
  await simulate('/fault', { path: '/prep/templates', method: 'POST', lose: true, times: 1 })
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(row('Obrać ziemniaki')).toHaveLength(1)
  expect(await stored('Obrać ziemniaki')).toMatchObject({ station: 'kitchen', weekdays: '' })
})

test('a day is filled for today’s guests once the template says for how many it is', async () => {
  await openTemplate()
  await button('Szablon na 120 gości').click()
  await dialog.getByRole('textbox', { name: 'Na ilu gości jest szablon' }).fill('40')
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(button('Szablon na 40 gości')).toBeVisible()
  // 60 guests against a template written for 40 scale its quantities by 1.5, which brings the
  // broth to 15.
  const body = { guestsToday: 60 }
  const { tasks } = await apiCall<PrepPlan>('/prep/generate', { method: 'POST', body })
  expect(tasks.find(({ name }) => name === 'Bulion drobiowy')?.quantity).toBe(15)
})

test('of a proposal, what is ticked and has a quantity goes into the template', async () => {
  await openTemplate()
  await button('Szablon z AI').first().click()
  await dialog.getByRole('button', { name: 'Zaproponuj szablon' }).click()
  const save = dialog.getByRole('button', { name: /^Zapisz w szablonie/ })
  // The number counts the lines only; the dish to be cooked in pots is reported separately at the
  // end.
  await expect.element(save).toHaveTextContent('(4)')

  // Two checkboxes carry this name: the first is the dish for the pots, the last its line in the
  // template. Unticking the dish blocks the line, and the count falls from 4 to 3.
  const soup = dialog.getByRole('checkbox', { name: /^Zupa rybna/ })
  await soup.first().click()
  await expect.element(soup.last()).toBeDisabled()
  await expect.element(save).toHaveTextContent('(3)')
  await soup.first().click()
  // With the dish ticked again the count is back at 4; the emptied quantity takes the sauce out
  // and makes it 3.
  await dialog.getByRole('textbox', { name: 'Ilość: Sos pomidorowy' }).fill('')
  await expect.element(dialog.getByText('Wpisz ilość')).toBeVisible()
  await expect.element(save).toHaveTextContent('(3)')

  await simulate('/fault', { path: '/prep/templates/ai/apply', lose: true, times: 1 })
  await save.click()
  await expect.element(page.getByText(/3\snowe pozycje · dania z garnka: 1/)).toBeVisible()
  // Four entries were there before. Three more, and not six, show that the lost answer didn't lead
  // to a second set.
  expect(await apiCall<PrepTemplate[]>('/prep/templates')).toHaveLength(4 + 3)
})
