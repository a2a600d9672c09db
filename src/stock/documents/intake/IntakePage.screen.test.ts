/*
 * Drives the intake screen in a browser against a simulated server, finding things by the Polish
 * labels that people see. Tests that start on the page open it for one kind of document, fill it
 * by text or files, save, and then look both at the screen and at the requests the server got.
 * Those about amending book a document through the API first and show only its form. Faults make a
 * path lose its answer, delay it or refuse, and hold until they are cleared or the next test
 * resets the server.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { apiCall } from '@/core/api/client'
import { renderScreen, signInAs } from '../../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../../tests/screens/world'
import type { StockProduct } from '../../records'
import type { PurchaseDocument, PurchaseDocumentInput } from '../records'
import IntakeForm from './IntakeForm.vue'
import IntakePage from './IntakePage.vue'
import { useIntakeGoods } from './lines/useIntakeGoods'

beforeEach(() => simulate('/reset'))

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
const field = (name: string) => page.getByRole('textbox', { name, exact: true })
const save = button('Zapisz dokument')

/**
 * Bodies of the bookings alone, oldest first. Readings are posted to paths below the same one,
 * such as `/market-intake/receipt-parse`, so the exact path has to be compared.
 */
async function sent(): Promise<PurchaseDocumentInput[]> {
  const requests = await requestsTo('POST /market-intake')
  const bookings = requests.filter(({ path }) => path === '/market-intake')
  return bookings.map(({ body }) => body as PurchaseDocumentInput)
}

/**
 * Without a mode the page falls back to a purchase without papers, the kind `internal`.
 */
const open = (mode = '') =>
  renderScreen(IntakePage, { as: 'supply', path: `/market-intake?mode=${mode}` })

/** A picture of one dot: nobody reads it here. */
const dot = Uint8Array.from(
  atob(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  ),
  (letter) => letter.charCodeAt(0),
)

/**
 * Uploads into the second file input of the page. The content follows the name: xml files hold an
 * empty `Faktura` element, the others the dot. All of them, pdf and xml too, carry the type
 * image/png.
 */
async function choose(...names: string[]) {
  const input = document.querySelectorAll<HTMLInputElement>('input[type=file]').item(1)
  const files = names.map(
    (name) => new File([name.endsWith('xml') ? '<Faktura/>' : dot], name, { type: 'image/png' }),
  )
  await userEvent.upload(input, files)
}

