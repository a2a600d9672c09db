import { nextTick } from 'vue'

/** Whoever adds a row goes on typing in it: the new one stands right before the button. */
export async function typeInNew({ currentTarget }: Event) {
  const button = currentTarget as HTMLElement
  await nextTick()
  button.previousElementSibling?.querySelector<HTMLElement>('input, textarea')?.focus()
}
