import type { Locator, Page } from 'playwright'

/** A dish that waits at a station, by any text on its ticket. */
export function ticket(station: Page, text: string): Locator {
  return station.getByRole('article').filter({ hasText: text })
}

/** Marks a dish as ready. */
export async function finish(station: Page, dish: string) {
  await ticket(station, dish).getByRole('button', { name: 'Gotowe do odbioru' }).click()
  await ticket(station, dish).waitFor({ state: 'hidden' })
}
