import type { Locator, Page } from 'playwright'

/** A dish that waits at a station, by any text on its ticket. */
export function ticket(station: Page, text: string): Locator {
  return station.getByRole('article').filter({ hasText: text })
}

/** Marks a dish as ready, or what was made ahead as done. */
export async function finish(station: Page, dish: string, button = 'Gotowe do odbioru') {
  await ticket(station, dish).getByRole('button', { name: button }).click()
  await ticket(station, dish).waitFor({ state: 'hidden' })
}

/** Makes so much of something that the plan or the buffet asks for. */
export async function makeAhead(station: Page, dish: string, amount: string, button?: string) {
  await station.getByRole('tab', { name: /^Produkcja/ }).click()
  await ticket(station, dish).getByRole('textbox', { name: 'Zrobiona ilość' }).fill(amount)
  await finish(station, dish, button ?? 'Zrobione')
}

/** A device that nobody has touched for a while went dark, and lights up for an order. */
export async function wake(station: Page) {
  const order = station.getByText('Dotknij ekranu')
  await order.waitFor()
  // It goes as soon as a finger comes down, before the tap is over.
  await order.click({ force: true })
  await order.waitFor({ state: 'hidden' })
}
