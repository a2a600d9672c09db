import { isNative } from '@/core/api/device'
import { withTimeout } from '@/core/withTimeout'
import { browserSpeech } from './browserSpeech'
import { phoneSpeech } from './phoneSpeech'
import type { SpeechEngine, SpeechOptions, SpeechReport } from './speechEngine'

interface SpeechSession extends SpeechEngine {
  ended: Promise<void>
  end(): void
}

const endingTime = 500

/** What listens now: a page has one microphone, and a sentence one listener. */
let current: SpeechSession | undefined

/**
 * Ends whatever else was listening and begins. Resolves to nothing where this device has no
 * recogniser.
 */
export async function acquire(
  options: SpeechOptions,
  report: SpeechReport,
): Promise<SpeechEngine | undefined> {
  for (let session = current; session; session = current) {
    session.abort()
    await withTimeout(session.ended, endingTime)
    // Some recognisers never report their end.
    session.end()
  }
  return begin(options, report)
}

function begin(options: SpeechOptions, report: SpeechReport): SpeechEngine | undefined {
  let resolveEnded: () => void
  const ended = new Promise<void>((resolve) => (resolveEnded = resolve))
  const isCurrent = () => current === session

  function end() {
    if (!isCurrent()) return
    current = undefined
    report.onEnd()
    resolveEnded()
  }

  const engine = (isNative() ? phoneSpeech : browserSpeech)(options, {
    onResult: (text, isFinal) => isCurrent() && report.onResult(text, isFinal),
    onError: (code) => isCurrent() && report.onError(code),
    onEnd: end,
  })
  const session: SpeechSession | undefined = engine && { ...engine, ended, end }
  current = session
  session?.start()
  return session
}
