/*
 * Drives the preparation endpoints through a test browser signed in as manager, from booking and
 * undoing tasks to filling a day from the template. Each test calls kitchen() for a browser of its
 * own and helpers that read or change the plan and the stock. The expected figures rest on the
 * venue's starting data, its names, ids and recipes, so a change there can break them.
 */
import { expect, test } from 'vitest'
import type { PrepAiProposal, PrepDish, PrepPlan, PrepSemi } from '../../src/prep/records.ts'
import type { StationQueueSnapshot } from '../../src/station/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

async function kitchen() {
  const cook = openBrowser()
  await cook.signIn('manager')
  const get = async <Data>(path: string) => (await cook.call<Data>(`GET ${path}`)).data
  const change = async (request: string, body?: unknown) =>
    (await cook.call<PrepPlan>(request, body)).data
  // An unknown name gives 0 here and in stock, so a misspelt one shows up as a wrong figure and
  // not as a failed lookup.
  const semi = async (name: string) =>
    (await get<PrepSemi[]>('/prep/semis')).find((one) => one.name === name)?.stockQuantity ?? 0
  const stock = async (name: string) =>
    (await get<{ name: string; stockQuantity: number }[]>('/ingredients')).find(
      (one) => one.name === name,
    )?.stockQuantity ?? 0
  const make = async (task: object) => {
    // The endpoint pushes new tasks to the end of the plan, which is why the last one in the
    // answer is taken as the one just made.
    const { tasks } = await change('POST /prep/tasks', { targetTime: '', note: '', ...task })
    return tasks.at(-1)?.id ?? ''
  }
  return { cook, get, change, semi, stock, make }
}

test('what is made goes on stock and its ingredients off it, and undoing gives all of it back', async () => {
  const { change, semi, stock, make } = await kitchen()
  const [sauce, oil] = [await semi('Sos pomidorowy'), await stock('Oliwa')]
  const id = await make({
    refType: 'semi',
    ingredientId: 'sos-pomidorowy',
    quantity: 2.5,
    unit: 'l',
  })
  await change(`POST /prep/tasks/${id}/done`, {})
  // The task is in litres and the stock in thousandths of them, so 2.5 l adds 2500. The recipe
  // takes 30 of oil to the litre, hence 75.
  expect([await semi('Sos pomidorowy'), await stock('Oliwa')]).toEqual([sauce + 2500, oil - 75])
  await change(`PATCH /prep/tasks/${id}/produced`, { producedQty: 2 })
  // Only the difference to the first booking moves: 500 of sauce go and 15 of oil come back.
  expect([await semi('Sos pomidorowy'), await stock('Oliwa')]).toEqual([sauce + 2000, oil - 60])
  await change(`POST /prep/tasks/${id}/undone`)
  expect([await semi('Sos pomidorowy'), await stock('Oliwa')]).toEqual([sauce, oil])
})

test('what the store didn’t have for a preparation doesn’t come back from it', async () => {
  const { get, change, make } = await kitchen()
  const stock = () => get('/ingredients')
  const before = await stock()
  // So large an amount asks for more than the store holds, so the booking has to remember what was
  // really taken.
  const id = await make({
    refType: 'semi',
    ingredientId: 'sos-pomidorowy',
    quantity: 4000,
    unit: 'l',
  })
  await change(`POST /prep/tasks/${id}/done`, {})
  // The correction in between makes the undo work from a record that has itself replaced another.
  await change(`PATCH /prep/tasks/${id}/produced`, { producedQty: 3000 })
  await change(`POST /prep/tasks/${id}/undone`)
  // Comparing the whole list catches any ingredient that got back more or less than it gave.
  expect(await stock()).toEqual(before)
})

test('a pot that is cooked can be sold from', async () => {
  const { get, change, make } = await kitchen()
  const left = async () =>
    (await get<PrepDish[]>('/prep/dishes')).find(({ id }) => id === 'zupa-rybna')?.preparedPortions
  expect(await left()).toBe(0)
  const id = await make({ refType: 'dish', menuItemId: 'zupa-rybna', quantity: 20, unit: 'porcja' })
  // The produced 18 must win over the planned 20.
  await change(`POST /prep/tasks/${id}/done`, { producedQty: 18 })
  expect(await left()).toBe(18)
})

test('what to fetch from the store for the day counts the buffet, too', async () => {
  const { get } = await kitchen()
  const { rawTotals } = await get<{ rawTotals: object[] }>('/prep/day')
  // The list is compared as a whole, so the buffet has to be the only work that wants this
  // ingredient.
  const parts = [expect.objectContaining({ kind: 'buffet', label: 'Kolacja bufetowa' })]
  expect(rawTotals).toContainEqual(expect.objectContaining({ name: 'Miód', parts }))
})

test('what the assistant proposes is kept for the template’s own guests, and proposed once', async () => {
  const { cook, get } = await kitchen()
  const propose = async () =>
    (await cook.call<PrepAiProposal>('POST /prep/templates/ai/generate', { guestsPerDay: 240 }))
      .data.lines
  const lines = await propose()
  // The template holds this one already, so it must not be proposed again.
  expect(lines.map(({ name }) => name)).not.toContain('Bulion drobiowy')
  await cook.call('POST /prep/templates/ai/apply', { guestsPerDay: 240, lines })
  const [first] = lines
  // The proposal is for 240 guests and the template reckons with 120, so half of each quantity is
  // kept.
  expect(await get('/prep/templates')).toContainEqual(
    expect.objectContaining({ name: first?.name, quantity: (first?.quantity ?? 0) / 2 }),
  )
  expect(await propose()).toEqual([])
})

test('the template fills a day once, and follows the number of guests', async () => {
  const { change, get } = await kitchen()
  const { tasks } = await change('POST /prep/generate', { guestsToday: 60 })
  expect(tasks.find(({ name }) => name === 'Bulion drobiowy')?.quantity).toBe(5)
  // An empty body keeps the 60 guests, and a second filling must not double the tasks.
  expect((await change('POST /prep/generate', {})).tasks).toHaveLength(tasks.length)

  const lemonade = tasks.find(({ name }) => name.startsWith('Lemoniada'))
  await change(`PATCH /prep/tasks/${lemonade?.id}`, { quantity: 7 })
  const { tasks: fuller } = await change('POST /prep/generate', { guestsToday: 90 })
  expect(fuller).toHaveLength(tasks.length)
  // Quantities grow with the guests: 5 × 90 / 60 = 7.5.
  expect(fuller.find(({ name }) => name === 'Bulion drobiowy')?.quantity).toBe(7.5)
  // The quantity set by hand must survive the new number of guests.
  expect(fuller.find(({ id }) => id === lemonade?.id)?.quantity).toBe(7)

  const cards = async () =>
    (await get<StationQueueSnapshot>('/station/queue?kind=kitchen')).production
  // Tasks from the template aren't released yet, and prepCards holds them back until they are.
  expect(await cards()).not.toContainEqual(expect.objectContaining({ kind: 'semi' }))
  await change('POST /prep/release', { station: 'kitchen' })
  expect(await cards()).toContainEqual(
    expect.objectContaining({ name: 'Bulion drobiowy', plannedQty: 7.5, unit: 'l', kind: 'semi' }),
  )
})
