/*
 * Drives the order dialog in a browser against a simulated server, and compares what the waiter
 * sees with what the server holds afterwards. A test calls openOrder, which seats a party, mounts
 * the dialog under a small parent and hands back locators and helpers. Clicks go through the
 * dialog, while apiCall plays the kitchen, a colleague or the store room behind its back. Faults
 * set with simulate delay, lose or replace answers until they are used up or cleared. The server's
 * world, the notices and the live channel are shared by the tests, so they are put back before
 * each one.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import NoticeHost from '@/components/notices/NoticeHost.vue'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import type { FloorRoom, TableState } from '@/floor/records'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import OrderDialog from './WaiterOrderDialog.vue'
import type { SessionOrder } from './records'

// The old channel is closed before the world is reset, so that it doesn't live on into the next
// test. The notices and sessionStorage outlive a test as well, and a leftover notice would break
// the tests that compare the whole list.
beforeEach(async () => {
  liveChannel.disconnect()
  await simulate('/reset')
  notices.value = []
  sessionStorage.clear()
  await signInAs('waiter')
  liveChannel.connect()
  // Several tests change something on the server and wait for the open dialog to show it. Without
  // a live connection at the start, such a change could be missed.
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
})
afterAll(() => liveChannel.disconnect())

async function tables(): Promise<TableState[]> {
  // A failed request and an empty list end the same way: the three room ids below are asked
  // instead.
  const rooms = await apiCall<FloorRoom[]>('/venue/my-workplace').catch(() => [])
  const ids = rooms.length ? rooms.map(({ id }) => id) : ['sala', 'kominkowa', 'taras']
  const floors = ids.map((roomId) =>
    apiCall<TableState[]>('/sessions/floor', { query: { roomId } }),
  )
  return (await Promise.all(floors)).flat()
}

/** Seats guests at a table, if nobody sits there, and opens their order as the board does. */
async function openOrder(label: string) {
  // This is a snapshot from before the party is seated. A table that was free therefore still
  // counts as free in it, and is among freeTables.
  const all = await tables()
  const table = all.find((one) => one.label === label)
  const { id: sessionId } = await apiCall<{ id: string }>('/sessions/open', {
    method: 'POST',
    body: { tableId: table?.id },
  })
  // Kept in a ref so that goOnTo can switch the mounted dialog to another party without mounting
  // it again.
  const shownSession = ref(sessionId)
  const freeTables = all
    .filter(({ status }) => status === 'free')
    .map(({ id, label: name }) => ({ id, label: name, roomName: 'Sala' }))
  // The dialog is mounted closed and opened afterwards, so it sees modelValue go from false to
  // true.
  const open = ref(false)
  const changed = vi.fn()
  // The inner function reads the refs whenever it renders, so a new session or open state reaches
  // the dialog as a prop. The table and its label are fixed: after goOnTo the title still bears
  // the first label, and the dialog locator goes on matching.
  const board = defineComponent(
    () => () =>
      h(OrderDialog, {
        sessionId: shownSession.value,
        table,
        tableLabel: label,
        freeTables,
        modelValue: open.value,
        'onUpdate:modelValue': (next: boolean) => (open.value = next),
        onChanged: changed,
      }),
  )
  const screen = await renderScreen(board)
  open.value = true
  // A locator looks for its element when it is used, so these can be made before the dialogs are
  // on the page.
  const dialog = screen.getByRole('dialog', { name: `Zamówienie · ${label}` })
  return {
    open,
    changed,
    dialog,
    review: screen.getByRole('dialog', { name: 'Potwierdź zamówienie' }),
    question: (name: string) => screen.getByRole('dialog', { name }),
    button: (name: string | RegExp, options = {}) =>
      dialog.getByRole('button', { name, ...options }),
    line: (text: string | RegExp) => dialog.getByRole('listitem').filter({ hasText: text }),
    // Asks the server and not the screen. It stays with the first party, even after goOnTo.
    order: () => apiCall<SessionOrder>(`/sessions/${sessionId}/order`),
    sessionId,
    /** The same dialog, opened for another party. */
    goOnTo(other: string) {
      // The session comes from the snapshot, so the other table must have had guests before
      // openOrder was called.
      const next = all.find((one) => one.label === other)
      shownSession.value = next?.sessionId ?? ''
      open.value = true
    },
  }
}

