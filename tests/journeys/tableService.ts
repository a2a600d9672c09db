import type { Locator, Page } from 'playwright'

/** Dishes by the card's categories; one that is named twice is ordered twice. */
type Dishes = Record<string, string[]>

/** What a waiter does for the guests at one table, on the board and in the dialog of their order. */
export function tableService(page: Page, label: string) {
  const dialog = page.getByRole('dialog', { name: `Zamówienie · ${label}`, exact: true })
  const checkout = page.getByRole('dialog', { name: 'Zamknięcie rachunku' })
  const line = (text: string) => dialog.getByRole('listitem').filter({ hasText: text })
  const bill = (number: number) => checkout.getByRole('region', { name: `Rachunek ${number}` })

  /** The table on the board while it is in this state, such as "Zajęty 120,00". */
  function table(state: string) {
    return page.getByRole('button', { name: new RegExp(`^${label} ${state}`) })
  }

  /** Taps what sends something, once more whenever no answer has come, until the screen shows it. */
  async function tap(button: Locator, shown: Locator) {
    const noAnswer = page.getByText('Serwer morenty nie odpowiada')
    do {
      await button.click()
      await noAnswer.first().waitFor({ state: 'hidden' })
      await shown.or(noAnswer).filter({ visible: true }).first().waitFor()
    } while (!(await shown.first().isVisible()))
  }

  async function choose(dishes: Dishes) {
    for (const [category, names] of Object.entries(dishes)) {
      await dialog.getByRole('button', { name: category, exact: true }).click()
      for (const name of names) {
        await dialog
          .getByRole('button', { name: `Więcej: ${name}` })
          .first()
          .click()
      }
    }
  }

  /** Sends what was chosen; the order then has this line. */
  async function send(shown: string) {
    const button = { name: /^(Złóż|Dodaj do) zamówieni/ }
    await dialog.getByRole('button', button).click()
    const review = page.getByRole('dialog', { name: 'Potwierdź zamówienie' })
    await tap(review.getByRole('button', button), line(shown))
    await review.waitFor({ state: 'hidden' })
  }

  return {
    dialog,
    bill,
    line,
    tap,
    table,
    choose,
    send,

    seatGuests: () => tap(table('Wolny'), dialog),
    openOrder: () => table('Zajęty').click(),
    hideOrder: () => dialog.getByRole('button', { name: 'Schowaj' }).click(),

    /** Takes a dish back, or asks its cook where it is in the pan already. */
    async correct(dish: string, reason: string) {
      await dialog.getByRole('button', { name: `Koryguj: ${dish}` }).click()
      const correction = page.getByRole('dialog', { name: 'Korekta pozycji' })
      await correction.getByRole('textbox').fill(reason)
      const corrected = line(reason).or(line('Czeka na zgodę kuchni'))
      await tap(correction.getByRole('button', { name: 'Koryguj' }), corrected)
    },

    /** Carries everything that stands ready to the table. */
    async serve(dishes: number) {
      const all = page.getByRole('button', {
        name: `Doniesiono cały stolik — ${label} (${dishes})`,
      })
      await all.click()
      await all.waitFor({ state: 'hidden' })
    },

    /** Gives each guest a bill with these lines. */
    async splitBills(bills: string[][]) {
      await dialog.getByRole('button', { name: 'Osobne rachunki' }).click()
      const question = page.getByRole('dialog', { name: 'osobne rachunki' })
      const seat = (number: number) => dialog.getByRole('button', { name: `Rachunek ${number} ` })
      await tap(question.getByRole('button', { name: 'Osobne rachunki' }), seat(1))
      for (const [index, lines] of bills.entries()) {
        const number = index + 1
        if (number > 1)
          await tap(dialog.getByRole('button', { name: 'Dodaj krzesło' }), seat(number))
        for (const text of lines) {
          const unassigned = line(text).getByRole('button', { name: 'Bez rachunku' })
          await tap(unassigned, line(text).getByText(`Rachunek ${number}`))
        }
      }
    },

    async openCheckout() {
      await dialog.getByRole('button', { name: /^(Zamknij wszystko|Pobierz płatność)$/ }).click()
      await checkout.waitFor()
    },

    /** Takes the money for one bill, or from the whole party, and reads out the receipt. */
    async takeMoney(part = checkout) {
      const receipt = page.getByRole('dialog').filter({ hasText: 'Paragon 10' })
      await tap(part.getByRole('button', { name: 'Zamknij rachunek' }), receipt)
      await receipt.getByRole('button', { name: 'Gotowe' }).click()
      await receipt.waitFor({ state: 'hidden' })
    },

    /** Sends a guest's BLIK code to the bank, which then asks the guest. */
    async sendBlik(code: string, part = checkout) {
      await part.getByRole('button', { name: 'BLIK' }).click()
      for (const digit of code) {
        await part.getByRole('button', { name: digit, exact: true }).click()
      }
      const asked = part.getByText('Potwierdź płatność')
      await tap(part.getByRole('button', { name: 'Wyślij do banku' }), asked)
    },

    closeTable: () =>
      tap(dialog.getByRole('button', { name: 'Zamknij stolik' }), table('Do sprzątnięcia')),
    clean: () => tap(table('Do sprzątnięcia'), table('Wolny')),
  }
}
