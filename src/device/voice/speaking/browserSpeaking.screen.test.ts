/*
 * Runs the browser's way of speaking against a fake synthesiser that collects utterances in a list
 * instead of sounding them. Nothing ends on its own: a test dispatches "end" on a collected
 * utterance to finish it.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { useTextToSpeech } from './useTextToSpeech'

interface Spoken extends EventTarget {
  text: string
  lang: string
}

const spoken: Spoken[] = []
class FakeUtterance extends EventTarget implements Spoken {
  lang = ''
  voice = null
  constructor(readonly text: string) {
    super()
  }
}
/**
 * The underscore is deliberate: the voice must still be found for "pl-PL", and the utterance then
 * takes over the voice's own spelling.
 */
const voices = [{ lang: 'pl_PL', name: 'Zosia' }]
const synthesis = Object.assign(new EventTarget(), {
  getVoices: () => voices,
  speak: (words: Spoken) => spoken.push(words),
  cancel: vi.fn(),
})
vi.stubGlobal('SpeechSynthesisUtterance', FakeUtterance)
vi.stubGlobal('speechSynthesis', synthesis)
afterAll(() => void vi.unstubAllGlobals())

const { speak, speaking } = useTextToSpeech()

test('a bill is read as people say it, and a new text takes the place of the one before', async () => {
  expect(await speak('1. Zupa, stolik 5. Razem 12,50 zł.')).toBe(true)
  expect(spoken.at(-1)).toMatchObject({
    text: '1) Zupa, stolik 5, Razem 12 złotych 50 groszy.',
    lang: 'pl_PL',
  })
  expect(await speak('Stolik 7')).toBe(true)
  // Each text cancels before it speaks, the first one too, hence two calls.
  expect(synthesis.cancel).toHaveBeenCalledTimes(2)
  // This end comes after the second text has begun, so it must not clear the shared flag.
  spoken[0]?.dispatchEvent(new Event('end'))
  expect(speaking.value).toBe(true)
  spoken[1]?.dispatchEvent(new Event('end'))
  expect(speaking.value).toBe(false)
})

test('without a voice in the language nothing is said', async () => {
  expect(await speak('Masa 5', 'tr-TR')).toBe(false)
  expect(await speak('   ')).toBe(false)
})
