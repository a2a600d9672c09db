import { registerPlugin } from '@capacitor/core'
import { readonly, ref } from 'vue'
import { isNative } from '@/core/api/device'
import { loadVoices, pickVoice } from './voices'

interface SpeechPlugIn {
  speak: (options: { text: string; lang: string }) => Promise<void>
  stop: () => Promise<void>
}

const plugIn = registerPlugin<SpeechPlugIn>('TextToSpeech')

/** Whether this device is speaking, whoever asked it to. */
const speaking = ref(false)

/** Reads texts aloud. A new text interrupts the one before. */
export function useTextToSpeech() {
  return { isSupported, speak, stop, speaking: readonly(speaking) }
}

function isSupported(): boolean {
  return isNative() || 'speechSynthesis' in globalThis
}

/** False when nothing was spoken, for instance for want of a voice in that language. */
async function speak(text: string, lang = 'pl-PL'): Promise<boolean> {
  const words = withPauses(text.trim())
  if (!words) return false
  try {
    return isNative() ? await speakNatively(words, lang) : await speakInBrowser(words, lang)
  } catch {
    speaking.value = false
    return false
  }
}

async function stop() {
  speaking.value = false
  if (isNative()) await plugIn.stop().catch(() => undefined)
  else globalThis.speechSynthesis?.cancel()
}

async function speakNatively(text: string, lang: string): Promise<true> {
  speaking.value = true
  await plugIn.speak({ text, lang })
  speaking.value = false
  return true
}

async function speakInBrowser(text: string, lang: string): Promise<boolean> {
  const voice = pickVoice(await loadVoices(), lang)
  if (!voice) return false
  speechSynthesis.cancel()
  const utterance = new SpeechSynthesisUtterance(text)
  utterance.voice = voice
  utterance.lang = voice.lang
  // The end of what this one interrupted comes late and must not silence it.
  current = utterance
  const end = () => {
    if (current === utterance) speaking.value = false
  }
  utterance.addEventListener('end', end)
  utterance.addEventListener('error', end)
  speaking.value = true
  speechSynthesis.speak(utterance)
  return true
}

let current: SpeechSynthesisUtterance | undefined

/** A point after a number reads as "the fifth": list items and ends of sentences must not. */
function withPauses(text: string): string {
  return text.replace(/^(\d+)\.(?=\s)/gm, '$1)').replace(/(?<![\d.,])(\d+)\.(?=\s|$)/g, '$1,')
}