/**
 * A notice's text is either one string or a list of lines, which is why some tests expect nested
 * arrays.
 */
function told() {
  return notices.value.map(({ text }) => text)
}

test('a waiter orders, sends, corrects and serves', async () => {
  const { dialog, review, button, line, order, question, changed } = await openOrder('1')
  await button('ZUPY').click()
  await button('Więcej: Żurek na zakwasie').click()
  await button('Więcej: Żurek na zakwasie').click()
  await button('DESERY').click()
  await button('Więcej: Szarlotka na ciepło').click()
  // The server's price: sweets cost less this week.
  await expect.element(button(/^Złóż zamówienie/)).toHaveTextContent(/· \d+ · 78,10/)

  await button(/^Złóż zamówienie/).click()
  await review.getByRole('button', { name: 'Uwaga do dania: Żurek na zakwasie' }).click()
  await review.getByPlaceholder(/bez cebuli/).fill('bez jajka')
  await review.getByRole('button', { name: 'Porcja' }).first().click()
  await review.getByRole('radio', { name: '½ 14,00 zł' }).click()
  await review.getByRole('button', { name: 'Opóźnij' }).click()
  await review.getByRole('button', { name: '20 min' }).click()
  // Half a portion costs 14.00, so two make 28.00, and 22.10 for the cake gives 50.10. Before, two
  // whole soups at 28.00 and the same cake made 78.10.
  await expect.element(review.getByText('50,10')).toBeVisible()
  await review.getByRole('button', { name: 'Złóż zamówienie' }).click()

  await expect.element(line('2× Żurek')).toHaveTextContent('½')
  await expect.poll(told).toEqual(['Dodano do zamówienia'])
  // The lines come back in the order in which the dishes were chosen, soup first.
  const [soup, cake] = (await order()).items
  expect(soup).toMatchObject({ qty: 2, note: 'bez jajka', delayMinutes: 20 })
  expect(changed).toHaveBeenCalled()

  await button('Koryguj: Szarlotka na ciepło').click()
  await question('Korekta pozycji').getByRole('button', { name: 'Koryguj' }).click()
  await expect.element(button('Koryguj: Szarlotka na ciepło')).not.toBeInTheDocument()

  // The test plays the cook here. The click below waits until the dialog has heard of it and
  // offers to serve the soup.
  await apiCall(`/station/items/${soup?.id}/ready`, { method: 'PATCH' })
  await button('Doniesiono: Żurek na zakwasie').click()
  await expect.element(line('2× Żurek')).toHaveTextContent('Doniesione')
  await expect.element(dialog.getByText('28,00 zł').first()).toBeVisible()
  expect((await order()).items.map(({ status }) => status)).toEqual(['served', 'cancelled'])
  // This copy was read before the correction, so it holds the status from which the cake went
  // straight to cancelled, with no question to the kitchen.
  expect(cake?.status).toBe('new')
})