test('what was bought on the market is told, and goes on stock once although nobody answers', async () => {
  await open()
  await field('Dowód wewnętrzny').fill('500 mililitr oliwy za 20 zł')
  await button('Rozpoznaj').click()
  await expect.element(page.getByText('na stan: 0,5 l')).toBeVisible()
  await button('Wczoraj').click()

  // The answer gets lost, so the form can't know whether the document was booked, and `bookOnce`
  // keeps the body as unanswered.
  await simulate('/fault', { path: '/market-intake', method: 'POST', lose: true })
  await save.click()
  await expect.element(page.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  // Corrected meanwhile, it is still the same purchase.
  await field('Gdzie kupiono').fill('Targ')
  // The place differs from the unanswered body, but the filling is the same. So the old body is
  // sent again to learn its document, that one is deleted, and only then the corrected one is
  // booked: hence exactly one DELETE below.
  await save.click()
  await expect.element(page.getByRole('alert').getByText('Dowód wewnętrzny nr 3')).toBeVisible()
  await expect.element(save).not.toBeInTheDocument()
  const withdrawn = await requestsTo('DELETE /market-intake/')
  expect(withdrawn).toHaveLength(1)
  // Quantity and unit stay as they were told, while the stock gets them in the unit of the card:
  // 500 ml become 0.5 l.
  expect((await sent()).at(-1)).toMatchObject({
    place: 'Targ',
    lines: [{ qty: 500, unit: 'mililitr', stockQty: 0.5 }],
  })
})

test('the next purchase never takes back the one that nobody answered', async () => {
  await open()
  const tell = async (text: string) => {
    await field('Dowód wewnętrzny').fill(text)
    await button('Rozpoznaj').click()
  }
  await tell('2 kg cebuli')
  // Its card was found: only the price is missing.
  await expect.element(page.getByText('Wpisz ilość i cenę każdej pozycji.')).toBeVisible()
  // Telling the text again with a price fills the form anew and makes it fit to be saved.
  await tell('2 kg cebuli po 3 zł')
  await expect.element(field('Nazwa')).toHaveValue('cebuli')
  await simulate('/fault', { path: '/market-intake', method: 'POST', lose: true })
  await save.click()
  await expect.element(page.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  // This is a new filling, not a correction. `bookOnce` then forgets the unanswered body instead
  // of asking for it again and withdrawing it.
  await tell('3 kg ziemniaków po 2 zł')
  // Wait for the new line before saving; otherwise the click could still book the onions.
  await expect.element(field('Nazwa')).toHaveValue('ziemniaków')
  await save.click()
  await expect.element(page.getByRole('alert').getByText('Dowód wewnętrzny nr 3')).toBeVisible()
  // Two purchases were meant, so the lost one must stay on the books if it arrived.
  expect(await requestsTo('DELETE /market-intake/')).toEqual([])
})

test('a receipt of three photos is put right line by line and booked', async () => {
  await open('receipt')
  await choose('a.png', 'b.png', 'c.png')
  await button('Odczytaj paragon').click()
  await expect.element(page.getByText('240,87 zł', { exact: true })).toBeVisible()
  // Saving stays blocked until each line has a card or is put outside the stock, and units can be
  // converted. The button next to the fault leads to the line it means.
  await expect.element(save).toBeDisabled()
  await button('Pokaż tę pozycję').click()
  await expect.element(button('Poza magazynem')).toBeInViewport()
  await button('Poza magazynem').click()
  await expect.element(page.getByText('Uzupełnij przelicznik jednostek')).toBeVisible()
  // With 15 kg to a piece, the two pieces on the receipt come to 30 kg on stock.
  await page.getByRole('textbox', { name: 'Ile kg w 1 szt?' }).first().fill('15')
  await expect.element(page.getByText('na stan: 30 kg')).toBeVisible()
  await field('Sklep').fill('Hala')
  await save.click()
  await expect.element(page.getByRole('alert').getByText('Zakup z paragonu nr 2')).toBeVisible()
  // The line put outside the stock is still sent, with no card, because the document has to list
  // it.
  expect(await sent()).toMatchObject([
    {
      sellerName: 'Hala',
      lines: [{ stockQty: 30 }, { stockQty: 2 }, { qty: 1 }, { productId: null }],
    },
  ])
})

test('a delivery that came in with an order is booked without its goods, and warnings ask once', async () => {
  await open('wz')
  await choose('wz.png')
  await button('Odczytaj WZ').click()
  await button('Poza magazynem').click()
  // A factor this high is there to provoke the server's warning: 2 pieces of 1500 kg make the 3000
  // kg that it asks about below.
  await page.getByRole('textbox', { name: 'Ile kg w 1 szt?' }).first().fill('1500')
  await expect.element(page.getByText('Wybierz dostawcę tej WZ')).toBeVisible()
  await button('Pokaż to pole').click()
  const supplier = page.getByRole('combobox', { name: 'Dostawca tej WZ' })
  await expect.element(supplier).toBeInViewport()
  await supplier.click({ force: true })
  await page.getByRole('option', { name: 'Mięsny Dworek' }).click()
  // The first save finds a received order of this supplier and asks about it before anything is
  // posted. The answer taken here ties the delivery to that order.
  await save.click()
  await button('Zapisz bez doliczania').click()
  // The thousands separator may be a special kind of space, so the pattern accepts any whitespace.
  await expect.element(page.getByText(/na stan wejdzie 3\s000 kg/)).toBeVisible()
  await simulate('/fault', { path: '/market-intake', method: 'POST', lose: true })
  // Confirming saves the same content again, now with `confirmWarnings`, and keeps the answer
  // about the order.
  await button('Zapisz mimo to').click()
  await expect.element(page.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  // Nothing was changed since, so both the answer and the confirmation still hold: this save must
  // get through without another dialog.
  await save.click()
  await expect.element(page.getByRole('alert').getByText('Dostawa z WZ nr 2')).toBeVisible()
  // Refused, lost or repeated, each booking has to name the same order. A set of one could also
  // hold just a missing id, so the id itself is checked too.
  const orders = new Set((await sent()).map((body) => body.sameDeliveryAsOrderId))
  expect(orders.size).toBe(1)
  expect([...orders][0]).toBeTruthy()
})

test('a reading that comes after another kind of document was opened is for nobody', async () => {
  // Counts the finished requests for a reading as the browser recorded them, since the screen
  // itself should show no trace of the late one.
  const answers = () =>
    performance.getEntriesByType('resource').filter(({ name }) => name.endsWith('/receipt-parse'))
  const { router } = await open('receipt')
  await choose('a.png')
  // The delay leaves time to switch to the other form while the reading is still under way.
  await simulate('/fault', { path: '/market-intake/receipt-parse', delay: 1200 })
  // The browser notes only so many.
  performance.clearResourceTimings()
  await button('Odczytaj paragon').click()
  await router.push('/market-intake?mode=wz')
  await expect.element(button('Odczytaj WZ')).toBeDisabled()
  await button('Wpisz ręcznie').click()
  // Below the form stand the documents of the month.
  const lines = page.getByRole('listitem').filter({ has: page.getByRole('textbox') })
  // Counted before the late answer and once more after it: a reading that got through would bring
  // its own lines or fill in the document's number.
  await expect.element(lines).toHaveLength(1)
  await expect.poll(() => answers().length).toBe(1)
  await expect.element(field('Nr dokumentu')).toHaveValue('')
  await expect.element(lines).toHaveLength(1)
})

test('an invoice is found by its number and amount, booked, and known the next time', async () => {
  await open('invoice')
  // The pdf alone isn't enough here: the number and the gross amount have to be typed in before
  // KSeF can be asked.
  await choose('faktura.pdf')
  await button('Wczytaj fakturę').click()
  await field('Numer faktury').fill('FS/118/2027')
  await field('Kwota brutto').fill('513,45')
  await button('Sprawdź w KSeF').click()
  await expect.element(page.getByText('Zweryfikowana w KSeF')).toBeVisible()
  // The lines of a verified invoice are given, so no further one may be added.
  await expect.element(button('Dodaj pozycję')).not.toBeInTheDocument()
  await expect.element(page.getByText('na stan: 10 l')).toBeVisible()
  await save.click()
  await expect.element(page.getByRole('alert').getByText('Zakup z faktury nr 1')).toBeVisible()

  // The same invoice, now as a file of another type, must be recognised as booked, and then the
  // form offers no way to save it twice.
  await choose('faktura.xml')
  await button('Wczytaj fakturę').click()
  await expect.element(page.getByText('Ta faktura jest już przyjęta')).toBeVisible()
  await expect.element(save).not.toBeInTheDocument()
})

/** The form of a document that was withdrawn to be put right. */
async function amend(booked: PurchaseDocumentInput) {
  // This goes through the API and counts as a booking in `sent()`, which is why the tests below
  // wait for two. Somebody must be signed in before.
  const amended = await apiCall<PurchaseDocument>('/market-intake', {
    method: 'POST',
    body: booked,
  })
  // A small component takes the place of the page, because the goods have to be set up inside a
  // component's setup.
  const Desk = defineComponent(() => {
    const goods = useIntakeGoods()
    return () => h(IntakeForm, { kind: amended.kind, goods, amended })
  })
  await renderScreen(Desk)
}

test('what is amended keeps its day, however long ago it was', async () => {
  await signInAs('supply')
  const [card] = await apiCall<StockProduct[]>('/products')
  const line = { name: 'Dynia', qty: 3, unit: card?.unit ?? null, unitPrice: 5, total: 15 }
  await amend({
    kind: 'internal',
    place: 'Targ',
    purchasedAt: '2026-10-05',
    lines: [{ ...line, productId: card?.id ?? null, vatRate: null }],
  })
  await expect.element(field('Gdzie kupiono')).toHaveValue('Targ')
  await expect.element(save).toBeEnabled()
  await save.click()
  await expect.poll(async () => (await sent()).length).toBe(2)
  // The last body is the one from the form; it must carry the old day and not today's.
  expect((await sent()).at(-1)).toMatchObject({ purchasedAt: '2026-10-05', lines: [line] })
})

test('an invoice that was written for the wrong farmer gets the name of the right one', async () => {
  await signInAs('supply')
  const [card] = await apiCall<StockProduct[]>('/products')
  const line = { name: 'Dynia', qty: 3, unit: null, unitPrice: 5, total: 15, vatRate: null }
  const lines = [{ ...line, productId: card?.id ?? null }]
  await amend({ kind: 'rr', farmerId: 'farmer-zawada', lines })
  await page.getByRole('combobox', { name: 'Rolnik' }).click({ force: true })
  await page.getByRole('option', { name: 'Stanisław Malinowski' }).click()
  await save.click()
  await expect.poll(async () => (await sent()).length).toBe(2)
  const [booked] = await apiCall<PurchaseDocument[]>('/market-intake?kind=rr')
  // The list is asked for afresh, so this checks what the server booked and not just what the form
  // sent. Its first entry is the new document.
  expect(booked).toMatchObject({ number: '2', sellerName: 'Stanisław Malinowski' })
})

test('a delivery that was booked for the wrong supplier gets the right one', async () => {
  await signInAs('supply')
  const suppliers = await apiCall<{ id: string; name: string }[]>('/market-intake/wz-suppliers')
  // Ids are looked up by name, so the test doesn't depend on how the server numbers its suppliers.
  const idOf = (wanted: string) => suppliers.find(({ name }) => name === wanted)?.id ?? null
  const [card] = await apiCall<StockProduct[]>('/products')
  const line = { name: 'Dynia', qty: 3, unit: null, unitPrice: 5, total: 15, vatRate: null }
  const lines = [{ ...line, productId: card?.id ?? null }]
  const sellerName = 'Hurtownia Smakosz'
  await amend({ kind: 'wz', supplierId: idOf(sellerName), sellerName, place: 'WZ 5', lines })
  await expect.element(page.getByText(sellerName)).toBeVisible()
  await page.getByRole('combobox', { name: 'Dostawca tej WZ' }).click({ force: true })
  await page.getByRole('option', { name: 'Zielony Targ' }).click()

  // Its goods are off the stock: a tap beside "save" doesn't drop them.
  await button('Anuluj').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Anuluj' }).click()
  await save.click()
  await expect.poll(async () => (await sent()).length).toBe(2)
  // Name and id of the supplier have to change together, while the number of the delivery note
  // stays.
  const body = { sellerName: 'Zielony Targ', supplierId: idOf('Zielony Targ'), place: 'WZ 5' }
  expect((await sent()).at(-1)).toMatchObject(body)
})

test('while the stock cards can’t be read, nobody is led to make them anew', async () => {
  // With no cards loaded, each good would look unknown, and offering to create a card would lead
  // to duplicates.
  await simulate('/fault', { path: '/products', method: 'GET', status: 409, error: 'BOOM' })
  await open()
  await field('Dowód wewnętrzny').fill('2 kg cebuli po 3 zł')
  await button('Rozpoznaj').click()
  await expect.element(page.getByText('Nie udało się wczytać kart z magazynu.')).toBeVisible()
  await expect.element(button('Załóż w kartotece')).not.toBeInTheDocument()
  await simulate('/clear')
  await button('Spróbuj ponownie').click()
  // Once the cards are there, the line finds its own without the text being told again.
  await expect.element(save).toBeEnabled()
})

test('whoever leaves lines that no book has yet is asked, but not after booking them', async () => {
  const { router } = await open()
  await field('Dowód wewnętrzny').fill('2 kg cebuli po 3 zł')
  await button('Rozpoznaj').click()
  await expect.element(field('Nazwa')).toHaveValue('cebuli')
  // Leaving for another page and switching to another kind on the same page would both lose the
  // lines, so both must ask. Each time the question is called off and the lines stay.
  for (const elsewhere of ['/desk', '/market-intake?mode=wz']) {
    await router.push(elsewhere)
    await page.getByRole('dialog').getByRole('button', { name: 'Anuluj' }).click()
    await expect.element(page.getByText('Dokument nie jest zapisany')).not.toBeInTheDocument()
  }
  await expect.element(field('Nazwa')).toHaveValue('cebuli')
  await save.click()
  await expect.element(save).not.toBeInTheDocument()
  // After booking there is nothing left to lose: the way is free and no dialog holds it up.
  await router.push('/desk')
  expect(router.currentRoute.value.path).toBe('/desk')
})

test('nothing goes on stock while nobody knows whether it came with an order already', async () => {
  await open('invoice')
  await choose('faktura.xml')
  await button('Wczytaj fakturę').click()
  const orders = '/market-intake/received-orders'
  // A server error leaves open whether an order already brought these goods, so saving stops
  // before anything is posted.
  await simulate('/fault', { path: orders, method: 'GET', status: 500, error: 'BOOM' })
  await save.click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  expect(await sent()).toEqual([])
  await simulate('/clear')
  // Whoever isn't to know of orders still takes deliveries in.
  await simulate('/fault', { path: orders, method: 'GET', status: 403, error: 'FORBIDDEN' })
  await save.click()
  await expect.element(page.getByRole('alert').getByText('Zakup z faktury nr 1')).toBeVisible()
})
