import { playNotes } from '@/device/signals/player'

const note = { dur: 0.4, type: 'sine', gain: 0.3 } as const

/** Something new waits for the waiter. */
export function readyChime() {
  void playNotes([
    { at: 0, freq: 1320, ...note },
    { at: 0.18, freq: 1760, ...note },
  ])
}
