/*
 * Checks which answer a board shows when loads, writes, live events and changes of day or person
 * overlap. The test page holds back each promise until a test settles it by its number, so answers
 * can arrive in any order. The tests then look at the shown answer, the failure text and the
 * number of loads. An effect scope stands in for the mounted page, and stopping it ends the
 * watchers between tests.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref, type EffectScope } from 'vue'
import { fakePage } from '../../../tests/rules/fakePage'
import { useAuthStore } from '../session/auth'
import { watchSessionResets } from '../session/sessionReset'
import { ApiError } from './errors'
import { useBoardFailure } from './useBoardFailure'
import { useLiveAnswer } from './useLiveAnswer'

interface Sheet {
  day: string
  rows: { id: string; hours: number }[]
}
/**
 * With a sheet the held promise resolves; without one it rejects with the error.
 */
type End = { sheet?: Sheet; error?: Error }

let page: EffectScope

beforeEach(() => {
  fakePage()
  setActivePinia(createPinia())
  watchSessionResets()
  const auth = useAuthStore()
  auth.isLoggedIn = true
  auth.userId = 'olga'
  auth.activeVenueId = 'demo'
  page = effectScope()
})
afterEach(() => {
  page.stop()
  vi.unstubAllGlobals()
})

/** A page that shows one day's hours. Its answers are held back, so that a test gives them in any order. */
function dayPage() {
  // Only loads are noted here, with the day they asked for, so its length counts the reads.
  const asked: string[] = []
  // Loads and writes made with held share this numbering. After a first load 0, a write is 1 and
  // the next load is 2.
  const ends: ((end: End) => void)[] = []
  const held = () =>
    new Promise<Sheet>((resolve, reject) =>
      ends.push(({ sheet, error }) => (sheet ? resolve(sheet) : reject(error))),
    )
  const day = ref('2027-01-01')
  const hours = page.run(() =>
    useLiveAnswer<Sheet, string, { by: string }>(
      (chosen) => {
        asked.push(chosen)
        return held()
      },
      { chosen: day, follows: ['schedule.changed'], ignores: ({ by }) => by === 'olga' },
    ),
  )
  // A stopped scope runs nothing and returns undefined.
  if (!hours) throw new Error('the page is gone')
  async function answer(number: number, end: End) {
    ends[number]?.(end)
    // A timer fires only after the pending promise callbacks, so whatever follows from the answer
    // has happened by then.
    await new Promise((resolve) => setTimeout(resolve))
  }
  return { day, hours, asked, held, answer }
}

/**
 * Each call builds a new object, so two sheets can be equal without being the same.
 */
const sheet = (day: string, hours: number) => ({ sheet: { day, rows: [{ id: 'kasia', hours }] } })
const refused = { error: new ApiError(409, 'SCHEDULE_SHIFT_TAKEN') }
const noNetwork = { error: new ApiError(0, 'NETWORK_ERROR') }
const hear = (by: string) =>
  dispatchEvent(new CustomEvent('morenta:sse:schedule.changed', { detail: { by } }))

test('an overtaken answer neither replaces the newer one nor complains above it', async () => {
  const { hours, answer } = dayPage()
  void hours.load()
  void hours.load()
  // Load 0 came with the page, 1 and 2 from the calls above. The newest is answered first, so both
  // the old sheet and the old error come too late.
  await answer(2, sheet('2027-01-01', 3))
  await answer(0, sheet('2027-01-01', 1))
  await answer(1, noNetwork)
  expect(hours.answer.value?.rows[0]?.hours).toBe(3)
  expect(hours.failure.value).toBe('')
  expect(hours.loading.value).toBe(false)
})

test('of several questions on a board, an answer to one doesn’t hide that another failed', async () => {
  const failing = useBoardFailure()
  const asks = {
    rooms: () => Promise.resolve(['Sala']),
    dishes: () => Promise.reject(refused.error),
  }
  const [rooms, dishes] =
    page.run(() => [
      useLiveAnswer(asks.rooms, { failing }),
      useLiveAnswer(() => asks.dishes(), { failing }),
    ]) ?? []
  await Promise.all([rooms?.load(), dishes?.load()])
  // The failure is kept for each question: a second good answer about the rooms leaves that of the
  // dishes standing.
  await rooms?.load()
  expect(failing.failure.value).not.toBe('')
  asks.dishes = () => Promise.resolve(undefined as never)
  await dishes?.load()
  expect(failing.failure.value).toBe('')
})

