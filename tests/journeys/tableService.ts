import type { Locator, Page } from 'playwright'
import { expect } from 'vitest'

/** Dishes by the card's categories; one that is named twice is ordered twice. */
type Dishes = Record<string, string[]>

/** What a waiter does for the guests at one table, on the board and in the dialog of their order. */
export function tableService(page: Page, label: string) {
  const dialog = page.getByRole('dialog', { name: `Zamówienie · ${label}`, exact: true })
  const checkout = page.getByRole('dialog', { name: 'Zamknięcie rachunku' })
  const button = (name: string | RegExp) => dialog.getByRole('button', { name })
  const line = (text: string) => dialog.getByRole('listitem').filter({ hasText: text })
  const bill = (number: number) => checkout.getByRole('region', { name: `Rachunek ${number}` })

  /** The table on the board while it is in this state, such as "Zajęty 120,00". */
  function table(state: string) {
    return page.getByRole('button', { name: new RegExp(`^${label} ${state}`) })
  }

  /** Taps a button that goes once its work is done; when no answer comes, people tap again. */
  async function tap(target: Locator) {
    const noAnswer = page.getByText('Serwer morenty nie odpowiada').first()
    await target.click()
    const isStillThere = async () => {
      if (await noAnswer.isVisible()) await target.click({ timeout: 500 }).catch(() => undefined)
      return target.isVisible()
    }
    await expect.poll(isStillThere).toBe(false)
  }

  return {
    dialog,
    button,
    line,
    bill,
    table,
    tap,

    seatGuests: () => tap(table('Wolny')),
    openOrder: () => table('Zajęty').click(),
    hideOrder: () => button('Schowaj').click(),

    async choose(dishes: Dishes) {
      for (const [category, names] of Object.entries(dishes)) {
        await dialog.getByRole('button', { name: category, exact: true }).click()
        for (const name of names) await button(`Więcej: ${name}`).first().click()
      }
    },

    /** Looks over what was chosen and sends it. */
    async send() {
      const name = /^(Złóż|Dodaj do) zamówieni/
      await button(name).click()
      const review = page.getByRole('dialog', { name: 'Potwierdź zamówienie' })
      await tap(review.getByRole('button', { name }))
    },

    /** Takes a dish back, or asks its cook where it is in the pan already. */
    async correct(dish: string, reason: string) {
      await button(`Koryguj: ${dish}`).click()
      const correction = page.getByRole('dialog', { name: 'Korekta pozycji' })
      await correction.getByRole('textbox').fill(reason)
      await tap(correction.getByRole('button', { name: 'Koryguj' }))
    },

    /** Carries everything that stands ready to the table. */
    async serve(dishes: number) {
      const all = page.getByRole('button', {
        name: `Doniesiono cały stolik — ${label} (${dishes})`,
      })
      // On a phone only the first few stand there at once.
      const more = page.getByRole('button', { name: /^jeszcze \d/ })
      await all.or(more).first().waitFor()
      if (!(await all.isVisible())) await more.first().click()
      await tap(all)
    },

    /** Gives each guest a bill with these lines. */
    async splitBills(bills: string[][]) {
      await button('Osobne rachunki').click()
      const question = page.getByRole('dialog', { name: 'osobne rachunki' })
      await tap(question.getByRole('button', { name: 'Osobne rachunki' }))
      for (const [index, lines] of bills.entries()) {
        if (index > 0) await button('Dodaj krzesło').click()
        await button(`Rachunek ${index + 1} `)
          .and(page.locator('[aria-pressed=true]'))
          .waitFor()
        for (const text of lines) {
          await tap(line(text).getByRole('button', { name: 'Bez rachunku' }))
        }
      }
    },

    openCheckout: () => button(/^(Zamknij wszystko|Pobierz płatność)$/).click(),

    /** Takes the money for one bill, or from the whole party, and reads out the receipt. */
    async takeMoney(part = checkout) {
      await part.getByRole('button', { name: 'Zamknij rachunek' }).click()
      const receipt = page.getByRole('dialog').filter({ hasText: /Paragon \d/ })
      await tap(receipt.getByRole('button', { name: 'Gotowe' }))
    },

    /** Sends a guest's BLIK code to the bank, which then asks the guest. */
    async sendBlik(code: string, part = checkout) {
      await part.getByRole('button', { name: 'BLIK' }).click()
      for (const digit of code) {
        await part.getByRole('button', { name: digit, exact: true }).click()
      }
      await tap(part.getByRole('button', { name: 'Wyślij do banku' }))
    },

    closeTable: () => tap(button('Zamknij stolik')),
    clean: () => tap(table('Do sprzątnięcia')),
  }
}
