import { withTimeout } from '@/core/withTimeout'

let known: SpeechSynthesisVoice[] = []

/** The browser's voices. Some browsers load them only once they are asked for. */
export async function loadVoices(waitMs = 1500): Promise<SpeechSynthesisVoice[]> {
  const speech = globalThis.speechSynthesis
  if (!speech) return []
  if (!speech.getVoices().length && !known.length) {
    const loaded = new Promise((resolve) => {
      speech.addEventListener('voiceschanged', resolve, { once: true })
    })
    await withTimeout(loaded, waitMs)
  }
  const listed = speech.getVoices()
  if (listed.length) known = listed
  return known
}

/** The best voice for a language tag: of the very region, else of the language. */
export function pickVoice(
  voices: readonly SpeechSynthesisVoice[],
  tag: string,
): SpeechSynthesisVoice | undefined {
  const wanted = tag.toLowerCase()
  const exact = voices.filter((voice) => languageOf(voice) === wanted)
  const group = exact.length
    ? exact
    : voices.filter((voice) => languageOf(voice).startsWith(wanted.slice(0, 2)))
  return (
    group.find((voice) => voice.default) ?? group.find((voice) => voice.localService) ?? group[0]
  )
}

/** Android writes "pl_PL". */
function languageOf({ lang }: SpeechSynthesisVoice): string {
  return lang.toLowerCase().replace('_', '-')
}
