/*
 * Runs one listening on the browser's recogniser and passes its results, errors and end to the
 * given report. A start that throws is tried once more after a short delay, and `retry` holds that
 * timer while it is pending. Stop and abort look at `retry` to choose between cancelling the timer
 * and calling the recogniser. Each way to finish leads through `end`, which schedules the
 * microphone's release before it reports.
 */
import { recognitionConstructor } from './recognitionConstructor'
import { openMicrophone, scheduleMicrophoneRelease } from './sharedMicrophone'
import type { SpeechEngine, SpeechOptions, SpeechReport } from './speechEngine'
import { voiceLog, voiceWordsLogged } from './voiceLog'

const retryDelay = 50

/** Nothing where the browser has no recogniser. */
export function browserSpeech(
  { lang, continuous, interimResults }: SpeechOptions,
  { onResult, onError, onEnd }: SpeechReport,
): SpeechEngine | undefined {
  const Recognition = recognitionConstructor()
  if (!Recognition) return undefined
  const recognition = new Recognition()
  Object.assign(recognition, { lang, continuous, interimResults, maxAlternatives: 1 })

  const begin = Date.now()
  const log = (...parts: unknown[]) => voiceLog(`${Date.now() - begin} ms`, ...parts)
  for (const type of ['speechstart', 'speechend']) {
    recognition.addEventListener(type, () => log(type))
  }
  recognition.addEventListener('result', (event) => {
    const { results, resultIndex } = event as SpeechRecognitionEvent
    // The event carries the results of the whole listening, and resultIndex is the first that
    // changed. With three results and an index of 2, only the third is reported, so earlier
    // phrases aren't heard twice.
    for (const result of Array.from(results).slice(resultIndex)) {
      const { transcript = '', confidence = 0 } = result[0] ?? {}
      const words = voiceWordsLogged() ? [transcript] : []
      log(result.isFinal ? 'final' : 'interim', confidence.toFixed(2), ...words)
      onResult(transcript, result.isFinal)
    }
  })
  recognition.addEventListener('error', (event) => {
    const { error } = event as SpeechRecognitionErrorEvent
    log('error', error)
    onError(error)
  })
  recognition.addEventListener('end', end)

  let retry: ReturnType<typeof setTimeout> | undefined

  function end() {
    log('end')
    scheduleMicrophoneRelease()
    onEnd()
  }

  function start() {
    log('start', lang, { continuous, interimResults })
    openMicrophone()
    try {
      recognition.start()
    } catch {
      // The one before may still be letting go of the microphone.
      retry = setTimeout(startAgain, retryDelay)
    }
  }

  function startAgain() {
    // From here on, a stop or abort must reach the recogniser itself instead of cancelling a timer
    // that has already fired.
    retry = undefined
    try {
      recognition.start()
    } catch (failure) {
      // The error goes first, because the session stops passing reports on once it has ended.
      onError((failure instanceof Error && failure.message) || 'start-failed')
      end()
    }
  }

  /** What hasn't begun reports no end, and must not begin to listen once nobody wants it. */
  function finish(by: 'stop' | 'abort') {
    if (retry === undefined) return recognition[by]()
    clearTimeout(retry)
    retry = undefined
    end()
  }

  return { start, stop: () => finish('stop'), abort: () => finish('abort') }
}
