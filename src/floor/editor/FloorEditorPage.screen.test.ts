/*
 * Drives the floor editor in a browser against a simulated server: simulate() makes requests fail
 * or lose their answers, and requestsTo() tells what was sent. The tests drag, type and press as
 * an owner or a manager would, then compare the plan with what the server stored. A fault set
 * without a number of times stays until '/clear', so tests that need a healthy server again clear
 * it first.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { deleteRecord } from '@/core/api/deleteRecord'
import type { FloorTable } from '../records'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import FloorEditorPage from './FloorEditorPage.vue'

/**
 * The name has to match exactly, or "11" would also find a button that merely contains it.
 */
const table = (label: string) => page.getByRole('button', { name: label, exact: true })
/**
 * Reads the inline style, which is in units of the plan, so the result doesn't depend on the zoom.
 */
const place = (label: string) => {
  const { left, top } = (table(label).element() as HTMLElement).style
  return [left, top]
}

/** Drags by so many centimetres of the plan. */
async function drag(label: string, x: number, y: number, altKey = false) {
  const element = table(label).element()
  // The drawn width includes the zoom and offsetWidth doesn't, so their ratio turns centimetres of
  // the plan into pixels of the screen.
  const zoom = element.getBoundingClientRect().width / (element as HTMLElement).offsetWidth
  const at = (share: number) => ({
    bubbles: true,
    pointerId: 1,
    altKey,
    clientX: share * x * zoom,
    clientY: share * y * zoom,
  })
  element.dispatchEvent(new PointerEvent('pointerdown', at(0)))
  // Only the press goes to the table; the moves and the release go to the window, where a drag
  // continues when the pointer has left the table.
  dispatchEvent(new PointerEvent('pointermove', at(0.5)))
  dispatchEvent(new PointerEvent('pointermove', at(1)))
  dispatchEvent(new PointerEvent('pointerup', at(1)))
}

const saves = () => requestsTo('PATCH /tables/')

test('a table stays where it fits and goes back from where it doesn’t', async () => {
  await renderScreen(FloorEditorPage, { as: 'owner', path: '/admin/floor?room=taras' })
  await expect.element(table('T5')).toBeVisible()
  await drag('T5', 33, 0)
  expect(place('T5')).toEqual(['220px', '300px'])
  await expect.poll(saves).toHaveLength(1)
  expect((await saves())[0]?.body).toEqual({ posX: 220, posY: 300 })

  // This far to the right the table doesn't fit, so it is back at once and nothing is sent: the
  // second save counted below belongs to the next drag.
  await drag('T5', 200, 0)
  expect(place('T5')).toEqual(['220px', '300px'])
  // With Alt held the 3 cm are taken as they are, 220 + 3 = 223, and not rounded to the grid.
  await drag('T5', 3, 3, true)
  expect(place('T5')).toEqual(['223px', '303px'])
  await expect.poll(saves).toHaveLength(2)

  // The server refuses the next save once. The table goes back only when that answer has come,
  // hence the polling.
  await simulate('/fault', {
    path: '/tables/',
    method: 'PATCH',
    status: 409,
    error: 'BOOM',
    times: 1,
  })
  await drag('T5', 60, 0)
  await expect.poll(() => place('T5')).toEqual(['223px', '303px'])
})

test('what is typed is saved once the field is left, and no two tables share a name', async () => {
  await renderScreen(FloorEditorPage, { as: 'owner', path: '/admin/floor?room=taras' })
  await page.getByRole('button', { name: 'Dodaj stolik' }).click()
  const name = page.getByRole('textbox', { name: 'Nazwa stolika' })
  await expect.element(name).toHaveValue('Stolik 1')
  await name.fill('t2')
  await userEvent.keyboard('{Enter}')
  // The field keeps what was typed, while the plan still shows the stored name. No button is
  // called exactly "t2", so the name is refused for one that differs only in case.
  await expect.element(name).toHaveValue('t2')
  await expect.element(table('Stolik 1')).toBeVisible()
  // Another table is chosen: the name that is taken is forgotten, the rest was saved.
  const seats = page.getByRole('textbox', { name: 'Ile osób usiądzie' })
  await seats.fill('150')
  // Dragging by nothing just chooses T3. That leaves the seats field and thereby saves it, with
  // 150 cut down to 99.
  await drag('T3', 0, 0)
  await expect.element(name).toHaveValue('T3')
  await expect.element(table('Stolik 1')).toHaveTextContent('99')
  await expect.element(table('t2')).not.toBeInTheDocument()
})

