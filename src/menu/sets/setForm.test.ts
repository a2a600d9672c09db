/*
 * Takes a set from its stored shape into the form and back, checking what happens to surcharges
 * and to a set without slots.
 */
import { expect, test } from 'vitest'
import { setForm, setInput, surchargeCount, withDishes } from './setForm'

const lunch = { name: 'Lunch', price: 39, categoryId: 'zestawy' }

test('a surcharge goes with its dish; one of nothing counts but isn’t sent', () => {
  const choices = [
    { menuItemId: 'zurek' },
    { menuItemId: 'tatar', surcharge: 9 },
    { menuItemId: 'flaki', surcharge: -2 },
  ]
  const form = setForm({ ...lunch, slots: [{ name: ' Zupa ', choices }] })
  const [soup] = form.slots
  if (!soup) throw new Error('No slot')
  soup.surcharges.zurek = 0
  // The 9, the -2 and the typed 0 all count, since each is a number.
  expect(surchargeCount(soup)).toBe(3)

  form.slots = [withDishes(soup, ['flaki', 'zurek'])]
  expect(form.slots.map(surchargeCount)).toEqual([2])
  // Tatar took its 9 along. The zero is left out of the request, the name is trimmed, and the
  // dishes keep the order in which they were picked.
  expect(setInput(form)).toEqual({
    ...lunch,
    slots: [
      { name: 'Zupa', choices: [{ menuItemId: 'flaki', surcharge: -2 }, { menuItemId: 'zurek' }] },
    ],
  })
})

test('a set that has lost its slots begins with an empty one', () => {
  expect(setForm({ ...lunch, slots: [] }).slots).toMatchObject([{ name: '', picked: [] }])
})
