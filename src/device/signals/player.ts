import { shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { afterFirstScreen } from '@/core/boot/firstScreen'
import { useAuthStore } from '@/core/session/auth'
import { onSessionReset } from '@/core/session/sessionReset'
import { withTimeout } from '@/core/withTimeout'
import type { Note, screenTones, SignalKind } from './tones'

/** The venue's own recording in place of a built-in sound. */
export interface VenueSignal {
  kind: SignalKind
  dataUrl: string
  fileName: string
}

/** Nothing until they were read. */
const venueSignals = shallowRef<readonly VenueSignal[]>()
/** The venue that they belong to. */
let recordedAt: string | null = null
const recordings = new Map<SignalKind, HTMLAudioElement>()
const beginLoad = dropLateAnswers()
const unknownLength = 1500
const silence = 0.0001

let context: AudioContext | undefined
/** The page may not sound yet, and asking again is of no use before somebody has touched it. */
let isRefused = false
let tones: Promise<typeof import('./tones')> | undefined

/** They come once the first screen stands, so that they sound without a network, too. */
function builtInTones() {
  tones ??= afterFirstScreen(() => import('./tones')).catch((error: unknown) => {
    tones = undefined
    throw error
  })
  return tones
}
builtInTones().catch(() => undefined)

export function useVenueSignals() {
  return venueSignals
}

/**
 * Reads the venue's recordings and keeps them ready to sound at once. When it fails, those known
 * before go on sounding.
 */
export async function loadVenueSignals() {
  const mayShow = beginLoad()
  const venue = useAuthStore().activeVenueId
  const reply = await apiCall<unknown>('/venue/signals', { silentBackground: true })
  if (venue !== useAuthStore().activeVenueId || !mayShow()) return
  recordedAt = venue
  keepReady(Array.isArray(reply) ? (reply as VenueSignal[]) : [])
}

// Whoever takes over in the same venue hears the same sounds.
onSessionReset(() => {
  if (useAuthStore().activeVenueId !== recordedAt) keepReady(undefined)
})

function keepReady(signals: readonly VenueSignal[] | undefined) {
  venueSignals.value = signals
  recordings.clear()
  if (typeof Audio === 'undefined') return
  for (const { kind, dataUrl } of signals ?? []) {
    if (!dataUrl) continue
    const recording = new Audio(dataUrl)
    recording.preload = 'auto'
    recordings.set(kind, recording)
  }
}

/** Sounds a signal: the venue's recording, else the built-in tones. Never fails. */
export function playSignal(kind: SignalKind) {
  const recording = recordings.get(kind)
  if (!recording) return void playTone(kind)
  recording.currentTime = 0
  recording.play().catch(() => playTone(kind))
}

/** Browsers keep a page silent until somebody has touched it. */
export function unlockAudio() {
  void runningContext()
}

function playTone(kind: SignalKind) {
  return playNotes(({ signalTones }) => signalTones[kind])
}

/** Sounds a screen's own tones. Never fails. */
export function playScreenTone(kind: keyof typeof screenTones) {
  void playNotes((built) => built.screenTones[kind])
}

async function playNotes(choose: (built: typeof import('./tones')) => readonly Note[] | undefined) {
  const built = await builtInTones().catch(() => undefined)
  const notes = built && choose(built)
  const audio = notes?.length && (await runningContext())
  if (!notes || !audio) return
  const start = audio.currentTime
  for (const note of notes) playNote(audio, note, start + note.at)
}

/** Plays signals one after another, with a pause between them, for as long as somebody listens. */
export async function playSignalSequence(
  kinds: readonly SignalKind[],
  gapMs = 600,
  isWanted = () => true,
) {
  const built = await builtInTones().catch(() => undefined)
  for (const kind of kinds) {
    if (!isWanted()) return
    playSignal(kind)
    const length = signalDurationMs(kind, built?.signalTones[kind] ?? [])
    await new Promise((resolve) => setTimeout(resolve, length + gapMs))
  }
}

function signalDurationMs(kind: SignalKind, notes: readonly Note[]): number {
  const recording = recordings.get(kind)
  if (recording) {
    const { duration } = recording
    return Number.isFinite(duration) && duration > 0 ? duration * 1000 : unknownLength
  }
  return Math.max(0, ...notes.map(({ at, dur }) => (at + dur) * 1000))
}

/**
 * The one audio context, once it runs. A suspended one stands still: tones scheduled on it would
 * all sound together at the first touch.
 */
async function runningContext(): Promise<AudioContext | null> {
  try {
    const audio = (context ??= new AudioContext())
    const runs = () => audio.state === 'running'
    const isUseless = isRefused && navigator.userActivation?.hasBeenActive === false
    if (!runs() && !isUseless) {
      isRefused = true
      await withTimeout(audio.resume(), 300)
      isRefused = !runs()
    }
    return runs() ? audio : null
  } catch {
    return null
  }
}

function playNote(audio: AudioContext, note: Note, start: number) {
  const end = start + note.dur
  for (const { mult, gain } of note.partials ?? [{ mult: 1, gain: 1 }]) {
    const oscillator = new OscillatorNode(audio, { type: note.type })
    const loudness = new GainNode(audio, { gain: silence })
    oscillator.connect(loudness).connect(audio.destination)
    oscillator.frequency.setValueAtTime(note.freq * mult, start)
    if (note.to) oscillator.frequency.exponentialRampToValueAtTime(note.to * mult, end)
    loudness.gain.setValueAtTime(silence, start)
    loudness.gain.exponentialRampToValueAtTime(Math.max(note.gain * gain, 0.0002), start + 0.012)
    loudness.gain.exponentialRampToValueAtTime(silence, end)
    oscillator.start(start)
    oscillator.stop(end + 0.02)
  }
}
