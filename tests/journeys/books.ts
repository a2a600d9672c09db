import type { Page } from 'playwright'
import { expect } from 'vitest'
import { press } from './venue.ts'

/** "1 234,56 zł" and "12,35 kg" as the numbers that people read there. */
export function readAmount(text: string | null): number {
  const [amount = ''] = /-?\d[\d\s]*(,\d+)?/.exec(text ?? '') ?? []
  return Number(amount.replace(/\s/g, '').replace(',', '.'))
}

/** The amounts that a page writes after these words, such as { Rachunki: 3 }. */
async function readBeside(page: Page, words: readonly string[]) {
  const text = await page.getByRole('main').innerText()
  const lines = text.split(/\n|\t/).map((line) => line.trim())
  const written = lines.filter(Boolean)
  return Object.fromEntries(
    words.map((word) => [word, readAmount(written[written.indexOf(word) + 1] ?? null)]),
  )
}

/** Waits until a page says so much beside these words. */
export const says = (page: Page, figures: Record<string, number>) =>
  expect.poll(() => readBeside(page, Object.keys(figures))).toEqual(figures)

/** The same of a page that shows one day at a time. */
export async function saysOfDays(page: Page, days: Record<string, Record<string, number>>) {
  for (const [day, figures] of Object.entries(days)) {
    await page.getByRole('textbox', { name: 'Dzień', exact: true }).fill(day)
    await says(page, figures)
  }
}

/** The hours of last month that people are paid for. */
export async function readTimesheet(owner: Page) {
  await owner.goto('/workday/month')
  await press(owner, 'Poprzedni miesiąc')
  await owner.getByText(/^Razem: \d/).waitFor()
  const people = await owner.getByRole('main').getByRole('listitem').allInnerTexts()
  return Object.fromEntries(
    people.map((text) => {
      const [name = ''] = text.split('\n')
      const [, hours = ''] = /Przepracowane\s([\d,]+)/.exec(text) ?? []
      return [name, Number(hours.replace(',', '.'))]
    }),
  )
}

/** What the store room's page says there is of these goods. */
export async function readStock<Name extends string>(page: Page, goods: readonly Name[]) {
  const stock: Partial<Record<Name, number>> = {}
  for (const name of goods) {
    await page.getByRole('searchbox').fill(name)
    const button = page.getByRole('button', { name, exact: true })
    const row = page.locator('.stock-row').filter({ has: button })
    stock[name] = readAmount(await row.locator('.stock-row__quantity').textContent())
  }
  return stock as Record<Name, number>
}

/** The owner's day in figures. */
export async function readFigures(owner: Page) {
  const read = async (name: string) =>
    readAmount(await owner.locator(`[data-owner=${name}] .figure__value`).textContent())
  return { revenue: await read('revenue'), tips: await read('tips') }
}

/** How guests have paid, by their table or number, as the day's history tells it. */
export async function readPayments(page: Page, places: readonly string[]): Promise<string[]> {
  await press(page, 'Menu')
  await page.getByRole('navigation').getByRole('link', { name: 'Historia' }).click()
  await press(page, 'Wg czasu czynności')
  // What lies far below the screen isn't drawn.
  await page.setViewportSize({ width: 1024, height: 3000 })
  const payments = places.map((place) =>
    page
      .locator(`.tag:text-is("${place}") + span`)
      .filter({ hasText: 'Zapłacono / zamknięto' })
      .innerText(),
  )
  return (await Promise.all(payments)).map((text) => {
    return text.replace(/^[^·]*· /, '').replaceAll('\u00A0', ' ')
  })
}
