import { registerPlugin } from '@capacitor/core'
import { readonly, ref } from 'vue'
import { isNative } from '@/core/api/device'
import { moneyToWords } from './moneyWords'
import { loadVoices, pickVoice } from './voices'

interface SpeechPlugIn {
  speak: (options: { text: string; lang: string }) => Promise<void>
  stop: () => Promise<void>
}

const plugIn = registerPlugin<SpeechPlugIn>('TextToSpeech')

/** Whether this device is speaking, whoever asked it to. */
const speaking = ref(false)
let lastText = 0
let isPrimed = false

/** Reads texts aloud. A new text interrupts the one before. */
export function useTextToSpeech() {
  return { isSupported, speak, stop, speaking: readonly(speaking), primeSpeech }
}

function isSupported(): boolean {
  return isNative() || 'speechSynthesis' in globalThis
}

/** False when nothing was spoken, for instance for want of a voice in that language. */
async function speak(text: string, lang = 'pl-PL'): Promise<boolean> {
  const words = withPauses(moneyToWords(text.trim(), lang))
  if (!words) return false
  try {
    return isNative() ? await speakNatively(words, lang) : await speakInBrowser(words, lang)
  } catch {
    return false
  }
}

/**
 * Browsers let a page speak only once somebody has touched it: call this inside a tap, for words
 * that come later.
 */
function primeSpeech() {
  if (isPrimed || isNative() || !isSupported()) return
  isPrimed = true
  const silence = new SpeechSynthesisUtterance(' ')
  silence.volume = 0
  speechSynthesis.speak(silence)
  void loadVoices()
}

async function stop() {
  speaking.value = false
  if (isNative()) await plugIn.stop().catch(() => undefined)
  else globalThis.speechSynthesis?.cancel()
}

async function speakNatively(text: string, lang: string): Promise<true> {
  const end = begin()
  try {
    await plugIn.speak({ text, lang })
  } finally {
    end()
  }
  return true
}

async function speakInBrowser(text: string, lang: string): Promise<boolean> {
  const voice = pickVoice(await loadVoices(), lang)
  if (!voice) return false
  speechSynthesis.cancel()
  const utterance = new SpeechSynthesisUtterance(text)
  utterance.voice = voice
  utterance.lang = voice.lang
  const end = begin()
  utterance.addEventListener('end', end)
  utterance.addEventListener('error', end)
  speechSynthesis.speak(utterance)
  return true
}

/** The end of a text that was interrupted comes late, and must not silence the one after it. */
function begin(): () => void {
  const text = ++lastText
  speaking.value = true
  return () => {
    if (text === lastText) speaking.value = false
  }
}

/** A point after a number reads as "the fifth": list items and ends of sentences must not. */
function withPauses(text: string): string {
  return text.replace(/^(\d+)\.(?=\s)/gm, '$1)').replace(/(?<![\d.,])(\d+)\.(?=\s|$)/g, '$1,')
}
