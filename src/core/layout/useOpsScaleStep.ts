import { computed, ref } from 'vue'
import { opsScaleSteps, type OpsScaleStep } from './opsZoom'

const storageKey = 'opsScale'
const chosen = ref<OpsScaleStep>()
const stored = computed(readStoredStep)
const step = computed(() => chosen.value ?? stored.value)

/** How large this device shows the operations screens: one choice for all of them. */
export function useOpsScaleStep() {
  return { step, setStep, STEPS: opsScaleSteps }
}

function setStep(next: OpsScaleStep) {
  chosen.value = next
  try {
    localStorage.setItem(storageKey, next)
  } catch {
    // The choice then holds until the page is closed.
  }
}

function readStoredStep(): OpsScaleStep {
  try {
    const name = localStorage.getItem(storageKey)
    return opsScaleSteps.find((known) => known === name) ?? 'l'
  } catch {
    return 'l'
  }
}
