/*
 * Runs the payments page against a simulated server and checks both what is shown and which
 * requests were sent. Faults are set before rendering, because the page reads its data as it
 * opens.
 */
import { beforeEach, expect, test } from 'vitest'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import PaymentsPage from './PaymentsPage.vue'

beforeEach(() => simulate('/reset'))

test('a service charge switches tips on, and is saved by itself', async () => {
  const { getByRole, getByText } = await renderScreen(PaymentsPage, { as: 'owner' })
  await expect.element(getByText('Konto nie jest jeszcze podłączone')).toBeVisible()
  const tips = getByRole('checkbox', { name: 'Napiwki i obsługa w aplikacji' })
  await tips.click()
  await expect.element(getByText('działa tylko przy włączonym przełączniku')).toBeVisible()
  // The hint says that the charge works only with the switch on, so choosing it has to turn tips
  // on.
  await getByRole('button', { name: 'Obsługa doliczana' }).click()
  await expect.element(tips).toBeChecked()
  await expect.element(getByRole('textbox', { name: 'Procent obsługi' })).toBeVisible()
  // Polled for the latest request, as no save button is pressed and an earlier click may have sent
  // one too.
  const sent = async () => (await requestsTo('PATCH /venue')).at(-1)?.body
  await expect.poll(sent).toMatchObject({ tipEnabled: true, tipForced: true, tipMode: 'percent' })
})

test('settings that could not be read are asked for again, not shown as defaults', async () => {
  await simulate('/fault', { path: '/venue', status: 500 })
  const { getByRole } = await renderScreen(PaymentsPage, { as: 'owner' })
  await expect.element(getByRole('alert')).toBeVisible()
  await expect.element(getByRole('checkbox')).not.toBeInTheDocument()
  const again = getByRole('button', { name: 'Spróbuj ponownie' })
  await expect.element(again).toBeVisible()
  await simulate('/clear')
  await again.click()
  await expect.element(getByRole('checkbox')).toBeInTheDocument()
  await expect.element(getByRole('alert')).not.toBeInTheDocument()
})

test('a payout account that could not be read is asked for again where it belongs', async () => {
  // A 403 would set `isBarred` instead, which stands for an account that isn't mentioned.
  await simulate('/fault', { path: '/venue/stripe', status: 500 })
  const { getByRole } = await renderScreen(PaymentsPage, { as: 'owner' })
  // The alert is sought inside this region, so one elsewhere on the page wouldn't do.
  const card = getByRole('region', { name: 'Konto wypłat' })
  await expect.element(card.getByRole('alert')).toBeVisible()
  await simulate('/clear')
  await card.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(card).toHaveTextContent('Konto nie jest jeszcze podłączone')
})

test('what was just typed is stored before the processor takes over', async () => {
  // With a link, `connect` would leave for another page; the refusal keeps the test on this one.
  await simulate('/fault', { path: '/venue/stripe/onboarding-link', status: 409, error: 'BUSY' })
  const { getByRole, getByText } = await renderScreen(PaymentsPage, { as: 'owner' })
  await getByRole('textbox', { name: 'Szybkie kwoty dla gościa 2' }).fill('15')
  await getByRole('button', { name: 'Podłącz konto' }).click()
  // The link is asked for after `saveRest` is through, so once its error shows, the earlier write
  // is recorded.
  await expect.element(getByText('BUSY')).toBeVisible()
  const writes = (await requestsTo('P')).filter(({ path }) => path.startsWith('/venue'))
  // The first write must be the PATCH, not the POST for the link; filling the second amount with
  // 15 gives [5, 15, 20].
  expect(writes[0]).toMatchObject({ method: 'PATCH', body: { tipAmounts: [5, 15, 20] } })
})
