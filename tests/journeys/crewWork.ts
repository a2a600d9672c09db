import type { Page } from 'playwright'
import { openTile, press } from './venue.ts'

interface Job {
  /** As the list of roles has it. */
  role: string
  /** What an hour costs, as it is typed. */
  rate: string
}

/** Asks somebody to join, and writes down what was agreed. */
export async function hire(owner: Page, email: string, { role, rate }: Job) {
  await press(owner, 'Zaproś do załogi')
  const invitation = owner.getByRole('dialog', { name: 'Zaproś do załogi' })
  await invitation.getByRole('textbox', { name: 'Adres e-mail' }).fill(email)
  await invitation.getByRole('combobox', { name: 'Rola' }).click({ force: true })
  await owner.getByRole('option', { name: role }).click()
  await press(invitation, 'Zaproś do załogi')
  const card = owner.getByRole('dialog', { name: `Warunki pracy · ${email}` })
  await card.getByRole('textbox', { name: 'Stawka' }).fill(rate)
  await press(card, 'Zapisz')
  await card.waitFor({ state: 'hidden' })
}

/** Plans somebody on the schedule for a day of the week that it shows, 0 for Monday. */
export async function planShift(
  owner: Page,
  name: string,
  weekday: number,
  from: string,
  to: string,
) {
  const row = owner.getByRole('row').filter({ has: owner.getByText(name, { exact: true }) })
  await row.getByRole('gridcell').nth(weekday).click()
  await owner.getByRole('listitem').filter({ hasText: 'Dodaj zmianę' }).click()
  const shift = owner.getByRole('dialog', { name: 'Nowa zmiana' })
  await shift.getByRole('textbox', { name: 'Od' }).fill(from)
  await shift.getByRole('textbox', { name: 'Do' }).fill(to)
  await press(shift, 'Zapisz')
  await shift.waitFor({ state: 'hidden' })
}

/** Two colleagues swap shifts, and a manager allows it. */
export async function swapShifts(asker: Page, colleague: Page, manager: Page) {
  await asker.goto('/me')
  const given = asker.locator('[data-me-shift]').filter({ hasText: 'Oddaj albo zamień' }).last()
  await press(given, 'Oddaj albo zamień')
  await asker.getByText('Zamień się', { exact: true }).click()
  const question = asker.getByRole('dialog', { name: 'Z kim się zamieniasz?' })
  await question.getByRole('radio').first().click()
  await press(question, 'Zaproponuj zamianę')
  await press(colleague.getByRole('dialog').filter({ hasText: 'zamianę' }), 'Zgadzam się')
  await press(manager.getByRole('dialog').filter({ hasText: 'zamienić' }), 'Zatwierdź')
  await asker.getByText('Zatwierdzone').waitFor()
}

/** Whoever has the key begins the working day, or ends it. */
export async function turnDay(owner: Page, turn: 'Rozpocznij dzień' | 'Zakończ dzień') {
  await owner.getByRole('button', { name: /^Status/ }).click()
  await press(owner, turn)
  await owner.getByRole('button', { name: turn, exact: true }).waitFor({ state: 'hidden' })
  await owner.keyboard.press('Escape')
  // Pressed again before its list has gone, "Status" opens nothing.
  await owner.getByText('Załoga w lokalu', { exact: true }).waitFor({ state: 'detached' })
}

/** Marks on the roster who comes and who leaves, and keeps the minutes in between. */
export function timeClock(manager: Page) {
  const since = new Map<string, number>()
  const minutes: Record<string, number> = {}

  async function mark(status: 'Jest' | 'Nie ma', names: readonly string[]) {
    await openTile(manager, '/manager/roster')
    for (const name of names) {
      const choice = manager.getByRole('button', { name: `${status}: ${name}`, exact: true })
      // It shows at once, and counts from when the server hears of it.
      const heard = manager.waitForResponse((reply) => reply.request().method() === 'PATCH')
      await choice.click()
      await heard
      await manager.locator('[aria-pressed=true]').and(choice).waitFor()
    }
  }

  return {
    minutes,
    async come(...names: string[]) {
      await mark('Jest', names)
      for (const name of names) since.set(name, Date.now())
    },
    async leave(...names: string[]) {
      await mark('Nie ma', names)
      for (const name of names) {
        const worked = (Date.now() - (since.get(name) ?? NaN)) / 60_000
        minutes[name] = (minutes[name] ?? 0) + worked
      }
    },
  }
}

/** A waiter counts the money that they took. */
export async function handInCash(waiter: Page, amount: string) {
  await waiter.goto('/worktime')
  await press(waiter, 'Rozlicz gotówkę')
  await waiter.getByRole('textbox', { name: 'Policzone' }).fill(amount)
  await press(waiter, 'Rozlicz')
  await press(waiter.getByRole('dialog', { name: 'Rozliczenie gotówki' }), 'Gotowe')
}
