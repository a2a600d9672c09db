/*
 * Plays whole payments on the waiter's board in a browser, against a simulated venue with its
 * printer, bank and network faults. servedTable brings each test to the same point: a table opened
 * by a tap, its dishes ordered, made ready and served. From there a test pays through the screen,
 * often with an answer lost or withheld, and compares what the waiter reads with the receipts that
 * were printed. The simulation, the notices and the live channel are shared by all tests, so each
 * begins by resetting them.
 */
import { afterAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import { resetVenueChannels } from '@/core/session/channels'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import Board from '../WaiterBoard.vue'
import type { SessionOrder } from '../records'

// The channel is cut before the reset, so that no event of the previous test reaches this one, and
// it is connected again only after the waiter has signed in.
beforeEach(async () => {
  liveChannel.disconnect()
  await simulate('/reset')
  notices.value = []
  await signInAs('waiter')
  liveChannel.connect()
  // The tests rely on live news to bring the screen up to date, so none may begin before the
  // connection stands.
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
})
afterAll(() => liveChannel.disconnect())

interface Receipt {
  total: number
}

/**
 * Only the sums, in the order the printer reports them: a receipt printed twice shows up as one
 * entry too many.
 */
const printed = async () =>
  (await simulate<Receipt[]>('/printer/receipts')).map(({ total }) => total)

/** The waiter's board, and the order of a table that has got everything it ordered. */
async function servedTable(label: string, dishes: Record<string, number>) {
  const screen = await renderScreen(Board, { path: '/waiter' })
  // The accessible name holds label and status. Without exact, "1 Wolny" would also match a table
  // called "11 Wolny".
  const table = (status: string) =>
    screen.getByRole('button', { name: `${label} ${status}`, exact: true })
  await table('Wolny').click()
  const dialog = screen.getByRole('dialog', { name: `Zamówienie · ${label}` })
  await expect.element(dialog.getByText('Brak pozycji w zamówieniu.')).toBeVisible()

  const opened = (await requestsTo('GET /sessions/')).map(({ path }) => path)
  // The session's id isn't shown on the screen, so it is taken from the last order the board has
  // read. Cutting "/order" off that path later gives the base for the session's other requests.
  const path = opened.findLast((one) => one.endsWith('/order')) ?? ''
  const lines = Object.entries(dishes).map(([menuItemId, qty]) => ({ menuItemId, qty }))
  await apiCall(path, { method: 'POST', body: { lines } })
  const order = () => apiCall<SessionOrder>(path)
  // The order is read back because the server gives the lines their ids. Each line is first made
  // ready and then served, as an undelivered one would stand in the way of closing.
  for (const { id } of (await order()).items) {
    await apiCall(`/station/items/${id}/ready`, { method: 'PATCH' })
    await apiCall(`/sessions/items/${id}/served`, { method: 'PATCH' })
  }
  // The dishes were served past the screen, so the dialog has to catch up before a test may tap
  // on.
  await expect.element(dialog.getByText('Doniesione').first()).toBeVisible()

  const button = (name: string | RegExp, options = {}) =>
    dialog.getByRole('button', { name, ...options })
  const window = (name: string) => screen.getByRole('dialog', { name, exact: true })
  return { screen, table, dialog, button, window, order, session: path.replace('/order', '') }
}

// Four portions at 32 and a wine at 26 make 154. The coupon takes 3.20 off bill 2, which leaves
// 150.80 as the sum of the four receipts.
test('a party of four pays four bills in three ways and leaves a table to clean', async () => {
  const sorry =
    'Drukarka nie przyjęła paragonu, bo skończył się papier. Włóż rolkę i spróbuj znowu.'
  const { screen, table, dialog, button, window, order, session } = await servedTable('1', {
    'pierogi-ruskie': 4,
    riesling: 1,
  })
  await button('Osobne rachunki').click()
  const question = window('1: osobne rachunki dla kilku osób?')
  await question.getByRole('button', { name: 'Osobne rachunki' }).click()

  // Two filters in a row, since the row has to hold both the dish and the note that it is on no
  // bill.
  const unassigned = (text: string) =>
    dialog.getByRole('listitem').filter({ hasText: text }).filter({ hasText: 'Bez rachunku' })
  const bill = (billNo: number) =>
    dialog.getByRole('button', { name: `Rachunek ${billNo} `, exact: false }).first()
  // The first bill exists already, and each further round adds a chair. The new bill has to be the
  // pressed one before a dish is tapped, because the tap hands the dish to it.
  for (const billNo of [1, 2, 3, 4]) {
    if (billNo > 1) await button('Dodaj krzesło').click()
    await expect.element(bill(billNo)).toHaveAttribute('aria-pressed', 'true')
    // Three splits turn four portions into single ones, so the fourth round finds its portion
    // alone and has nothing to split.
    if (billNo < 4) await button(/^Rozdziel pozycję/).click()
    await unassigned('1× Ruskie').first().click()
    await expect.element(bill(billNo)).toHaveTextContent('32,00')
  }
  // Bill 4 is still the picked one, so only the place of the drop can bring the wine to bill 3: 32
  // + 26 = 58.
  await userEvent.dragAndDrop(unassigned('Riesling').getByTitle(/^Dotknij krzesła/), bill(3))
  await expect.element(bill(3)).toHaveTextContent('58,00')
  await expect.element(dialog.getByText('Bez rachunku')).not.toBeInTheDocument()

  // Nobody has said yet how the first guest pays.
  await button('Zamknij rachunek: Rachunek 1').click()
  const checkout = window('Zamknięcie rachunku')
  // Each bill has a region of its own in the checkout, which keeps buttons of the same name apart.
  const part = (billNo: number) => checkout.getByRole('region', { name: `Rachunek ${billNo}` })
  const pay = (billNo: number, name: string) => part(billNo).getByRole('button', { name }).click()
  await expect.element(part(1)).toHaveTextContent('Najpierw wybierz, jak płacą')
  await pay(1, 'Gotówka')
  await pay(1, 'Zamknij rachunek')
  const summary = screen.getByRole('dialog').filter({ hasText: 'Paragon 10' })
  const done = summary.getByRole('button', { name: 'Gotowe' })
  await expect.element(summary).toHaveTextContent(/Rachunek 1.*1× Pierogi ruskie \(K1\).*32,00/)
  await done.click()

  await checkout.getByRole('button', { name: 'Anuluj' }).click()
  // Picks bill 4 on purpose: the coupon below must still go to bill 2, whose method was chosen
  // last.
  await bill(4).click()
  await button('Zamknij wszystko').click()
  // The coupon is for the guest who is about to pay, whoever was picked for the dishes.
  await pay(2, 'Gotówka')
  await checkout.getByRole('button', { name: 'Kupon / nagroda' }).click()
  const coupon = window('Kupon gościa')
  for (let digit = 0; digit < 6; digit++) {
    await coupon.getByRole('button', { name: '1', exact: true }).click()
  }
  await expect.element(coupon).toHaveTextContent('Piątkowa kolacja · −10%')
  await coupon.getByRole('button', { name: 'Zdejmij z rachunku' }).click()
  // Ten per cent off 32,00 is 3,20, which leaves 28,80.
  await expect.element(part(2)).toHaveTextContent('28,80')
  await pay(2, 'Zamknij rachunek')
  await done.click()
  // Neither the next coupon nor the next dish is for a guest who has paid.
  await expect.element(checkout).not.toHaveTextContent('Rachunek 2')

  await pay(3, 'Karta')
  // On a screen this small the message may lie outside the visible part, so the checks below ask
  // for it in view and not merely in the document.
  await page.viewport(360, 740)
  // Refuses one attempt only. The second tap on the same button then goes through without the
  // method being chosen again.
  await simulate('/fault', { path: session, method: 'PATCH', status: 409, error: sorry, times: 1 })
  await pay(3, 'Zamknij rachunek')
  await expect.element(part(3).getByRole('alert')).toBeInViewport({ ratio: 0.95 })
  await expect.element(part(3).getByText(sorry)).toBeInViewport({ ratio: 0.95 })
  await pay(3, 'Zamknij rachunek')
  await done.click()

  await pay(4, 'BLIK')
  const enter = async (code: string) => {
    for (const digit of code) {
      await part(4).getByRole('button', { name: digit, exact: true }).click()
    }
    await pay(4, 'Wyślij do banku')
    await expect.element(part(4)).toHaveTextContent('Potwierdź płatność')
  }
  // After the bank's refusal the same part of the checkout has to take another code.
  await enter('444440')
  await simulate('/bank/fail')
  await expect.element(part(4).getByRole('alert')).toHaveTextContent('Nic nie pobraliśmy')
  await enter('444450')
  await simulate('/bank/settle')

  // The bank's answer ends the last payment, so the checkout closes by itself and no summary has
  // to be confirmed.
  await expect.element(dialog.getByText(/^Wszystko jest rozliczone/)).toBeVisible()
  await expect.element(checkout).not.toBeInTheDocument()
  // The refused print and the failed bank payment have left no receipt of their own.
  expect(await printed()).toEqual([32, 28.8, 58, 32])
  await button('Zamknij stolik').click()
  await expect.element(dialog).not.toBeInTheDocument()
  // 32 + 28.8 + 58 + 32 = 150.8, so the order's total has taken in the coupon.
  expect(await order()).toMatchObject({ status: 'closed', orderTotal: 150.8 })
  await table('Do sprzątnięcia').click()
  await expect.element(table('Wolny')).toBeVisible()
})

test('a receipt comes out once though its answer was lost, and says how the party pays', async () => {
  const { dialog, button, session } = await servedTable('1', { 'rosol-z-kury': 1 })
  await button('Wydaj paragon').click()
  await expect.element(dialog.getByRole('alert')).toHaveTextContent('Najpierw wybierz, jak płacą')
  await button('Karta').click()
  // The request reaches the server and only its answer is lost, so sending it again could print a
  // second receipt.
  await simulate('/fault', { path: `${session}/issue-receipt`, lose: true })
  await button('Wydaj paragon').click()
  // While it is being sent again, the button stays.
  await expect.element(button('Wydaj paragon')).not.toBeInTheDocument()
  await expect.element(dialog.getByText('Paragon wystawiony')).toBeVisible()
  await expect.element(dialog.getByText('Serwer morenty nie odpowiada')).not.toBeInTheDocument()
  // Once a receipt says card, cash can't be chosen any more, while a mixed payment still can.
  await expect.element(button('Gotówka')).toBeDisabled()
  await expect.element(button('Mieszana')).toBeEnabled()
  expect(await printed()).toEqual([22])
  const sent = await requestsTo(`POST ${session}/issue-receipt`)
  // However many attempts were sent, they must share one key, by which a repeat can be told from a
  // new request.
  expect(new Set(sent.map(({ headers }) => headers['idempotency-key'])).size).toBe(1)
})

test('a discount is given once though its answer was lost', async () => {
  const { screen, dialog, button, session } = await servedTable('1', { 'rosol-z-kury': 1 })
  await button('Upust: Rosół z kury').click()
  await screen.getByText('Na przeprosiny').click()
  await simulate('/fault', { path: `${session}/staff-discount`, lose: true })
  await screen.getByRole('button', { name: 'Daj upust' }).click()
  // Amounts are written with non-breaking spaces, which would make the comparison with plain text
  // fail.
  const told = () => notices.value.map(({ text }) => String(text).replaceAll('\u00a0', ' '))
  // The soup costs 22, so half of it is taken off once: 11 is left. A discount booked twice would
  // leave less, and a second notice would lengthen the list.
  await expect.poll(told).toEqual(['Upust naliczony: −11,00 zł'])
  await expect.element(screen.getByRole('dialog', { name: 'Upust' })).not.toBeInTheDocument()
  await expect.element(dialog).toHaveTextContent(/Razem:\s*11,00/)
})

// Ten per cent of 63.75 is 6.375, rounded to 6.38, which makes 70.13 in all.
test('the last payment is taken once and read out before the order closes', async () => {
  await simulate('/charges', { serviceChargePct: 10 })
  const { screen, dialog, button, window, session } = await servedTable('1', {
    'sernik-krakowski': 3,
  })
  await button('Karta').click()
  await button('Pobierz płatność').click()
  const checkout = window('Zamknięcie rachunku')
  await expect.element(checkout).toHaveTextContent(/Rachunek\s*63,75.*Serwis \(10%\)\s*6,38/)
  // Both clicks come before the first answer can settle anything, and still only one request to
  // close may be sent.
  await checkout.getByRole('button', { name: 'Zamknij rachunek' }).dblClick()

  const summary = screen.getByRole('dialog').filter({ hasText: 'Paragon 1047' })
  await expect.element(summary).toHaveTextContent(/Serwis 10%\s*6,38.*Razem\s*70,13/)
  expect(await requestsTo(`PATCH ${session}/close`)).toHaveLength(1)
  // The order stays open behind the summary until the waiter has confirmed it, or the sum would
  // vanish unread.
  await expect.element(dialog).toBeInTheDocument()
  await summary.getByRole('button', { name: 'Gotowe' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(await printed()).toEqual([70.13])
})

test('who takes money that a colleague has just taken reads it, though the order closes', async () => {
  const { dialog, button, window, session } = await servedTable('1', { 'rosol-z-kury': 1 })
  await button('Gotówka').click()
  await button('Pobierz płatność').click()
  // The news that the party has paid comes late.
  liveChannel.disconnect()
  // The colleague's payment goes straight to the server. With the channel cut, this screen still
  // offers a payment that has already been made.
  await apiCall(`${session}/close`, { method: 'PATCH', body: { method: 'card' } })
  await window('Zamknięcie rachunku').getByRole('button', { name: 'Zamknij rachunek' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect
    .poll(() => notices.value.map(({ text }) => text))
    .toEqual([['1', 'To zamówienie jest już zamknięte']])
  // The one receipt is the colleague's; the late attempt must not print another.
  expect(await printed()).toEqual([22])
})

test('whether a payment went through is told as soon as the network is back', async () => {
  const { dialog, button, window, session } = await servedTable('1', { 'rosol-z-kury': 1 })
  await button('Gotówka').click()
  await button('Pobierz płatność').click()
  liveChannel.disconnect()
  // The fault lasts until it is cleared, so the screen can't find out in the meantime whether the
  // payment was booked.
  await simulate('/fault', { path: session, lose: true })
  const checkout = window('Zamknięcie rachunku')
  await checkout.getByRole('button', { name: 'Zamknij rachunek' }).click()
  const inDoubt = checkout.getByText('Serwer morenty nie odpowiada')
  await expect.element(inDoubt).toBeVisible()
  await simulate('/clear')
  liveChannel.connect()
  await expect.poll(() => liveConnected.value).toBe(true)
  // Only a stream that breaks off says afterwards that something may have been missed.
  await simulate('/streams/end')
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.poll(() => notices.value.map(({ text }) => text)).toEqual(['1: Opłacony'])
  // The payment had gone through although its answer was lost, so recovering must not take it
  // again.
  expect(await printed()).toEqual([22])
})

test('how much the guests pay stays on the screen until the payment is through', async () => {
  // The helper is renamed here because the test needs the browser's own window for its fetch.
  const { screen, button, window: dialog, session } = await servedTable('1', { 'rosol-z-kury': 1 })
  await button('Gotówka').click()
  await button('Pobierz płatność').click()
  // The empty function is a placeholder until the promise hands over its resolve, which the test
  // calls later to let the answer through.
  let arrive = () => {}
  const underWay = new Promise<void>((resolve) => (arrive = resolve))
  const send = window.fetch.bind(window)
  // The real request is sent at once and only the answer to the closing is held back, so the
  // server has booked the payment while the screen still waits.
  const network = vi.spyOn(window, 'fetch').mockImplementation(async (...request) => {
    const answer = await send(...request)
    if (String(request[0]).endsWith(`${session}/close`)) await underWay
    return answer
  })
  // Registered right after the replacement, so fetch is restored even when a later check fails.
  onTestFinished(() => network.mockRestore())
  const orderRead = async () => (await requestsTo(`GET ${session}/order`)).length
  const boardRead = async () => (await requestsTo('GET /sessions/floor')).length
  const before = { order: await orderRead(), board: await boardRead() }
  await dialog('Zamknięcie rachunku').getByRole('button', { name: 'Zamknij rachunek' }).click()
  // Everybody hears that the party has paid; only this waiter still waits for the receipts.
  await expect.poll(boardRead).toBeGreaterThan(before.board)
  // The rise in board reads proves that the news has arrived. The order must not have been read
  // again by then, as the sum would change under the waiter's eyes.
  expect(await orderRead()).toBe(before.order)
  await expect.element(dialog('Zamknięcie rachunku')).toHaveTextContent(/Razem\s*22,00/)
  arrive()
  await expect.element(screen.getByText(/^Paragon 10/)).toBeVisible()
})

test('who takes money and gets no answer reads that it is booked, though the order closes', async () => {
  const { dialog, button, window, session } = await servedTable('1', { 'rosol-z-kury': 1 })
  await button('Gotówka').click()
  await button('Pobierz płatność').click()
  // Only the closing request is cut off; other requests still get answers, from which the screen
  // can learn that the party has paid.
  await simulate('/fault', { path: `${session}/close`, method: 'PATCH', lose: true })
  await window('Zamknięcie rachunku').getByRole('button', { name: 'Zamknij rachunek' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.poll(() => notices.value.map(({ text }) => text)).toEqual(['1: Opłacony'])
  expect(await printed()).toEqual([22])
})

test('while the bank asks the guest, nobody else pays, and a late "yes" settles the table', async () => {
  const { dialog, button, window } = await servedTable('1', { 'rosol-z-kury': 1 })
  await button('BLIK').click()
  await button('Pobierz płatność').click()
  const checkout = window('Zamknięcie rachunku')
  for (let digit = 0; digit < 6; digit++) {
    await checkout.getByRole('button', { name: '0', exact: true }).click()
  }
  await checkout.getByRole('button', { name: 'Wyślij do banku' }).click()
  await expect.element(checkout.getByText(/^Potwierdź płatność/)).toBeVisible()

  // Choosing another method is possible while the bank waits, but paying by it has to be refused,
  // or the guests might pay twice.
  await checkout.getByRole('button', { name: 'Gotówka' }).click()
  await checkout.getByRole('button', { name: 'Zamknij rachunek' }).click()
  await expect.element(checkout.getByRole('alert')).toHaveTextContent(/^Potwierdź płatność/)
  await simulate('/bank/settle')
  await simulate('/bank/settle')
  await expect.element(dialog.getByText(/^Wszystko jest rozliczone/)).toBeVisible()
  await expect.element(checkout).not.toBeInTheDocument()
  // The refusal shown for the cash attempt must not linger once the table is settled.
  expect(dialog.getByRole('alert').elements()).toEqual([])
  expect(await printed()).toEqual([22])
})

test('dishes stay under the finger while they are handed to a guest, and then stand by guests', async () => {
  const dishes = { 'rosol-z-kury': 1, 'zurek-na-zakwasie': 1, 'pierogi-ruskie': 1 }
  const { dialog, button, window } = await servedTable('1', dishes)
  await button('Osobne rachunki').click()
  const question = window('1: osobne rachunki dla kilku osób?')
  await question.getByRole('button', { name: 'Osobne rachunki' }).click()
  // Only rows that can still be handed to a chair count. The pattern takes the first word after
  // the quantity, so "1× Rosół z kury" gives "Rosół".
  const rows = () =>
    dialog
      .getByRole('listitem')
      .filter({ has: page.getByTitle(/^Dotknij krzesła/) })
      .elements()
      .map((row) => /1× (\S+)/.exec(row.textContent)?.[1])
  await expect.poll(rows).toHaveLength(3)
  const before = rows()
  // The last row is the one whose move would show: with a, b, c, tapping c must leave a, b, c, and
  // the added chair then makes it c, a, b.
  const last = before.at(-1) ?? ''

  await dialog.getByRole('listitem').filter({ hasText: last }).click()
  await expect.element(button(`Zamknij rachunek: Rachunek 1`)).toBeVisible()
  expect(rows()).toEqual(before)
  await button('Dodaj krzesło').click()
  await expect.poll(rows).toEqual([last, ...before.slice(0, -1)])
})

test('an impatient second tap adds no chair that nobody sits on', async () => {
  const { dialog, button, window, order } = await servedTable('1', { 'rosol-z-kury': 1 })
  await button('Osobne rachunki').click()
  const question = window('1: osobne rachunki dla kilku osób?')
  await question.getByRole('button', { name: 'Osobne rachunki' }).click()
  await button('Dodaj krzesło').click()
  await expect.element(dialog.getByText('Rachunek 2', { exact: true })).toBeVisible()
  // From within the page: the finger is quick, however busy the machine is.
  const { left, top } = button('Dodaj krzesło').element().getBoundingClientRect()
  // Asks the page what lies under that point, as a finger would hit it, so anything that covers
  // the button receives the tap instead.
  const hit = document.elementFromPoint(left + 9, top + 9)
  hit?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  // Waits until the button has finished loading, so that a second chair, had one been asked for,
  // would be counted below.
  await expect.element(button('Dodaj krzesło')).not.toHaveClass('v-btn--loading')
  expect((await order()).splitCount).toBe(2)
})

test('a bill has the name that was typed, whatever is in it', async () => {
  // In a replacement text "$&" stands for the matched part, and the rest would act as markup if it
  // were inserted as HTML. Both have to come out as typed.
  const name = '$& </script><b>'
  const { dialog, button, window } = await servedTable('1', { 'rosol-z-kury': 1 })
  await button('Osobne rachunki').click()
  const question = window('1: osobne rachunki dla kilku osób?')
  await question.getByRole('button', { name: 'Osobne rachunki' }).click()
  await button(/^Nazwa rachunku/).click()
  const naming = window('Nazwa rachunku')
  await naming.getByRole('textbox').fill(name)
  await naming.getByRole('button', { name: 'Zapisz' }).click()
  // A bill without dishes offers nothing to close; the button appears once the soup has been
  // handed to it.
  await expect.element(button(`Zamknij rachunek: ${name}`)).not.toBeInTheDocument()
  await dialog.getByRole('listitem').filter({ hasText: 'Rosół' }).click()
  await button(`Zamknij rachunek: ${name}`).click()
  await expect.element(window('Zamknięcie rachunku')).toHaveTextContent(name)
})

test('a venue with a separate till gets a list to punch, and asks nobody how they pay', async () => {
  await simulate('/channels', { fiscalMode: 'plu' })
  // Drops what is known of the venue's channels, so that the changed mode is read before the board
  // is rendered.
  resetVenueChannels()
  const { button, window, session } = await servedTable('1', { 'rosol-z-kury': 2 })
  await expect.element(button('Karta')).not.toBeInTheDocument()
  await button('Kody na kasę').click()
  const sheet = window('Kody na kasę')
  // Two soups at 22 make 44,00.
  await expect.element(sheet).toHaveTextContent(/2\*\s*9\s*44,00/)
  await sheet.getByRole('button', { name: 'Zamknij' }).click()
  await button('Kody na kasę').click()
  await expect.element(sheet).toBeVisible()
  const sent = await requestsTo(`POST ${session}/issue-receipt`)
  // Opening the list a second time sends no second request, and the empty body shows that no way
  // of payment was sent along.
  expect(sent.map(({ body }) => body)).toEqual([{}])
})
