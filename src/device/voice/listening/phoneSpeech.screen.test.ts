/*
 * Runs useSpeechRecognition against a fake phone plug-in, from permission to the last phrase. The
 * fake keeps the latest listener for each event in `listeners`, and the tests call these by hand
 * to play the phone's part. Timers are real here, so waitFor sits out the settling time.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { enterPhoneShell } from '../../../../tests/screens/phoneShell'

const listeners: Record<string, (event: object) => void> = {}
const permission = vi.fn(async () => ({ speechRecognition: 'granted' }))
const start = vi.fn(async () => ({}))
/**
 * Like the phone, stopping reports the state to whoever registered last.
 */
const stop = vi.fn(async () => listeners.listeningState?.({ status: 'stopped' }))
enterPhoneShell({
  SpeechRecognition: {
    checkPermissions: permission,
    requestPermissions: permission,
    available: async () => ({ available: true }),
    start,
    stop,
    removeAllListeners: async () => undefined,
    addListener: async ({ eventName }: { eventName: string }, listener: () => void) => {
      listeners[eventName] = listener
      return eventName
    },
  },
})
/**
 * Loaded only after the shell is in place, since phoneSpeech registers its plug-in while it loads.
 */
const { useSpeechRecognition } = await import('./useSpeechRecognition')

// The tests count calls of start, so each has to begin from zero.
afterEach(() => void start.mockClear())

/** Composables live in a component, or in its like. */
const inScope = (run: () => Promise<void>) => () => effectScope().run(run)

function listener() {
  const heard: string[] = []
  const recognition = useSpeechRecognition()
  return {
    ...recognition,
    heard,
    begin: () => recognition.start({ onPhrase: (text) => heard.push(text) }),
  }
}

test(
  'words that come after the phone has stopped listening still count',
  inScope(async () => {
    const { begin, heard, isListening } = listener()
    await begin()
    // begin resolves before the plug-in has started; once start is called, both listeners are
    // registered.
    await vi.waitFor(() => expect(start).toHaveBeenCalled())
    listeners.partialResults?.({ matches: ['dwa'] })
    listeners.listeningState?.({ status: 'stopped' })
    // This falls within the 600 ms of settling and replaces "dwa" as the interim text, which
    // becomes the phrase at the end.
    listeners.partialResults?.({ matches: ['dwa piwa'] })
    await vi.waitFor(() => expect(isListening.value).toBe(false))
    expect(heard).toEqual(['dwa piwa'])
  }),
)

test(
  'what was said before another field began to listen stays where it was said',
  inScope(async () => {
    const [first, second] = [listener(), listener()]
    await first.begin()
    await vi.waitFor(() => expect(start).toHaveBeenCalledTimes(1))
    listeners.partialResults?.({ matches: ['stolik'] })
    // Acquiring the second session aborts the first, whose end turns its interim "stolik" into a
    // phrase for its own onPhrase.
    await second.begin()
    await vi.waitFor(() => expect(start).toHaveBeenCalledTimes(2))
    listeners.partialResults?.({ matches: ['bez cebuli'] })
    second.stop()
    await vi.waitFor(() => expect(second.isListening.value).toBe(false))
    expect([first.heard, second.heard]).toEqual([['stolik'], ['bez cebuli']])
  }),
)

test(
  'without permission nothing listens',
  inScope(async () => {
    // Check and request share this mock, so both refuse. Nothing sets it back afterwards, so a
    // test added below would be refused, too.
    permission.mockResolvedValue({ speechRecognition: 'denied' })
    const { begin, error, isListening } = listener()
    await begin()
    await vi.waitFor(() => expect(error.value).toBe('not-allowed'))
    expect(isListening.value).toBe(false)
    expect(start).not.toHaveBeenCalled()
  }),
)
