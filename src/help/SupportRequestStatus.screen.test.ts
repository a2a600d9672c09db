/*
 * Follows a support request from the dialog to the status card, with the simulated server playing
 * the support side. In the first two tests openHome signs in and connects the live channel before
 * rendering, so that changes made on the server reach the card. The last test does without the
 * channel to show how the card copes with stale news. The channel and the notices outlast a test
 * and are put back before each.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import type { VenueRole } from '@/core/session/roles'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import { helpPanel } from './guide/helpPanel'
import NoticeHost from '../components/notices/NoticeHost.vue'
import { notices } from '../components/notices/notices'
import { staffSupportRequest } from '../components/staffPanels'
import SupportRequestDialog from './SupportRequestDialog.vue'
import SupportRequestStatus from './SupportRequestStatus.vue'

/** The request stands on the home page and in the help. */
const HomePage = defineComponent(() => () => [
  // Clear of the notices.
  h('main', { style: 'padding-top: 200px' }, h(SupportRequestStatus)),
  h('footer', h(SupportRequestStatus, { variant: 'panel' })),
  h(SupportRequestDialog, {
    modelValue: staffSupportRequest.value,
    'onUpdate:modelValue': (open) => (staffSupportRequest.value = open),
  }),
  h(NoticeHost),
])

/**
 * The status component stands on the page twice, so the card is looked for in main alone.
 */
const card = page.getByRole('main').getByRole('status')
const ask = page.getByRole('button', { name: 'Poproś o konsultację' })
const dialog = page.getByRole('dialog')
const send = dialog.getByRole('button', { name: 'Wyślij prośbę' })

beforeEach(async () => {
  // The last test relies on this: it never connects, and a channel left open by an earlier test
  // would bring it the cancellation.
  liveChannel.disconnect()
  await simulate('/reset')
  notices.value = []
})
afterAll(() => liveChannel.disconnect())

async function openHome(as: VenueRole) {
  await signInAs(as)
  liveChannel.connect()
  // Steps that the tests simulate next are pushed over the stream, so the page must not be used
  // before it is up.
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  return renderScreen(HomePage)
}

test('a consultation is asked for, moved and cancelled', async () => {
  await openHome('manager')
  helpPanel.open = true
  await ask.click()
  // The help panel has to give way to the dialog, or it would stay open along with it.
  expect(helpPanel.open).toBe(false)
  await dialog.getByRole('textbox', { name: 'W czym pomóc?' }).fill(' Drukarka ')
  await dialog.getByRole('radio', { name: 'wieczorem' }).click()
  // It has arrived, although nobody said so.
  await simulate('/fault', { path: '/venue/support/request', method: 'POST', lose: true })
  await send.click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(card).toHaveTextContent('Prośba o konsultację wysłana.')
  await expect.element(ask).not.toBeInTheDocument()
  const [request] = await requestsTo('POST /venue/support/request')
  // The topic is sent without the spaces around it, and the label 'wieczorem' as 'evening'.
  expect(request?.body).toEqual({ topic: 'Drukarka', slot: 'evening', urgent: false })

  // The server speaks UTC and the card local time: in January, 13:30Z is 14:30 in Poland.
  await simulate('/support/schedule', { at: '2027-01-04T13:30:00Z' })
  await expect.element(card).toHaveTextContent('połączy się z Tobą: poniedziałek, 04.01, 14:30')
  await card.getByRole('button', { name: 'Nie pasuje' }).click()
  await expect.element(card).toHaveTextContent('Termin poniedziałek, 04.01, 14:30 nie pasował.')
  await card.getByRole('button', { name: 'Odwołaj' }).click()
  await expect.element(card).not.toBeInTheDocument()
  await expect.element(ask).toBeVisible()
  await expect.element(page.getByText('Prośba o konsultację odwołana.')).toBeVisible()
  await simulate('/clear')
})

test('urgent help is offered while the venue is open; a refusal keeps what was written', async () => {
  await openHome('owner')
  await ask.click()
  await dialog.getByRole('checkbox', { name: 'Pilne' }).click()
  await simulate('/fault', {
    path: '/venue/support/request',
    method: 'POST',
    status: 409,
    error: 'SUPPORT_REQUEST_EXISTS',
    times: 1,
  })
  await send.click()
  await expect.element(dialog.getByRole('alert')).toHaveTextContent('już otwartą prośbę')
  // The refusal was good for one request, so the same form now passes. Nothing is ticked again:
  // that the card calls the request urgent shows the box kept its tick.
  await send.click()
  await expect.element(card).toHaveTextContent('Pilna prośba wysłana.')
})

test('a request that a colleague has cancelled goes away with the answer to it', async () => {
  await signInAs('owner')
  const body = { topic: 'Drukarka', slot: 'evening', urgent: false }
  // The request is made past the dialog, as only its later life matters here.
  await apiCall('/venue/support/request', { method: 'POST', body })
  await simulate('/support/schedule')
  // Without the live stream, the news of the colleague's step is lost.
  await renderScreen(HomePage)
  const decline = card.getByRole('button', { name: 'Nie pasuje' })
  await expect.element(decline).toBeVisible()
  // The page doesn't learn of this and still offers the button; the refusal of the next click is
  // what tells it that the request is gone.
  await apiCall('/venue/support/request/cancel', { method: 'POST' })
  await decline.click()
  await expect.element(page.getByRole('alert')).toHaveTextContent('już nie ma')
  await expect.element(card).not.toBeInTheDocument()
})
