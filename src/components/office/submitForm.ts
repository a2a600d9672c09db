import { nextTick } from 'vue'
import type { SubmitEventPromise } from 'vuetify'

/** The kit's defaults within a form: a field is followed by the next one, or by what is wrong with it. */
export const roomForFaultsOnly = { global: { hideDetails: 'auto' } } as const

/** Saves a form that is filled in properly; else the first field with a fault comes into view. */
export async function submitForm(submitted: SubmitEventPromise, save: () => void) {
  submitted.preventDefault()
  const form = submitted.target as HTMLElement
  if ((await submitted).valid) save()
  // Whoever saves may have found more.
  await nextTick()
  const faulty = form.querySelector('.v-input--error')
  faulty?.scrollIntoView({ block: 'center' })
  faulty?.querySelector<HTMLElement>('input, textarea')?.focus({ preventScroll: true })
}