test('the word that an order is sent lies on no button at the foot', async () => {
  // openOrder mounts the dialog alone, so the notices need a host of their own to be seen.
  await renderScreen(NoticeHost)
  const { dialog, review, button } = await openOrder('1')
  await button('ZUPY').click()
  await button('Więcej: Żurek na zakwasie').click()
  await button(/^Złóż zamówienie/).click()
  await review.getByRole('button', { name: 'Złóż zamówienie' }).click()
  const notice = page.getByRole('status').filter({ hasText: 'Dodano do zamówienia' })
  await expect.element(notice).toBeVisible()
  await expect.element(review).not.toBeInTheDocument()
  // A button counts as covered when its centre lies inside the notice. One at y 500 that is 40
  // high has its centre at 520: a notice that starts at 530 overlaps its lower edge but isn't
  // counted, while one that starts at 510 is.
  const covered = () => {
    const { top, bottom, left, right } = notice.element().getBoundingClientRect()
    return dialog
      .getByRole('button')
      .elements()
      .filter((one) => {
        if (!one.closest('[data-foot]')) return false
        const box = one.getBoundingClientRect()
        const [x, y] = [box.x + box.width / 2, box.y + box.height / 2]
        return x > left && x < right && y > top && y < bottom
      })
      .map(({ textContent }) => textContent)
  }
  // The buttons that it makes room for appear as the dialog above them goes.
  await expect.poll(covered).toEqual([])
  // Without this, a notice at the top of the window would pass the check above without having made
  // room for anything.
  expect(notice.element().getBoundingClientRect().bottom).toBeGreaterThan(innerHeight / 2)
})

test('on a phone that lies on its side the order can be read above its buttons', async () => {
  // The window outlives the test, so its size is read first and given back in the finally block,
  // even when an expectation fails.
  const { innerWidth: width, innerHeight: height } = window
  await page.viewport(740, 360)
  try {
    const { line } = await openOrder('4')
    const dish = line(/Jasne/).first()
    await expect.element(dish).toBeVisible()
    // Being visible isn't enough, as that also holds for a line that is scrolled out of sight. At
    // least half of it must be within the window.
    await expect.element(dish).toBeInViewport({ ratio: 0.5 })
  } finally {
    await page.viewport(width, height)
  }
})

test('an order whose answer was lost is ordered once', async () => {
  const { review, button, line, order, sessionId } = await openOrder('1')
  await button('ZUPY').click()
  await button('Więcej: Rosół z kury').click()
  // The fault is set after the party is seated, because its path needs the session's id, and
  // before the order is sent.
  await simulate('/fault', { path: `/sessions/${sessionId}/order`, method: 'POST', lose: true })
  await button(/^Złóż zamówienie/).click()
  // Once the table has an order, the button says "add".
  const send = review.getByRole('button', { name: /zamówieni/ })
  await send.click()
  await expect.element(review.getByRole('alert')).toHaveTextContent('nie odpowiada')
  // With the fault gone, the same button sends the order again, and this time the answer arrives.
  await simulate('/clear')
  await send.click()

  await expect.element(review).not.toBeInTheDocument()
  await expect.element(line('1× Rosół')).toBeVisible()
  expect((await order()).items).toHaveLength(1)
  const sent = await requestsTo(`POST /sessions/${sessionId}/order`)
  // Both attempts must bear the same key. Two different keys would make the set's size 2, and no
  // recorded request would make it 0.
  expect(new Set(sent.map(({ headers }) => headers['idempotency-key'])).size).toBe(1)
})

test('what is added after a lost answer is ordered beside it, and nothing twice', async () => {
  const { review, button, dialog, order, sessionId } = await openOrder('1')
  // A dish can be offered by more than one button, and a click needs a single match.
  const more = (dish: string) => button(`Więcej: ${dish}`).first()
  await button('ZUPY').click()
  await more('Rosół z kury').click()
  await simulate('/fault', { path: `/sessions/${sessionId}/order`, method: 'POST', lose: true })
  await button(/^Złóż zamówienie/).click()
  const send = review.getByRole('button', { name: /zamówieni/ })
  await send.click()
  await expect.element(review.getByText(/nic się nie podwoi/)).toBeVisible()
  await simulate('/clear')

  // As the next page finds it, if this one is loaded anew.
  await renderScreen(OrderDialog, { props: { sessionId: '', modelValue: false } })
  const doubt = '1: Nie wiemy, czy kuchnia dostała te pozycje. Sprawdź to w zamówieniu.'
  // The whole list is compared, so exactly one notice may be there. Its first line names the table
  // and the doubt, its second the dish.
  await vi.waitFor(() => expect(told()).toEqual([[doubt, '1× Rosół z kury']]))

  await review.getByRole('button', { name: 'Popraw' }).click()
  await expect.element(dialog.getByText(/nic się nie podwoi/)).toBeVisible()
  // The soup may be on the stove already.
  await button('Mniej: Rosół z kury').first().click()
  await more('Rosół z kury').click()
  await more('Żurek na zakwasie').click()
  // Either wording will do, as the label depends on whether the dialog knows yet that the table
  // has an order.
  await button(/^(Złóż|Dodaj do) zamówieni/).click()
  await send.click()
  await expect.element(review).not.toBeInTheDocument()
  // The first soup is the one in doubt, which the tap on "Mniej" could not take back. The second
  // was added afterwards and stays a line of its own: a single line of 2 would mean that the two
  // were merged, and a lone soup that one was lost.
  const lines = (await order()).items.map(({ qty, name }) => `${qty} ${name}`)
  expect(lines).toEqual(['1 Rosół z kury', '1 Rosół z kury', '1 Żurek na zakwasie'])
})

