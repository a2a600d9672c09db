/*
 * Runs one listening on the phone shell's recogniser through its Capacitor plug-in. `listen`
 * clears old listeners, checks permission and service, registers its own listeners and only then
 * starts. Words reach the report through `hear`, and a stop leaves them some time to arrive before
 * `finish` ends the listening. `isOver` makes that end happen once and silences whatever comes
 * later, as the plug-in's answers may arrive after an abort.
 */
import { registerPlugin, type PluginListenerHandle } from '@capacitor/core'
import { withTimeout } from '@/core/withTimeout'
import type { SpeechEngine, SpeechOptions, SpeechReport } from './speechEngine'

interface Matches {
  matches?: string[]
}

interface RecognitionPlugIn {
  available: () => Promise<{ available: boolean }>
  checkPermissions: () => Promise<{ speechRecognition: string }>
  requestPermissions: () => Promise<{ speechRecognition: string }>
  start: (options: {
    language: string
    maxResults: number
    partialResults: boolean
    popup: boolean
  }) => Promise<Matches | undefined>
  stop: () => Promise<void>
  addListener: {
    (event: 'partialResults', heard: (words: Matches) => void): Promise<PluginListenerHandle>
    (
      event: 'listeningState',
      heard: (state: { status: 'started' | 'stopped' }) => void,
    ): Promise<PluginListenerHandle>
  }
  removeAllListeners: () => Promise<void>
}

const plugIn = registerPlugin<RecognitionPlugIn>('SpeechRecognition')

/** Words still come in after the recogniser has reported its end. */
const settlingTime = 600

/** Some of the plug-in's answers never come. */
const patience = { check: 2000, request: 30_000, listener: 2000, removal: 500, start: 30_000 }

export function phoneSpeech(
  { lang }: SpeechOptions,
  { onResult, onError, onEnd }: SpeechReport,
): SpeechEngine {
  let isOver = false
  // Set by a final result, after which late partial words must not replace it.
  let isComplete = false
  let settling: ReturnType<typeof setTimeout> | undefined

  function finish() {
    if (isOver) return
    isOver = true
    clearTimeout(settling)
    void ignoreFailure(plugIn.removeAllListeners())
    onEnd()
  }

  function fail(code: string) {
    if (isOver) return
    // Reported before the end, because finish sets `isOver` and the session then passes nothing
    // more on.
    onError(code)
    finish()
  }

  function settle() {
    // The first call sets the clock and later ones don't extend it: with stop at 0 ms and
    // "stopped" at 200 ms, finish still runs at 600 ms.
    if (!isOver) settling ??= setTimeout(finish, settlingTime)
  }

  function hear({ matches }: Matches, isFinal = false) {
    const [words] = matches ?? []
    if (!words || isOver || isComplete) return
    isComplete = isFinal
    onResult(words, isFinal)
  }

  async function listen() {
    await withTimeout(ignoreFailure(plugIn.removeAllListeners()), patience.removal)
    if (!(await isAllowed())) return fail('not-allowed')
    const service = await withTimeout(ignoreFailure(plugIn.available()), patience.check)
    // A check that failed gives undefined and doesn't prevent listening; only a plain false does.
    if (service?.available === false) return fail('audio-capture')
    if (isOver) return
    await withTimeout(
      ignoreFailure(
        Promise.all([
          plugIn.addListener('partialResults', (words) => hear(words)),
          plugIn.addListener('listeningState', ({ status }) => status === 'stopped' && settle()),
        ]),
      ),
      patience.listener,
    )
    // An abort may have come during the waits above. Without this check the phone would start to
    // listen after its session had ended.
    if (isOver) return
    const options = { language: lang, maxResults: 3, partialResults: true, popup: false }
    const result = await withTimeout(plugIn.start(options), patience.start)
    // Where the words come bit by bit, the answer only says that it has begun.
    if (!result?.matches?.length) return
    // An answer that already holds words is the whole result, so it counts as final and the end
    // follows without a "stopped" event.
    hear(result, true)
    settle()
  }

  function end() {
    void ignoreFailure(plugIn.stop())
  }

  return {
    start() {
      listen().catch((failure) => fail((failure as Error).message || 'no-speech'))
    },
    stop() {
      end()
      settle()
    },
    abort() {
      // Finishing at once drops words still on their way, whereas stop waits for them.
      end()
      finish()
    },
  }
}

async function isAllowed(): Promise<boolean> {
  const now = await withTimeout(ignoreFailure(plugIn.checkPermissions()), patience.check)
  if (now?.speechRecognition === 'granted') return true
  // Reached only when permission isn't granted yet; this wait is far longer, since a person may
  // have to answer.
  const asked = await withTimeout(ignoreFailure(plugIn.requestPermissions()), patience.request)
  return asked?.speechRecognition === 'granted'
}

async function ignoreFailure<Result>(call: Promise<Result>): Promise<Result | undefined> {
  try {
    return await call
  } catch {
    return undefined
  }
}
