/*
 * Covers how a caller waiting on start() gets its answer: true once takeNote() has run before the
 * configurator closes, false otherwise.
 */
import { expect, test } from 'vitest'
import { nextTick, ref } from 'vue'
import { useComposePreset } from './composePreset'

const spoken = { qty: 2, optionIds: ['thin'], note: 'bez soli' }

test('whoever asked for a dish learns that it was composed; its note goes to the first line', async () => {
  const open = ref(true)
  const { start, takeNote, preset } = useComposePreset(open)
  const composed = start(spoken)
  // The first call clears the preset, so the second line made from the same dish gets an empty
  // note.
  expect([takeNote(), takeNote()]).toEqual(['bez soli', ''])
  expect(preset.value).toBeNull()
  open.value = false
  expect(await composed).toBe(true)
})

test('closing the configurator without adding, or asking for another dish, ends the wait', async () => {
  const open = ref(true)
  const { start } = useComposePreset(open)
  const first = start(spoken)
  const second = start(spoken)
  // The second start() settles the first promise before anything was taken, hence false.
  expect(await first).toBe(false)
  open.value = false
  await nextTick()
  expect(await second).toBe(false)
})