test('whoever doesn’t own the venue looks at the plan and changes nothing', async () => {
  await renderScreen(FloorEditorPage, { as: 'manager', path: '/admin/floor?room=taras' })
  const hint = page.getByRole('button', { name: /Plan może edytować tylko właściciel/ })
  await expect.element(hint).toBeVisible()
  // The table has to be there before its place is read and the drag is tried.
  await expect.element(table('T5')).toBeVisible()
  const before = place('T5')
  await drag('T5', 60, 0)
  expect(place('T5')).toEqual(before)
  // The press still chooses the table and shows its details. Waiting for them first gives the
  // missing delete button a meaning: the panel is already drawn.
  await expect.element(page.getByText('Krzesła')).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Usuń' })).not.toBeInTheDocument()
})

test('photos from a point of the room are added one by one until one fails', async () => {
  const screen = await renderScreen(FloorEditorPage, {
    as: 'owner',
    path: '/admin/floor?room=kominkowa',
  })
  await expect.element(table('Aparat (widok)')).toBeVisible()
  await drag('Aparat (widok)', 0, 0)
  await expect.element(page.getByText('Brak zdjęć')).toBeVisible()
  // A real picture is drawn and encoded here, because the viewer has to be able to show it.
  const canvas = Object.assign(document.createElement('canvas'), { width: 40, height: 30 })
  const picture = await new Promise<Blob | null>((done) => canvas.toBlob(done))
  const files = ['1', '2', '3'].map((name) => new File([picture ?? ''], `${name}.png`))
  // Every second request is refused: the first photo is stored, the second fails and the third is
  // never sent, which makes two requests for three files and one photo in the viewer.
  const refused = { method: 'POST', status: 409, error: 'BOOM', every: 2 }
  await simulate('/fault', { path: '/floor/elements/', ...refused })
  const input = screen.container.querySelector('[data-photo-pick] input[multiple]')
  await userEvent.upload(page.elementLocator(input ?? document.body), files)
  await expect.poll(() => requestsTo('POST /floor/elements/')).toHaveLength(2)
  await page.getByRole('button', { name: 'Zdjęcia 1' }).click()
  const viewer = page.getByRole('dialog', { name: 'Zdjęcia' })
  await expect.element(viewer.getByRole('img')).toBeVisible()
  await viewer.getByRole('button', { name: 'Zamknij' }).click()
  await expect.element(page.getByRole('button', { name: 'Zdjęcia 2' })).not.toBeInTheDocument()
})

test('rooms that could not be read are not called missing, and are read again', async () => {
  await simulate('/fault', { path: '/floor/rooms', method: 'GET', status: 409, error: 'BOOM' })
  await renderScreen(FloorEditorPage, { as: 'owner', path: '/admin/floor' })
  await page.getByRole('alert').getByRole('button').click()
  // A failed read isn't an empty list; taking it for one would invite the owner to draw rooms that
  // exist already.
  await expect.element(page.getByText('Nie ma jeszcze żadnej sali')).not.toBeInTheDocument()
  await simulate('/clear')
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(table('11')).toBeVisible()
})