test('what a guest ordered from afar is cooked once the waiter lets it in', async () => {
  const { dialog, button, line, order } = await openOrder('10')
  await expect.element(line('Tatar').first()).toHaveTextContent('~1,2 km stąd')
  await expect.element(dialog.getByText('Zamówienie do potwierdzenia')).toBeVisible()
  // What the stock doesn't cover is let in or corrected, never rejected unseen.
  await expect.element(dialog.getByRole('button', { name: 'Odrzuć' })).toHaveLength(1)

  // Names match by part unless told otherwise, so exact keeps longer labels that contain this word
  // out.
  await button('Wpuść', { exact: true }).click()
  await expect.element(dialog.getByText('Magazyn nie pokrywa tego zamówienia')).toBeVisible()
  await expect.poll(told).toEqual(['Zamówienie wpuszczone do kuchni'])
  // Letting the order in moves one line on to the kitchen as new. The one that the stock doesn't
  // cover stays pending_confirm, and the dish served earlier is untouched.
  const states = (await order()).items.map(({ status }) => status)
  expect(states).toEqual(['served', 'pending_confirm', 'new'])
})

test('a dish on the stove is cancelled when its cook agrees', async () => {
  const { button, line, question, order } = await openOrder('4')
  await button('Koryguj: Kotlet schabowy').click()
  const correction = question('Korekta pozycji')
  await correction.getByRole('textbox').fill('Goście się rozmyślili')
  await correction.getByRole('button', { name: 'Koryguj' }).click()
  // Unlike a dish that is still new, this one stays on the order until the kitchen has answered.
  await expect.element(line('1× Schabowy')).toHaveTextContent('Czeka na zgodę kuchni')
  await expect.poll(told).toEqual(['Kuchnia musi się zgodzić — pytanie jest już na jej ekranie.'])

  const asked = (await order()).items.find(({ cancelState }) => cancelState === 'pending')
  // The test answers in the cook's place. The dialog stays open and has to show the decision
  // without a click.
  const decision = { method: 'PATCH', body: { approve: true } }
  await apiCall(`/station/items/${asked?.id}/cancel-decision`, decision)
  await expect.element(line('1× Schabowy')).toHaveTextContent('Goście się rozmyślili')
  await expect.element(button('Koryguj: Kotlet schabowy')).not.toBeInTheDocument()
})

test('the late answer to one correction leaves the next one alone', async () => {
  const { button, question } = await openOrder('4')
  const correction = question('Korekta pozycji')
  await button('Koryguj: Piwo jasne z beczki').click()
  // A minute is far longer than the steps below take, so the beer's correction is still unanswered
  // while the next one is being written.
  await simulate('/fault', { path: '/station/items/', method: 'PATCH', delay: 60_000 })
  await correction.getByRole('button', { name: 'Koryguj' }).click()
  await correction.getByRole('button', { name: 'Anuluj' }).click()
  await button('Koryguj: Kotlet schabowy').click()
  await correction.getByRole('textbox').fill('za słony')
  await simulate('/clear')
  // The beer's button goes once its correction has come through. Waiting for that first matters:
  // the text checked below has then outlived the late answer.
  await expect.element(button('Koryguj: Piwo jasne z beczki')).not.toBeInTheDocument()
  await expect.element(correction.getByRole('textbox')).toHaveValue('za słony')
})

