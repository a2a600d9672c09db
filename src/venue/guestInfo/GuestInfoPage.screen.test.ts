/*
 * Checks the owner's page of questions and answers for guests, and its network field, against a
 * simulated server. A lost answer is the main case: adding must not store an entry twice, and
 * deleting must trust the list that is read afterwards. The stored entries' fields come first and
 * the empty draft's last, which is why the tests pick them with first(), last() and nth(). A fault
 * without times holds until /clear.
 */
import { beforeEach, expect, test } from 'vitest'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { VenueAnswer } from '../records'
import GuestInfoPage from './GuestInfoPage.vue'

beforeEach(() => simulate('/reset'))

test('the venue answers in its own words, and an answer lost on its way is kept once', async () => {
  const { getByRole, getByText } = await renderScreen(GuestInfoPage, { as: 'owner' })
  const question = getByRole('textbox', { name: 'Pytanie' }).last()
  const answer = getByRole('textbox', { name: 'Odpowiedź' }).last()
  const add = getByRole('button', { name: 'Dodaj' })
  // Two letters are one too few: canAdd wants three in the question after trimming, and some text
  // in the answer.
  await question.fill('To')
  await answer.fill('Tak')
  await expect.element(add).toBeDisabled()
  await question.fill('Czy jest taras?')

  await simulate('/fault', { path: '/venue/faq', lose: true })
  await add.click()
  await expect.element(getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await expect.element(question).toHaveValue('Czy jest taras?')
  // Corrected now, it would stand there twice.
  await expect.element(question).toBeDisabled()
  await simulate('/clear')
  // Sent again unchanged, the entry must be recognised as the one stored before, so the count
  // below is one and not two.
  await add.click()
  await expect.element(question).toHaveValue('')
  const stored = await apiCall<VenueAnswer[]>('/venue/faq')
  expect(stored.map((one) => one.question).filter((one) => one.includes('taras'))).toHaveLength(1)
})

test('what a field no longer says is sent as an empty text', async () => {
  const { getByRole } = await renderScreen(GuestInfoPage, { as: 'owner' })
  const network = getByRole('textbox', { name: 'Nazwa sieci' })
  await network.fill('Goście')
  await network.fill('')
  // Takes the latest request only, since filling the field may have sent "Goście" before it was
  // emptied.
  const sent = async () => (await requestsTo('PATCH /venue')).at(-1)?.body
  await expect.poll(sent).toMatchObject({ wifiSsid: '', wifiMode: 'password' })
})

test('answers that could not be read are no empty list', async () => {
  await simulate('/fault', { path: '/venue/faq', status: 500 })
  const { getByRole } = await renderScreen(GuestInfoPage, { as: 'owner' })
  const card = getByRole('region', { name: 'Własne pytania i odpowiedzi' })
  await expect.element(getByRole('alert').getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await expect.element(card.getByRole('textbox')).not.toBeInTheDocument()
  await simulate('/clear')
  await card.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  // The draft alone would give one field; a third one proves that the stored entries have come
  // back, too.
  await expect.element(card.getByRole('textbox', { name: 'Pytanie' }).nth(2)).toBeVisible()
})

test('answers that were changed or deleted without a word show as the server has them', async () => {
  const { getByRole } = await renderScreen(GuestInfoPage, { as: 'owner' })
  const card = getByRole('region', { name: 'Własne pytania i odpowiedzi' })
  const questions = card.getByRole('textbox', { name: 'Pytanie' })
  await expect.element(questions.nth(2)).toBeVisible()
  // The draft's field is counted both before and after, so the difference is just the deleted
  // entry.
  const before = questions.elements().length
  await simulate('/fault', { path: '/venue/faq', method: 'DELETE', lose: true })
  await card.getByRole('button', { name: /^Usuń/ }).first().click()
  await expect.poll(() => questions.elements().length).toBe(before - 1)
  expect(getByRole('alert').getByText('Serwer morenty nie odpowiada').elements()).toHaveLength(0)
})

test('an answer that two people have changed is asked about', async () => {
  const { getByRole } = await renderScreen(GuestInfoPage, { as: 'owner' })
  const answer = getByRole('textbox', { name: 'Odpowiedź' }).first()
  await answer.fill('Tak, od 12:00')
  const [entry] = await apiCall<VenueAnswer[]>('/venue/faq')
  await apiCall(`/venue/faq/${entry?.id}`, { method: 'PATCH', body: { answer: 'Tylko latem' } })
  // Leaving the field saves it. By now the known, the typed and the stored answer all differ, so
  // save() has to ask.
  await getByRole('textbox', { name: 'Pytanie' }).first().click()
  const question = getByRole('dialog')
  await expect.element(question).toHaveTextContent('OdpowiedźTak, od 12:00Tylko latem')
  await question.getByRole('button', { name: 'Weź zapisane' }).click()
  await expect.element(answer).toHaveValue('Tylko latem')
})
