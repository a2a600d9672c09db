/*
 * Plays two people who edit one card, with a variable in place of the server, and checks what
 * useVersionedForm saves, joins or asks about in EditConflictDialog. A save carries the version it
 * was made from; an older one is refused with the current card, from which the form works out what
 * the other person changed. Tests change the stored card directly to act as that other person. The
 * last test is about LeaveQuestion and the router alone.
 */
import { defineComponent, h, ref } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/core/api/errors'
import { renderScreen } from '../../../tests/screens/renderScreen'
import EditConflictDialog from './EditConflictDialog.vue'
import LeaveQuestion from './LeaveQuestion.vue'
import { useVersionedForm } from './useVersionedForm'

interface Card {
  editVersion: number
  name: string
  min: number
  stock: number
}

/**
 * The minimum is text here and a number in the card: toForm and send convert between the two.
 */
interface CardForm {
  name: string
  min: string
  stock: number
}

/** The card as the server has it, which refuses what was made from an older one. */
let stored: Card
/**
 * Each accepted save raises the version by one, so whoever still holds the earlier number is
 * refused next time.
 */
const staleSave = (card: Partial<Card>, version: number) => {
  if (version === stored.editVersion)
    return Object.assign(stored, card, { editVersion: version + 1 })
  const editedAt = new Date().toISOString()
  const details = {
    version: stored.editVersion,
    current: { ...stored },
    editedBy: 'Zenon',
    editedAt,
  }
  throw new ApiError(409, 'STALE_EDIT', details)
}

beforeEach(() => {
  losesAnswer = false
  stored = { editVersion: 1, name: 'Mąka', min: 5, stock: 12 }
})
afterEach(() => vi.restoreAllMocks())

/** The next save is stored, and its answer gets lost. */
let losesAnswer = false

/** A small form: somebody changes the minimum while another has saved the card. */
async function openForm() {
  const outcome = ref<unknown>()
  // Set while the component is set up, so it can be used only after renderScreen has been awaited.
  let editor!: ReturnType<typeof useVersionedForm<Card, CardForm>>
  const form = defineComponent(() => {
    editor = useVersionedForm({
      toForm: (card) => ({ name: card.name, min: String(card.min), stock: card.stock }),
      send: async ({ name, min, stock }, version) => {
        // staleSave returns the stored object itself. Without the copy, a later change on the
        // server would reach into what the form was given.
        const saved = { ...staleSave({ name, min: Number(min), stock }, version) }
        // Thrown after the card was stored: the server has the change, but the form sees a
        // failure.
        if (losesAnswer) throw new ApiError(0, 'Network error')
        return saved
      },
      labelOf: (key) => ({ name: 'Nazwa', min: 'Minimum', stock: 'Stan' })[key],
      neverTheirs: ['stock'],
    })
    editor.open({ ...stored })
    return () => h(EditConflictDialog, { ...editor.conflict, onChoose: editor.conflict.choose })
  })
  const screen = await renderScreen(form)
  const type = (min: string) => Object.assign(editor.form.value ?? {}, { min })
  // Not awaited by the caller, as a save stays open while the conflict dialog waits for a choice.
  // The result is read from outcome.
  const save = () => void editor.save().then((saved) => (outcome.value = saved))
  return { screen, editor, type, save, outcome }
}

test('a form joins what two people changed, and asks only about what both did', async () => {
  const { screen, editor, type, save, outcome } = await openForm()
  // The other person's save: all three fields differ, and version 1, which the form holds, is now
  // stale.
  Object.assign(stored, { name: 'Mąka 650', min: 7, stock: 9, editVersion: 2 })
  type('8')
  save()
  const dialog = screen.getByRole('dialog')
  await expect.element(dialog).toHaveTextContent(/Zapisane przez: Zenon, .+:\d\d/)
  // The label, my 8 and their 7, with nothing between them in the text content.
  await expect.element(dialog).toHaveTextContent('Minimum87')
  await expect.element(dialog).not.toHaveTextContent('Nazwa')

  await screen.getByRole('button', { name: 'Anuluj' }).click()
  await expect.poll(() => outcome.value).toBe(false)
  // Cancelling leaves the form as it was typed; not even the other person's name has been taken
  // over.
  expect(editor.form.value).toMatchObject({ name: 'Mąka', min: '8' })

  save()
  await screen.getByRole('button', { name: 'Zostaw moje' }).click()
  await expect.poll(() => outcome.value).toBe(true)
  // The name is theirs and the minimum mine. The stock stays 12 rather than their 9, as
  // neverTheirs names it.
  expect(stored).toEqual({ name: 'Mąka 650', min: 8, stock: 12, editVersion: 3 })

  // What comes back is edited from now on.
  type('6')
  save()
  await expect.poll(() => stored.min).toBe(6)
})

test('what is typed while a save is on its way is still there afterwards', async () => {
  const { editor, type, save, outcome } = await openForm()
  type('8')
  save()
  // Typed after 8 was sent: the answer to that save must not overwrite it in the form.
  type('9')
  await expect.poll(() => outcome.value).toBe(true)
  expect([stored.min, editor.form.value?.min]).toEqual([8, '9'])
})

test('nobody is asked to choose between two changes of their own', async () => {
  const { type, save, outcome, editor } = await openForm()
  losesAnswer = true
  type('8')
  await expect(editor.save()).rejects.toThrow('Network error')
  losesAnswer = false
  // The card already holds 8 as version 2, while the form started from 5 in version 1. The next
  // save is refused as stale, and 8 against 9 would look like a conflict if the 8 weren't
  // recognized as the form's own.
  type('9')
  save()
  await expect.poll(() => outcome.value).toBe(true)
  expect(stored.min).toBe(9)
})

test('changes on different fields are joined without a word', async () => {
  const { type, save, outcome } = await openForm()
  Object.assign(stored, { name: 'Mąka 650', editVersion: 2 })
  type('8')
  save()
  await expect.poll(() => outcome.value).toBe(true)
  expect(stored).toMatchObject({ name: 'Mąka 650', min: 8 })
})

test('whoever leaves unsaved answers is asked, each time, and gets where they wanted', async () => {
  const { getByRole, router, emitted } = await renderScreen(LeaveQuestion, {
    props: { pending: 2, message: 'Wpisane zmiany przepadną.' },
    path: '/owner/menu-bulk',
  })
  await router.push('/desk')
  await getByRole('button', { name: 'Anuluj' }).click()
  expect(router.currentRoute.value.path).toBe('/owner/menu-bulk')
  // Without a network they stay, and their answers with them.
  router.addRoute({ path: '/gone', component: () => Promise.reject(new Error('Failed to fetch')) })
  await router.push('/gone')
  await getByRole('button', { name: 'Wyjdź i porzuć' }).click()
  await expect.element(getByRole('dialog')).not.toBeInTheDocument()
  await router.push('/desk?tab=bar')
  // Asked anew, although the question was already confirmed for the route that couldn't be loaded.
  await getByRole('button', { name: 'Wyjdź i porzuć' }).click()
  await expect.poll(() => router.currentRoute.value.fullPath).toBe('/desk?tab=bar')
  // Two departures were confirmed but one took place, and leave is emitted once.
  expect(emitted('leave')).toHaveLength(1)
})
