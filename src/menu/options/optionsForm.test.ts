import { expect, test } from 'vitest'
import {
  groupForm,
  groupsInput,
  newAnswer,
  newGroup,
  newStockEffect,
  setDefault,
  setSelectionType,
  type AnswerForm,
  type GroupForm,
} from './optionsForm'

const answer = (name: string, fields: Partial<AnswerForm> = {}) => ({
  ...newAnswer(),
  name,
  ...fields,
})
const group = (fields: Partial<GroupForm>) => ({ ...newGroup(), name: 'Sos', ...fields })
const names: Record<string, string> = { ser: 'Ser (tarty)', oliwki: 'Oliwki' }
const sent = (...groups: GroupForm[]) => groupsInput(groups, (id) => names[id] ?? '')

test('what has no name or no answers isn’t saved', () => {
  const blank = answer(' ')
  const kept = group({ name: ' Sos ', answers: [blank, answer(' ostry ')] })
  const groups = [
    group({ name: ' ', answers: [answer('ostry')] }),
    group({ answers: [blank] }),
    kept,
  ]
  expect(sent(...groups, group({ kind: 'composition' }))).toMatchObject([
    { name: 'Sos', options: [{ name: 'ostry' }] },
  ])
})

test('an answer brings a price of its own only where one answer is given', () => {
  const answers = [answer('mała', { amount: -3 }), answer('duża', { amount: null })]
  const sizes = group({ priceMode: 'price', required: true, minSelect: 2, answers })
  expect(sent(sizes)[0]).toEqual({
    name: 'Sos',
    selectionType: 'single',
    kind: 'choice',
    required: true,
    options: [
      expect.objectContaining({ priceDelta: 0, price: 0 }),
      expect.objectContaining({ priceDelta: 0, price: 0 }),
    ],
  })
  sizes.selectionType = 'multi'
  const [extras] = sent({ ...sizes, maxSelect: 1, freeCount: 0 })
  expect(extras).toMatchObject({ required: false, minSelect: 2, maxSelect: 1 })
  expect(extras).not.toHaveProperty('freeCount')
  expect(extras?.options[0]).toMatchObject({ priceDelta: -3 })
  expect(extras?.options[0]).not.toHaveProperty('price')
})

test('one answer at most is the usual one where only one can be given', () => {
  const sauces = group({
    selectionType: 'multi',
    answers: [answer('a'), answer('b', { isDefault: true }), answer('c', { isDefault: true })],
  })
  const defaults = () => sauces.answers.map(({ isDefault }) => isDefault)
  setSelectionType(sauces, 'single')
  expect(defaults()).toEqual([false, true, false])
  const [first] = sauces.answers
  if (first) setDefault(sauces, first, true)
  expect(defaults()).toEqual([true, false, false])
})

test('what can be left out keeps the name that guests know, also when the recipe has lost it', () => {
  const stored = groupForm({
    id: 'sklad',
    name: 'Składniki',
    selectionType: 'multi',
    kind: 'composition',
    options: [
      {
        id: 'x',
        name: 'Oliwki czarne',
        removesIngredientId: 'oliwki',
        priceDelta: 0,
        isDefault: false,
        isActive: true,
      },
    ],
  })
  stored.removable.push('ser')
  const removals = { priceDelta: 0, isActive: true }
  expect(sent(stored)).toEqual([
    {
      name: 'Składniki',
      selectionType: 'multi',
      kind: 'composition',
      options: [
        { name: 'Oliwki czarne', removesIngredientId: 'oliwki', ...removals },
        { name: 'Ser', removesIngredientId: 'ser', ...removals },
      ],
    },
  ])
})

test('only stock lines with an ingredient and an amount are kept', () => {
  const line = (ingredientId: string | null, quantity: number | null) => {
    return { ...newStockEffect(), ingredientId, quantity }
  }
  const ingredients = [line('ser', -120), line('ser', 0), line(null, 5), line('oliwki', null)]
  const [saved] = sent(group({ answers: [answer('bez sera', { ingredients })] }))
  expect(saved?.options[0]?.ingredients).toEqual([{ ingredientId: 'ser', quantity: -120 }])
})
