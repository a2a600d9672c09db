/*
 * Holds one speaker switch for the whole page: a choice made here wins over the stored one, and
 * the speaker is on unless "0" is stored.
 */
import { computed, ref } from 'vue'
import { storeFlag } from './storedFlag'

const storageKey = 'morentaStaffSpeaker'
const chosen = ref<boolean>()
/**
 * Storage isn't reactive, so this is read once and then cached.
 */
const stored = computed(readStoredChoice)
const speakerOn = computed(() => chosen.value ?? stored.value)

/** Whether this device reads alerts and answers aloud. Signal tones play either way. */
export function useStaffSpeaker() {
  return { speakerOn, setSpeaker, toggle: () => setSpeaker(!speakerOn.value) }
}

function setSpeaker(on: boolean) {
  chosen.value = on
  storeFlag(storageKey, on)
  if (!on) globalThis.speechSynthesis?.cancel()
}

function readStoredChoice(): boolean {
  try {
    return localStorage.getItem(storageKey) !== '0'
  } catch {
    return true
  }
}
