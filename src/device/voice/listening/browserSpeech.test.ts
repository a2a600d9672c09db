/*
 * Drives browserSpeech with a fake recogniser whose first start throws, under fake timers, to
 * compare a retry that is left to run with one that is aborted before its time.
 */
import { expect, test, vi } from 'vitest'
import { browserSpeech } from './browserSpeech'

/** The recogniser before this one still holds the microphone. */
const begin = vi.fn<() => void>()
class BusyRecognizer extends EventTarget {
  start = begin
  stop() {}
  abort() {}
}

test('a listening that nobody wants any more doesn’t begin once the microphone is free', () => {
  vi.useFakeTimers()
  Object.assign(globalThis, { SpeechRecognition: BusyRecognizer })
  const onEnd = vi.fn<() => void>()
  const report = { onResult: vi.fn<() => void>(), onError: vi.fn<() => void>(), onEnd }
  const options = { lang: 'pl-PL', continuous: true, interimResults: true }
  const listen = () => {
    begin.mockReset().mockImplementationOnce(() => {
      throw new Error('busy')
    })
    const speech = browserSpeech(options, report)
    speech?.start()
    return speech
  }

  listen()
  vi.runAllTimers()
  expect(begin).toHaveBeenCalledTimes(2)

  // Aborting before the timers run cancels the retry, so begin keeps its single failed call. The
  // fake fires no end event, so the one onEnd comes from browserSpeech itself.
  listen()?.abort()
  vi.runAllTimers()
  expect(begin).toHaveBeenCalledOnce()
  expect(onEnd).toHaveBeenCalledOnce()
})
