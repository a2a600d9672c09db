import type { Page } from 'playwright'
import { openTile, press } from './venue.ts'

/** Books what was bought at the market, as it is told; goods that are new here get their cards. */
export async function buyGoods(supply: Page, told: string, total: string) {
  await openTile(supply, '/market-intake')
  await supply.getByRole('textbox', { name: 'Dowód wewnętrzny' }).fill(told)
  await press(supply, 'Rozpoznaj')
  await supply.getByRole('button', { name: 'Zapisz dokument' }).waitFor()
  const unknown = supply.getByRole('button', { name: 'Załóż w kartotece' })
  for (let left = await unknown.count(); left > 0; left--) {
    await unknown.first().click()
    const card = supply.getByRole('dialog', { name: 'Nowa karta w magazynie' })
    await press(card, 'Załóż kartę')
    await card.waitFor({ state: 'hidden' })
  }
  await press(supply, 'Zapisz dokument')
  await supply.getByRole('listitem').filter({ hasText: total }).waitFor()
}

/** Counts one of the goods and hands the count in. */
export async function countGoods(supply: Page, name: string, amount: number) {
  await openTile(supply, '/stocktake')
  await supply.getByRole('searchbox').fill(name)
  const counted = supply.getByRole('textbox', { name: `Policzono: ${name}`, exact: true })
  await counted.fill(String(amount).replace('.', ','))
  await press(supply, 'Zapisz remanent')
  await press(supply.getByRole('dialog'), 'Zapisz remanent')
  await supply.getByText('Sporządził(a): Zenon').first().waitFor()
}

/** The owner looks at the difference that a count has found, and books it in their name. */
export async function approveCount(owner: Page, name: string, difference: string) {
  await openTile(owner, '/stocktake')
  await owner.getByRole('tab', { name: 'Historia' }).click()
  await owner.getByText('Sporządził(a): Zenon').first().click()
  await press(owner, 'Zatwierdź i zmień stan')
  await owner.getByRole('dialog').getByText(difference).waitFor()
  await press(owner.getByRole('dialog'), 'Zatwierdź i zmień stan')
  await owner.getByText(`Zatwierdził(a): ${name}`).waitFor()
}