test('nobody draws over a room that could not be read', async () => {
  // Only one read of the tables fails, so choosing a room afterwards reads them successfully and
  // takes the alert away.
  await simulate('/fault', { path: '/tables', method: 'GET', status: 500, times: 1 })
  await renderScreen(FloorEditorPage, { as: 'owner', path: '/admin/floor' })
  await expect.element(page.getByRole('alert')).toBeVisible()
  // Without the tables nobody can see which places are taken, so adding one isn't offered.
  await expect.element(page.getByRole('button', { name: 'Dodaj stolik' })).not.toBeInTheDocument()
  // The field lies over its own input.
  await page.getByRole('combobox', { name: 'Sala' }).click({ force: true })
  await page.getByRole('option', { name: 'Sala główna' }).click()
  await expect.element(table('11')).toBeVisible()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test('one press makes one table, though its answer was lost', async () => {
  await renderScreen(FloorEditorPage, { as: 'owner', path: '/admin/floor?room=taras' })
  await expect.element(table('T5')).toBeVisible()
  // Asks the server directly, because the plan on the screen might show a table twice or not at
  // all.
  const stored = () => apiCall<FloorTable[]>('/tables', { query: { roomId: 'taras' } })
  const before = (await stored()).length
  notices.value = []
  // The table is stored but the answer never arrives, and this holds for repeated requests too,
  // until the fault is cleared. Exactly one more table at the end proves that repeating didn't
  // make a second one.
  await simulate('/fault', { path: '/tables', method: 'POST', lose: true })
  await page.getByRole('button', { name: 'Dodaj stolik' }).click()
  // It is chosen once it is known to stand there.
  await expect.element(page.getByLabelText('Nazwa stolika')).toBeVisible()
  await simulate('/clear')
  expect(notices.value).toEqual([])
  expect(await stored()).toHaveLength(before + 1)
})

test('the plan shows what is stored: after a lost answer, and when another owner draws, too', async () => {
  await renderScreen(FloorEditorPage, { as: 'owner', path: '/admin/floor?room=taras' })
  await expect.element(table('T5')).toBeVisible()
  const [left = '', top = ''] = place('T5')
  // Alt keeps the 3 cm from being rounded away, so the new place differs from the old one.
  const moved = [`${parseInt(left) + 3}px`, top]
  await simulate('/fault', { path: '/tables/', method: 'PATCH', lose: true })
  await drag('T5', 3, 0, true)
  notices.value = []
  const told = () => notices.value.map(({ text }) => text)
  const reads = async () => (await requestsTo('GET /tables')).length
  const before = await reads()
  // After a lost answer the page reads the tables again to learn what was stored. Only then does
  // the place on the plan prove anything.
  await expect.poll(reads).toBeGreaterThan(before)
  await simulate('/clear')

  expect(told()).toEqual([])
  expect(place('T5')).toEqual(moved)

  // Nothing is called aligned that stayed where it was.
  await simulate('/fault', {
    path: '/tables/',
    method: 'PATCH',
    status: 409,
    error: 'BOOM',
    times: 99,
  })
  const align = page.getByRole('button', { name: 'Wyrównaj' })
  await align.click()
  // The button stops loading when the whole run is over; counted earlier, a success text still to
  // come would be missed. A refused patch makes alignToGrid return without one, so the refusal
  // stands alone.
  await expect.element(align).not.toHaveClass('v-btn--loading')
  await expect.poll(told).toEqual(['BOOM'])
  expect(place('T5')).toEqual(moved)
  await simulate('/clear')

  const tables = await apiCall<FloorTable[]>('/tables', { query: { roomId: 'taras' } })
  const id = tables.find(({ label }) => label === 'T5')?.id
  // Changes the table past the page, as another owner would; the event after it is what makes the
  // page read again.
  await apiCall(`/tables/${id}`, { method: 'PATCH', body: { posX: 140 } })
  dispatchEvent(new CustomEvent('morenta:sse:table.state.changed'))
  await expect.poll(() => place('T5')).toEqual(['140px', top])
  // T5 is still chosen from the drag, so its removal by somebody else has to be told and not just
  // drawn.
  await deleteRecord(`/tables/${id}`)
  dispatchEvent(new CustomEvent('morenta:sse:table.state.changed'))
  await expect.poll(told).toEqual(['Tego stolika już nie ma.'])
})
