import { onScopeDispose, ref } from 'vue'
import { playSignal, playSignalSequence, unlockAudio } from '@/device/signals/player'
import type { SignalKind } from '@/device/signals/tones'

const shownPlaying = 1600

/** Lets people listen to one signal, or to one after another. */
export function useSignalPlayer(kinds: readonly SignalKind[]) {
  const playing = ref<SignalKind>()
  const playingAll = ref(false)
  let isOpen = true
  // On any other page a signal means that somebody is waiting.
  onScopeDispose(() => (isOpen = false))

  function play(kind: SignalKind) {
    unlockAudio()
    playing.value = kind
    playSignal(kind)
    setTimeout(() => {
      if (playing.value === kind) playing.value = undefined
    }, shownPlaying)
  }

  async function playAll() {
    if (playingAll.value) return
    playingAll.value = true
    unlockAudio()
    try {
      await playSignalSequence([...kinds], undefined, () => isOpen)
    } finally {
      playingAll.value = false
    }
  }

  return { playing, playingAll, play, playAll }
}