test('what is thrown away is off the open menu at once', async () => {
  const { dialog, button } = await openOrder('1')
  await button('DANIA GŁÓWNE').click()
  // Narrowed to the dish's row in the menu, because the duck also stands among the frequent
  // dishes.
  const duck = dialog.getByRole('listitem').filter({ hasText: 'Kaczka z jabłkami' })
  await expect.element(duck.getByRole('button', { name: /^Więcej/ })).toBeEnabled()

  const loss = { targetKind: 'menu_item', targetId: 'kaczka-z-jablkami', quantity: 3 }
  const body = { ...loss, type: 'waste', comment: 'Przypalone' }
  // The loss is reported past the dialog, so the open menu must learn of it by itself.
  await apiCall('/writeoffs', { method: 'POST', body })
  await expect.element(duck).toHaveTextContent('Chwilowo niedostępne')
  // Among the frequent dishes it keeps its place: the next one must not slip under the finger.
  await expect.element(button('Kaczka', { exact: true })).toBeDisabled()
})

test('waste needs a reason', async () => {
  const { button, question } = await openOrder('4')
  await button('Storno: Rosół z kury').click()
  const correction = question('Korekta pozycji')
  await correction.getByRole('checkbox').click()
  await correction.getByRole('button', { name: 'Koryguj' }).click()
  await expect.element(correction.getByRole('alert')).toHaveTextContent('Podaj powód')
  // The alert alone could also come from a refusal by the server. No recorded request shows that
  // the dialog stopped it.
  expect(await requestsTo('PATCH /station/items')).toEqual([])
})

test('a dish that its cook finishes while it is being taken back can be waste', async () => {
  const { button, question, order } = await openOrder('4')
  const dish = (await order()).items.find(({ name }) => name === 'Kotlet schabowy')
  await button('Koryguj: Kotlet schabowy').click()
  const waste = question('Korekta pozycji').getByRole('checkbox')
  // The correction must be on the screen first; otherwise the missing checkbox below would prove
  // nothing.
  await expect.element(question('Korekta pozycji')).toBeVisible()
  await expect.element(waste).not.toBeInTheDocument()
  await apiCall(`/station/items/${dish?.id}/ready`, { method: 'PATCH' })
  await expect.element(waste).toBeVisible()
})

test('an order that was read before the newest one never comes back', async () => {
  const { line, order, sessionId } = await openOrder('1')
  const path = `/sessions/${sessionId}/order`
  // Read before the fault is set, since the fault answers a single GET and this one would use it
  // up.
  const before = await order()
  // Both faults last 500 ms, and the second starts later. If the old order is asked for at 0 it
  // arrives at 500; if the frequent dishes are asked for at 200 they arrive at 700, when the old
  // order has had its chance to do harm.
  const late = { method: 'GET', times: 1, delay: 500 }
  await simulate('/fault', { ...late, path, status: 200, data: before })
  const { length: asked } = await requestsTo(`GET ${path}`)
  await simulate('/event', { type: 'session.changed' })
  // The dialog's slow request must be under way before the soup is ordered. Otherwise the old
  // answer might not be the later one, and there would be no race to test.
  await expect.poll(async () => (await requestsTo(`GET ${path}`)).length).toBeGreaterThan(asked)

  const soup = { menuItemId: 'rosol-z-kury', qty: 1 }
  await apiCall(path, { method: 'POST', body: { lines: [soup] } })
  await expect.element(line('1× Rosół')).toBeVisible()
  // By the time this one is answered, the late one is too.
  await simulate('/fault', { ...late, path: '/menu/frequent' })
  await apiCall('/menu/frequent')
  await expect.element(line('1× Rosół')).toBeVisible()
})

