/*
 * Drives the promotion advisor through the promotions page in a browser, against a simulated
 * server. The tests follow a proposal from the questions to the stored promotion, a wish in free
 * words that fills in the answers, and the advisor without its assistant. Requests and faults go
 * through the simulated world, which is reset before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import PromotionsPage from '../promotions/PromotionsPage.vue'

beforeEach(() => simulate('/reset'))

const advisor = page.getByRole('dialog', { name: 'Kreator promocji' })
const editor = page.getByRole('dialog', { name: 'Nowa promocja' })
const proposal = advisor.getByRole('article')
const press = (name: string) => advisor.getByRole('button', { name }).click()

async function openAdvisor() {
  await renderScreen(PromotionsPage, { as: 'owner' })
  await page.getByRole('button', { name: 'Więcej' }).click()
  await page.getByRole('button', { name: 'Podpowiedz promocję' }).click()
}

test('a proposal is stored once the owner saves it, and not before', async () => {
  await openAdvisor()
  await press('Podnieść średni rachunek')
  // Fails a single request, so the same button pressed again brings the proposals and shows that
  // an error does not block the advisor.
  const refusal = { status: 409, error: 'BOOM', times: 1 }
  await simulate('/fault', { path: '/promotions/advisor', method: 'POST', ...refusal })
  await press('Pokaż propozycje')
  await expect.element(advisor.getByText('BOOM')).toBeVisible()
  await press('Pokaż propozycje')
  await expect
    .element(proposal.getByText(/Średni rachunek z ostatnich 4\stygodni to/))
    .toBeVisible()
  // Reading the element does not wait, so this has to come after the check that the proposal is
  // visible.
  const title = proposal.getByRole('heading', { level: 3 }).element().textContent ?? ''
  // The text matcher compares with plain spaces, so non-breaking ones in the title would never
  // match the list.
  const name = title.replaceAll('\u00a0', ' ')

  // First round: cancelling the editor must keep the proposal and store nothing. The second round
  // saves, which also closes the advisor.
  await press('Przejrzyj i utwórz')
  await editor.getByRole('button', { name: 'Anuluj' }).click()
  await expect.element(editor).not.toBeInTheDocument()
  await expect.element(proposal).toBeVisible()
  const stored = page.getByRole('list', { name: 'Promocje' })
  await expect.element(stored).not.toHaveTextContent(name)

  await press('Przejrzyj i utwórz')
  await editor.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(advisor).not.toBeInTheDocument()
  await expect.element(stored).toHaveTextContent(name)
})

test('a wish in own words answers the questions, and the next answer takes the reading away', async () => {
  await openAdvisor()
  await advisor.getByRole('textbox').first().fill('Więcej dowozów zamiast agregatora')
  await press('Zrozum i podpowiedz')
  await expect.element(advisor.getByText('Zrozumiałem to tak')).toBeVisible()
  await expect
    .element(advisor.getByRole('button', { name: 'Przejąć klienta z agregatora' }))
    .toHaveAttribute('aria-pressed', 'true')
  // Asking by the questions clears the summary but keeps the answers that the wish has set, which
  // the request below proves.
  await press('Pokaż propozycje')
  await expect.element(advisor.getByText('Zrozumiałem to tak')).not.toBeInTheDocument()
  // Polled, as the request may not be recorded yet; the last one is the one just sent.
  await expect
    .poll(async () => (await requestsTo('POST /promotions/advisor')).at(-1)?.body)
    .toMatchObject({ goal: 'win_from_aggregator', channel: 'delivery' })
})

test('without the reading of wishes, the questions do', async () => {
  // Set before the page opens, because the advisor asks whether wishes can be read as soon as it
  // is created.
  await simulate('/fault', { path: '/promotions/advisor/ai', status: 503, error: 'BUSY' })
  await openAdvisor()
  await expect.element(advisor.getByText(/Asystent jest niedostępny/)).toBeVisible()
  await press('Pokaż propozycje')
  await expect.element(proposal).toBeVisible()
})
