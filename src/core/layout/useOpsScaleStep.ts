import { computed, ref } from 'vue'
import { readStored, writeStored } from '../deviceStorage'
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
  writeStored(storageKey, next)
}

function readStoredStep(): OpsScaleStep {
  const name = readStored(storageKey)
  return opsScaleSteps.find((known) => known === name) ?? 'l'
}