test('nothing can be done about an order that could not be read, until the server is back', async () => {
  // The session's id is needed before the dialog opens, so that its very first read already fails.
  const table = (await tables()).find(({ label }) => label === '4')
  await simulate('/fault', { path: `/sessions/${table?.sessionId}/order`, lose: true })
  const { dialog, button } = await openOrder('4')
  await expect.element(dialog.getByText(/nie odpowiada/)).toBeVisible()
  // An unread order must not pass for an empty one, for which the dialog offers to release the
  // table. The error is awaited first, so this isn't checked while the order is still loading.
  await expect.element(button('Zwolnij stolik')).not.toBeInTheDocument()
  await simulate('/clear')
  // Nobody taps anything to try again: once the streams have ended, the order has to come back by
  // itself.
  await simulate('/streams/end')
  await expect.element(button('Koryguj: Kotlet schabowy')).toBeVisible()
  await expect.element(dialog.getByText(/nie odpowiada/)).not.toBeInTheDocument()
})

test('nothing that was not sent is lost without a word', async () => {
  const { open, button, question, changed } = await openOrder('1')
  await button('ZUPY').click()
  await button('Więcej: Rosół z kury').click()
  await button('Schowaj').click()
  const discard = question('Odrzucić pozycje, które nie zostały jeszcze wysłane?')
  await discard.getByRole('button', { name: 'Anuluj' }).click()
  // Saying no to the question keeps both the dialog and the draft.
  expect(open.value).toBe(true)
  // A live change leaves the draft as it is.
  await simulate('/guest/call', { table: '1' })
  await expect.element(button(/^Złóż zamówienie/)).toHaveTextContent('· 1 · 22,00')

  // With the only dish taken out there is nothing left to lose, so the table can be released
  // without the question.
  await button('Mniej: Rosół z kury').click()
  await button('Zwolnij stolik').click()
  await vi.waitFor(() => expect(open.value).toBe(false))
  expect(changed).toHaveBeenCalled()
})

test('what was chosen for a table that a colleague releases is told', async () => {
  const { open, button, sessionId } = await openOrder('1')
  await button('ZUPY').click()
  await button('Więcej: Rosół z kury').click()
  await apiCall(`/sessions/${sessionId}/cancel`, { method: 'PATCH', body: {} })
  await vi.waitFor(() => expect(open.value).toBe(false))
  await vi.waitFor(() =>
    expect(told()).toEqual([['1: Tego zlecenia już nie ma.', '1× Rosół z kury']]),
  )
})

test('what was chosen when the page was loaded anew, or the session ended, is told', async () => {
  const { button } = await openOrder('1')
  await button('ZUPY').click()
  await button('Więcej: Rosół z kury').click()
  // As the next page finds it.
  await renderScreen(OrderDialog, { props: { sessionId: '', modelValue: false } })
  // These dishes were never sent, so the waiter is told to choose them again. After a lost answer
  // the notice speaks of doubt instead.
  const reason = '1: Tych pozycji nie wysłano. Wybierz je jeszcze raz.'
  await vi.waitFor(() => expect(told()).toEqual([[reason, '1× Rosół z kury']]))
})

test('an order for more than there is says how many are left of what', async () => {
  const { button, review, sessionId } = await openOrder('1')
  await button('ZUPY').click()
  await button('Więcej: Rosół z kury').click()
  await button(/^Złóż zamówienie/).click()
  const soup = { menuItemId: 'rosol-z-kury', name: 'Rosół z kury', left: 1 }
  const data = { names: [soup.name], dishes: [soup] }
  const path = `/sessions/${sessionId}/order`
  const error = 'ORDER_ITEM_GONE'
  // The refusal is made up whole, so the simulated stock plays no part: what is tested is how the
  // dialog turns a left of 1 into words.
  await simulate('/fault', { method: 'POST', path, status: 409, error, data })
  await review.getByRole('button', { name: 'Złóż zamówienie' }).click()
  await expect.element(review.getByRole('alert')).toHaveTextContent('Rosół z kury: Została tylko 1')
})

