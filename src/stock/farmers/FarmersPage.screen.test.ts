import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { watchSessionResets } from '@/core/session/sessionReset'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import FarmersPage from './FarmersPage.vue'

beforeAll(watchSessionResets)
// Farmers added or changed by one test would otherwise show up in the next.
beforeEach(() => simulate('/reset'))
// Puts the real `window.open` back after the tests that replace it.
afterEach(() => vi.restoreAllMocks())

const card = (name: string) => page.getByRole('region', { name, exact: true })
const dialog = page.getByRole('dialog')
const field = (name: string) => dialog.getByLabelText(name, { exact: true })
const save = dialog.getByRole('button', { name: 'Zapisz' })
const bodies = async (call: string) => (await requestsTo(call)).map(({ body }) => body)
/**
 * Refuses a single request, so the same button pressed again goes through.
 */
const refuse = (method: string) =>
  simulate('/fault', { path: '/farmers', method, status: 409, error: 'BOOM', times: 1 })

/** What gets printed, without a window. */
function catchPrints() {
  // One entry for each window opened, in that order: the first attempt to print is `papers[0]`,
  // the second `papers[1]`.
  const papers: { html: string; closed: boolean }[] = []
  vi.spyOn(window, 'open').mockImplementation(() => {
    const paper = { html: '', closed: false }
    papers.push(paper)
    // Has just the members that these tests need of a window, hence the cast below.
    const target = {
      document: { open() {}, close() {}, write: (html: string) => (paper.html = html) },
      close: () => (paper.closed = true),
    }
    return target as unknown as Window
  })
  return papers
}

test('a farmer is added with a number as it was typed, and leaves the register again', async () => {
  await renderScreen(FarmersPage, { as: 'kitchen' })
  await page.getByRole('button', { name: 'Nowy rolnik' }).click()
  await field('Imię i nazwisko').fill('Łucja Żak')
  await field('Adres (gospodarstwo)').fill('Łomna 7')
  // Nine digits are too few for either number, so saving stays disabled; the tenth digit enables
  // it.
  await field('NIP lub PESEL').fill('531-167-65-4')
  await expect.element(save).toBeDisabled()
  await field('NIP lub PESEL').fill('531-167-65-44')
  await refuse('POST')
  await save.click()
  await expect.element(dialog.getByText('BOOM')).toBeVisible()
  await save.click()
  await expect.element(card('Łucja Żak')).toHaveTextContent('NIP 5311676544')
  // The last request is the one that was accepted. It carries the dashes as typed, though the card
  // shows the digits alone.
  expect((await bodies('POST /farmers')).at(-1)).toEqual({
    name: 'Łucja Żak',
    address: 'Łomna 7',
    taxId: '531-167-65-44',
    bankAccount: '',
    phone: '',
  })

  await card('Łucja Żak')
    .getByRole('button', { name: /^Edytuj/ })
    .click()
  await dialog.getByRole('button', { name: 'Wyłącz rolnika' }).click()
  // The question opens as a dialog of its own, so it is found by its name; `dialog` alone could
  // mean either.
  const question = page.getByRole('dialog', { name: 'Wyłącz rolnika: Łucja Żak' })
  await question.getByRole('button', { name: 'Wyłącz rolnika' }).click()
  await expect.element(card('Łucja Żak')).not.toBeInTheDocument()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(card('Helena Zawada')).toBeVisible()
})

test('a declaration is saved, printed and signed', async () => {
  const papers = catchPrints()
  await renderScreen(FarmersPage, { as: 'supply' })
  const farmer = card('Helena Zawada')
  await farmer.getByRole('button', { name: /^Stałe oświadczenie/ }).click()
  await field('Data sporządzenia oświadczenia').fill('2026-12-30')
  await refuse('PATCH')
  await dialog.getByRole('button', { name: 'Zapisz i drukuj' }).click()
  await expect.element(dialog.getByText('BOOM')).toBeVisible()
  // The window had been opened before the save was refused, so it must be closed with nothing
  // written to it.
  expect(papers).toEqual([{ html: '', closed: true }])

  await dialog.getByRole('button', { name: 'Zapisz i drukuj' }).click()
  // The page is written some time after the click, so it has to be waited for.
  await expect.poll(() => papers[1]?.html).toContain('PESEL: 52031412345')
  expect(papers[1]?.html).toContain('30.12.2026')
  expect((await bodies('PATCH /farmers')).at(-1)).toEqual({
    agreementDate: null,
    agreementSubject: null,
    declarationDate: '2026-12-30',
  })
  await farmer.getByRole('button', { name: 'Oznacz jako podpisane' }).click()
  await expect.element(farmer.getByText(/Stałe oświadczenie z dnia/)).toBeVisible()
})

test('without the venue’s tax number the declaration is kept, but not printed', async () => {
  const papers = catchPrints()
  await simulate('/fault', {
    path: '/farmers/buyer',
    status: 409,
    error: 'RR_NO_NIP',
    every: 1,
  })
  await renderScreen(FarmersPage, { as: 'owner' })
  await card('Helena Zawada')
    .getByRole('button', { name: /^Stałe oświadczenie/ })
    .click()
  await dialog.getByRole('button', { name: 'Zapisz i drukuj' }).click()
  await expect.element(page.getByText(/^Lokal nie ma wpisanego NIP-u/)).toBeVisible()
  // The dialog closes although printing failed, because the declaration itself was saved.
  await expect.element(dialog).not.toBeInTheDocument()
  expect(papers).toEqual([{ html: '', closed: true }])
})