test('nothing of another day stands under the chosen one, and a day that can’t be read is left again', async () => {
  const { day, hours, answer } = dayPage()
  await answer(0, sheet('2027-01-01', 8))
  day.value = '2027-01-02'
  await nextTick()
  expect(hours.answer.value).toBeUndefined()
  // The old day is still at hand as the last answer while the current one is empty.
  expect(hours.lastAnswer.value?.day).toBe('2027-01-01')
  await answer(1, noNetwork)
  // The failed day is given up and the choice goes back to the last day that could be read, which
  // is asked for again as number 2.
  expect(day.value).toBe('2027-01-01')
  expect(hours.answer.value?.day).toBe('2027-01-01')
  expect(hours.failure.value).not.toBe('')

  await answer(2, sheet('2027-01-01', 8))
  day.value = '2027-01-02'
  await nextTick()
  await answer(3, sheet('2027-01-02', 4))
  expect(hours.failure.value).toBe('')
})

test('what couldn’t be read counts as unread until it was, also while it is tried again', async () => {
  const { hours, answer } = dayPage()
  expect(hours.unread.value).toBe(false)
  await answer(0, refused)
  // Closing the message doesn't make the sheet read: unread has to stay true through the next
  // attempt.
  hours.failure.value = ''
  void hours.load()
  expect(hours.unread.value).toBe(true)
  await answer(1, sheet('2027-01-01', 8))
  expect(hours.unread.value).toBe(false)
  void hours.load()
  await answer(2, refused)
  // The sheet from before is still there, so a failed refresh leaves it outdated but not unread.
  expect(hours.unread.value).toBe(false)
  // Whoever has just stored something must not read this as a refusal of it.
  expect(hours.failure.value).toBe('REFRESH_FAILED: SCHEDULE_SHIFT_TAKEN')
})

test('a colleague’s change is read anew, an own one isn’t', async () => {
  const { hours, asked, answer } = dayPage()
  await answer(0, sheet('2027-01-01', 8))
  const before = hours.answer.value
  hear('olga')
  expect(asked).toHaveLength(1)
  hear('marek')
  expect(asked).toHaveLength(2)
  await answer(1, sheet('2027-01-01', 8))
  // An equal answer keeps the old object, so nothing that depends on it has to update.
  expect(hours.answer.value).toBe(before)
})

test.each([
  ['a colleague changed something meanwhile', sheet('2027-01-01', 9), true, 1],
  ['the write was refused, and the change was missed', refused, true, 1],
  ['no answer came, so that it may be done', noNetwork, false, 1],
  ['nobody else did anything', sheet('2027-01-01', 9), false, 0],
])('after a write it is read once more if %s', async (_, end, isBusy, reads) => {
  const { hours, asked, held, answer } = dayPage()
  await answer(0, sheet('2027-01-01', 8))
  // The rejection is swallowed here because two of the cases end the write with an error.
  const taken = hours.take(held()).catch(() => undefined)
  if (isBusy) hear('marek')
  // An event during a write doesn't load at once; the read waits until the write is over.
  expect(asked).toHaveLength(1)
  await answer(1, end)
  await taken
  // The additional read stays unanswered, so 9 can only come from the write, and 8 from the first
  // load.
  expect(hours.answer.value?.rows[0]?.hours).toBe('sheet' in end ? 9 : 8)
  expect(asked).toHaveLength(1 + reads)
})

test('a write’s answer for the day before isn’t shown under the new one', async () => {
  const { day, hours, held, answer } = dayPage()
  await answer(0, sheet('2027-01-01', 8))
  const taken = hours.take(held())
  day.value = '2027-01-02'
  await nextTick()
  // Number 1 is the write, 2 the load for the new day. The write ends last and still must not
  // replace the day on show.
  await answer(2, sheet('2027-01-02', 4))
  await answer(1, sheet('2027-01-01', 9))
  await taken
  expect(hours.answer.value?.day).toBe('2027-01-02')
})

test('the next person sees nothing that was asked for the one before', async () => {
  const { hours, answer } = dayPage()
  // The person changes while load 0 is under way. Its answer is dropped, and load 1 asks again for
  // the new person.
  useAuthStore().userId = 'marek'
  await answer(0, sheet('2027-01-01', 8))
  expect(hours.answer.value).toBeUndefined()
  await answer(1, sheet('2027-01-01', 2))
  expect(hours.answer.value?.rows[0]?.hours).toBe(2)
})
