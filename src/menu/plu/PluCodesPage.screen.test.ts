/*
 * Drives the page of PLU codes in a browser against a simulated server, always on the dish "Tatar
 * wołowy", whose stored code is 1. The tests type into a field, leave it with Enter or by
 * unmounting the page, and then compare the field, the messages and the recorded requests.
 * Together they follow one draft through its possible ends: saved, refused, overtaken by newer
 * typing, held back during an outage, or refused after the page has gone.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import PluCodesPage from './PluCodesPage.vue'

// The first test leaves 0901 stored, so the others need the starting data back.
beforeEach(() => simulate('/reset'))

const code = (dish: string) => page.getByRole('textbox', { name: `Kod PLU: ${dish}` })
/**
 * Bodies of the PATCH requests in order, refused ones included; they don't say which dish was
 * meant.
 */
const sent = async () => (await requestsTo('PATCH /menu/items')).map(({ body }) => body)

test('a code is saved when its field is left, and one of another dish is refused', async () => {
  await renderScreen(PluCodesPage, { as: 'manager' })
  const tartare = code('Tatar wołowy')
  await expect.element(tartare).toHaveValue('1')
  await expect.element(page.getByText('brak PLU: 16')).toBeVisible()

  await tartare.fill('')
  await expect.element(page.getByText('brak PLU: 17')).toBeVisible()
  await tartare.fill(' 1 ')
  await userEvent.keyboard('{Enter}')
  // The spaces vanish once the draft is dropped, so by the next line the save has run. Trimmed, "
  // 1 " equals the stored 1, and nothing is sent.
  await expect.element(tartare).toHaveValue('1')
  expect(await sent()).toEqual([])

  await tartare.fill('2')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('Tatar wołowy: Ten kod PLU ma już inne danie.')).toBeVisible()
  await expect.element(tartare).toHaveValue('1')

  // Codes are text: the leading zero has to survive both the request and the field.
  await tartare.fill('0901')
  await userEvent.keyboard('{Enter}')
  await expect.poll(sent).toEqual([{ fiscalCode: '2' }, { fiscalCode: '0901' }])
  await expect.element(tartare).toHaveValue('0901')
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test('a refusal leaves alone what is typed by then', async () => {
  await renderScreen(PluCodesPage, { as: 'manager' })
  const tartare = code('Tatar wołowy')
  // The delay keeps 77 under way while 78 is typed. When the refusal comes, the draft is no longer
  // the text that was sent, so it stays.
  await simulate('/fault', { method: 'PATCH', status: 500, delay: 400, times: 1 })
  await tartare.fill('77')
  await userEvent.keyboard('{Enter}')
  await tartare.fill('78')
  await expect.element(page.getByRole('alert')).toBeVisible()
  await expect.element(tartare).toHaveValue('78')
})

test('codes that are typed without a network are saved once it is back', async () => {
  await renderScreen(PluCodesPage, { as: 'manager' })
  const [tartare, herring] = [code('Tatar wołowy'), code('Śledź w oleju z cebulką')]
  await simulate('/fault', { method: 'PATCH', status: 502 })
  for (const [field, number] of [
    [tartare, '901'],
    [herring, '902'],
  ] as const) {
    await field.fill(number)
    await userEvent.keyboard('{Enter}')
  }
  // A dish joins the waiting ones in the same step that reports its failure, so once this message
  // shows, the reconnection below will find the herring.
  await expect.element(page.getByText(/^Śledź w oleju z cebulką: Serwer/)).toBeVisible()
  await expect.element(tartare).toHaveValue('901')
  await simulate('/clear')
  // Stands in for the live connection coming back, which runs the savers of the waiting dishes
  // again.
  dispatchEvent(new Event('morenta:sse:reconnected'))
  await expect.poll(sent).toEqual(expect.arrayContaining([{ fiscalCode: '901' }]))
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  await expect.element(tartare).toHaveValue('901')
  await expect.element(herring).toHaveValue('902')
})

test('whoever leaves the page with a code that is refused hears of it on the next one', async () => {
  const { unmount } = await renderScreen(PluCodesPage, { as: 'manager' })
  await code('Tatar wołowy').fill('2')
  // No Enter before this: leaving has to save by itself, and the refusal arrives when no page is
  // there to show it.
  await unmount()
  await expect
    .poll(() => notices.value.map(({ text }) => text))
    .toEqual([['Tatar wołowy', 'Ten kod PLU ma już inne danie.']])
})