test('a party whose order was taken back leaves with a reason', async () => {
  const { open, button, question, order, sessionId } = await openOrder('1')
  const soup = { menuItemId: 'rosol-z-kury', qty: 1 }
  await apiCall(`/sessions/${sessionId}/order`, { method: 'POST', body: { lines: [soup] } })
  const [line] = (await order()).items
  // The order now holds one cancelled line. It isn't empty, so the party can't just be released as
  // one that ordered nothing.
  await apiCall(`/station/items/${line?.id}/cancel`, { method: 'PATCH' })
  await button('Anuluj zlecenie').click()
  const asked = question('Anuluj zlecenie')
  const confirm = asked.getByRole('button', { name: 'Anuluj zlecenie' })
  // The button stays disabled until a reason is written.
  await expect.element(confirm).toBeDisabled()
  await asked.getByRole('textbox').fill('Spieszą się na pociąg')
  await confirm.click()
  await vi.waitFor(() => expect(open.value).toBe(false))
  expect((await order()).status).toBe('cancelled')
})

test('what is done for one party does nothing to the next', async () => {
  const { open, button, line, review, goOnTo, changed, sessionId } = await openOrder('1')
  await button('ZUPY').click()
  await button('Więcej: Rosół z kury').click()
  await button(/^Złóż zamówienie/).click()
  await review.getByRole('button', { name: 'Opóźnij' }).click()
  await review.getByRole('button', { name: '20 min' }).click()
  await review.getByRole('button', { name: 'Popraw' }).click()
  // The release takes a second to be answered, which leaves time to close the dialog and open it
  // for the other party.
  await simulate('/fault', { path: `/sessions/${sessionId}/cancel`, delay: 1000, times: 1 })
  await button('Zwolnij stolik').click()
  open.value = false
  await expect.element(button('Schowaj')).not.toBeInTheDocument()

  goOnTo('4')
  await expect.element(line('1× Schabowy')).toBeVisible()
  await button('Dodatkowe zamówienie').click()
  await button('ZUPY').click()
  await button('Więcej: Rosół z kury').click()
  await button(/^Dodaj do zamówienia/).click()
  // The pattern is anchored at both ends, so a "20 min" left over from the first party's draft
  // would fail it.
  await expect
    .element(review.getByRole('button', { name: 'Opóźnij' }))
    .toHaveTextContent(/^Opóźnij$/)
  // This is the late answer to the first party's release. The board hears of it, but the dialog
  // must stay open, as it now shows somebody else.
  await vi.waitFor(() => expect(changed).toHaveBeenCalled())
  expect(open.value).toBe(true)
})

test('a quantity that nobody eats is asked about first', async () => {
  const { button, review, question, order } = await openOrder('T2')
  await button('ZUPY').click()
  for (let soups = 0; soups < 7; soups++) await button('Więcej: Rosół z kury').click()
  await button(/^Złóż zamówienie/).click()
  await review.getByRole('button', { name: 'Złóż zamówienie' }).click()
  const sure = question('Czy na pewno tyle?')
  await expect.element(sure).toHaveTextContent('7 × Rosół z kury')
  await expect.element(sure).toHaveTextContent('Ten stolik ma 2 miejsca')
  // Up to the yes nothing has gone to the server: the question comes before the request.
  expect((await order()).items).toEqual([])
  await sure.getByRole('button', { name: 'Tak, zamawiam' }).click()
  await expect.element(sure).not.toBeInTheDocument()
  // One line of 7, not seven lines of 1. It is polled because the question may close before the
  // order is stored.
  await expect.poll(async () => (await order()).items).toMatchObject([{ qty: 7 }])
})
