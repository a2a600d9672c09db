/*
 * Runs a venue from its opening through three working days to the first of the next month, then
 * compares what its pages and exported files say with sums worked out here. PassingDays sets the
 * time, and each person acts on a page of their own. The helpers above the test perform one
 * episode each; they share the venue and its books, so a portion, payment or shift added in one of
 * them changes the expected figures at the end. The steps must run in order of time, with each
 * working day started and ended around its work.
 */
import { readFile } from 'node:fs/promises'
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { round3, roundMoney, sumMoney } from '../../src/core/money.ts'
import { numbers, unlocked } from '../rules/lockedFiles.ts'
import { readFigures, readStock, readTimesheet, says, saysOfDays } from './books.ts'
import { handInCash, hire, planShift, swapShifts, timeClock, turnDay } from './crewWork.ts'
import { bringToDoor } from './deliveryWork.ts'
import { join, opening } from './opening.ts'
import { PassingDays } from './passingDays.ts'
import { finish, wake } from './stationWork.ts'
import { approveCount, buyGoods, countGoods } from './storeWork.ts'
import { tableService } from './tableService.ts'
import { fillSignIn, openTile, press, useBrowser } from './venue.ts'

useBrowser()

const venueName = 'Pod Dębami'
const soup = 'Zupa dnia'
const price = 18
const deliveryFee = 9.9
const rent = 3100
/** What a portion takes, in kilograms, and what a kilogram costs at the market. */
const goods = {
  ziemniaków: { portion: 0.15, bought: 12.115, cost: 2.5 },
  kiełbasy: { portion: 0.085, bought: 7.405, cost: 31 },
}
/**
 * 0.15 × 2.5 + 0.085 × 31 = 0.375 + 2.635, so a portion costs 3.01. Losses and the operating
 * result are both reckoned from this rounded figure.
 */
const portionCost = roundMoney(
  Object.values(goods).reduce((sum, { portion, cost }) => sum + portion * cost, 0),
)

const jobs = {
  Kasia: { role: 'Kelner', rate: 31 },
  Ola: { role: 'Kelner', rate: 32 },
  Piotr: { role: 'Kucharz', rate: 40.5 },
  Marek: { role: 'Menadżer', rate: 45 },
  Zenon: { role: 'Zaopatrzeniowiec', rate: 30 },
  Kuba: { role: 'Kurier', rate: 29 },
}
type Name = keyof typeof jobs
type Crew = Record<Name, Page> & { owner: Page }
const names = Object.keys(jobs) as Name[]
const mailOf = (name: string) => `${name.toLowerCase()}@demo.pl`

async function openVenue(venue: PassingDays): Promise<Page> {
  const phone = await join(venue, 'opening@demo.pl', 'Nadia')
  const steps = opening(phone)
  await steps.answerHowItSells()
  await steps.describeVenue(venueName)
  await steps.setHours()
  await steps.furnish()
  await steps.takeOverMenu()
  await steps.letGuestsIn()
  await phone.context().close()
  // The owner works on from a fresh device, so signing in also proves that the account made by the
  // invitation holds.
  const owner = await venue.newDevice()
  await fillSignIn(owner, 'opening', 'nowehaslo')
  await owner.waitForURL('**/owner')
  return owner
}

async function writeRecipe(owner: Page) {
  await openTile(owner, '/recipes')
  await owner.getByText(soup, { exact: true }).click()
  await press(owner, 'Podyktuj recepturę')
  const dictation = owner.getByRole('dialog', { name: 'Podyktuj recepturę' })
  // The recipe is dictated in grams, so 0.15 becomes "150 gramów ziemniaków"; the amounts come
  // from the same table as the expected stock.
  const told = Object.entries(goods).map(
    ([name, { portion }]) => `${portion * 1000} gramów ${name}`,
  )
  await dictation.getByRole('textbox', { name: 'Z czego robisz to danie?' }).fill(told.join(', '))
  await press(dictation, 'Ułóż recepturę')
  // One click for each ingredient told. Taking the first button each time relies on a handled
  // ingredient losing its own.
  for (const _ of told)
    await dictation.getByRole('button', { name: 'Załóż składnik' }).first().click()
  await press(dictation, 'Wstaw do receptury')
  await press(owner, 'Zapisz recepturę')
  // The menu taken over at the opening has five dishes, and this recipe leaves four without one.
  await owner.getByText('Bez receptury (4)').waitFor()
}

async function gatherCrew(venue: PassingDays, owner: Page): Promise<Crew> {
  await openTile(owner, '/admin/staff')
  for (const name of names) {
    const { role, rate } = jobs[name]
    await hire(owner, mailOf(name), { role, rate: String(rate).replace('.', ',') })
  }
  // Hiring is finished by now, which frees the owner's page for the recipe while the newcomers
  // join on phones of their own.
  const [phones] = await Promise.all([
    Promise.all(names.map(async (name) => [name, await join(venue, mailOf(name), name)] as const)),
    writeRecipe(owner),
  ])
  return { ...(Object.fromEntries(phones) as Record<Name, Page>), owner }
}

async function planWeek({ owner }: Crew) {
  await openTile(owner, '/schedule')
  // Days 4, 5 and 6 are Friday, Saturday and Sunday. The later swap gives Kasia the Saturday night
  // and Ola the Sunday, which is why Kasia clocks in on Saturday and Ola reports ill on Sunday.
  await planShift(owner, 'Kasia', 4, '12:00', '20:00')
  await planShift(owner, 'Ola', 5, '18:00', '03:00')
  await planShift(owner, 'Kasia', 6, '12:00', '20:00')
  await press(owner, 'Opublikuj')
  await press(owner.getByRole('dialog'), 'Opublikuj')
}

/** People come to work and take out their phones, which had told them that the venue is closed. */
const openAnew = (...phones: Page[]) => Promise.all(phones.map((phone) => phone.reload()))

/** Three soups are eaten and one is spoilt; the guests pay in two ways and leave a tip. */
async function serveLunch(venue: PassingDays, { Kasia: waiter, Piotr: cook }: Crew) {
  const table = tableService(waiter, 'Stolik 1')
  await press(waiter, 'Ekran główny')
  await table.seatGuests()
  await table.choose({ ZUPY: [soup, soup, soup] })
  await table.send()
  await table.hideOrder()
  await wake(cook)
  await finish(cook, soup)
  await table.openOrder()
  // The fourth soup is ordered separately to get a line of its own; the correction below finds it
  // as "1×" and leaves the line of three alone.
  await table.button('Dodatkowe zamówienie').click()
  await table.choose({ ZUPY: [soup] })
  await table.send()
  await finish(cook, soup)
  await press(table.line(`1× ${soup}`), `Koryguj: ${soup}`)
  const correction = waiter.getByRole('dialog', { name: 'Korekta pozycji' })
  await correction.getByRole('textbox').fill('Przesolona')
  await correction.getByRole('checkbox').click()
  await press(correction, 'Koryguj')
  await table.line('Przesolona').waitFor()
  await table.tap(table.button(`Doniesiono: ${soup}`))

  await venue.itIs('2027-10-29T13:40+02:00')
  await table.openCheckout()
  const checkout = waiter.getByRole('dialog', { name: 'Zamknięcie rachunku' })
  await press(checkout, 'Mieszana')
  await checkout.getByRole('radio', { name: /^5,00/ }).click()
  // Of the 54,00 for three soups, 30 is paid in cash and 24 by card. The tip of 5 is counted apart
  // from both.
  await checkout.getByRole('textbox', { name: 'Gotówką' }).fill('30')
  await table.takeMoney()
  await table.clean()
}

async function deliverSoup(venue: PassingDays, { Kuba: courier, Piotr: cook }: Crew) {
  await press(courier, 'Jestem gotowa do dostaw')
  const order = { venue: venueName, channel: 'delivery', qty: 2, collect: 'cash' }
  // The number returned for the guest's order is what the courier's page is searched by at the
  // end. Two soups and the delivery fee make 45,90, collected in cash.
  const [{ number }] = await venue.simulate<[{ number: string }]>('/guest/takeout', order)
  await wake(cook)
  await finish(cook, soup)
  await bringToDoor(courier, number)
}

/** Guests who came before the clocks went back pay twenty minutes earlier. */
async function serveAtNight(venue: PassingDays, { Kasia: waiter, Piotr: cook }: Crew) {
  await venue.itIs('2027-10-31T02:40+02:00')
  const table = tableService(waiter, 'Stolik 1')
  await press(waiter, 'Ekran główny')
  await table.seatGuests()
  await table.choose({ ZUPY: [soup, soup] })
  await table.send()
  await table.hideOrder()
  await wake(cook)
  await finish(cook, soup)
  // The wall clock reads twenty minutes less, yet forty minutes have passed: 02:40 at +02:00 is
  // 00:40 UTC, and 02:20 at +01:00 is 01:20 UTC.
  await venue.itIs('2027-10-31T02:20+01:00')
  await table.openOrder()
  await table.tap(table.button(`Doniesiono: ${soup}`))
  await table.openCheckout()
  await press(waiter.getByRole('dialog', { name: 'Zamknięcie rachunku' }), 'Karta')
  await table.takeMoney()
  await table.clean()
}

async function reportIll({ Ola: waiter, Marek: manager }: Crew) {
  await waiter.goto('/me')
  await press(waiter.locator('[data-me-shift]'), 'Nie przyjdę')
  await press(waiter.getByRole('dialog'), 'Choroba')
  await press(waiter.getByRole('dialog'), 'Zgłoś nieobecność')
  // The manager may have other dialogs open, so the report is picked out by its reason.
  await press(manager.getByRole('dialog').filter({ hasText: 'choroba' }), 'Przyjmuję')
}

async function giveBackSoup(manager: Page) {
  await openTile(manager, '/receipts')
  // Receipt #1 is the lunch, the first bill closed. One of its three soups is given back, two days
  // after it was paid.
  await press(manager, 'Koryguj: #1')
  const refund = manager.getByRole('dialog', { name: 'Korekta paragonu — #1' })
  await press(refund, `Ile: ${soup} +1`)
  await refund.getByRole('textbox', { name: 'Powód' }).fill('Zimna')
  await press(refund, 'Zapisz korektę')
  await manager
    .getByRole('listitem')
    .filter({ hasText: `skorygowano −${price},00 zł` })
    .waitFor()
}

async function payRent(owner: Page) {
  await openTile(owner, '/owner/costs')
  // The clock already stands at the first of November, so the rent has to be entered one month
  // back.
  await press(owner, 'Poprzedni miesiąc')
  const fixed = owner.getByRole('region', { name: 'Koszty stałe' })
  await fixed.getByRole('textbox', { name: 'Za co' }).fill('Czynsz')
  await fixed.getByRole('textbox', { name: 'Kwota' }).fill(String(rent))
  await press(fixed, 'Dodaj koszt')
  await fixed.getByText('3 100 zł').first().waitFor()
}

/** The accountant gets last month's package by mail; the owner opens the same one. */
async function sendPackage(venue: PassingDays, owner: Page) {
  await owner.goto('/owner/data-export')
  await owner.getByRole('textbox', { name: 'E-mail księgowości' }).fill('anna@biuro.pl')
  await press(owner, 'Wyślij księgowości')
  const ready = owner.getByRole('listitem').filter({ hasText: 'październik 2027' })
  await ready.waitFor()
  await venue.itIs('2027-11-01T10:01+01:00')
  await ready.getByText('Wysłano na anna@biuro.pl').waitFor()
  // Listening starts before the click; a download that began sooner than the wait would be missed.
  const download = owner.waitForEvent('download')
  await press(ready, 'Pobierz')
  // The second argument is the NIP typed at the opening, without its hyphens.
  return unlocked(await readFile(await (await download).path()), '1234563218')
}

test('after a month, hours, sales, cash, goods and papers say the same everywhere', async () => {
  const venue = await PassingDays.beginningAt('2027-10-28T10:00+02:00')
  const owner = await openVenue(venue)
  const crew = await gatherCrew(venue, owner)
  const { Kasia: kasia, Marek: marek, Zenon: zenon } = crew
  await planWeek(crew)
  // One clock serves all three days: it adds up the minutes per person, and the wages and hours
  // expected below are taken from it.
  const clock = timeClock(marek)

  await venue.itIs('2027-10-29T11:58+02:00')
  await turnDay(owner, 'Rozpocznij dzień')
  await openAnew(kasia, crew.Ola, crew.Piotr, crew.Kuba)
  for (const phone of [kasia, crew.Ola]) {
    await press(phone.getByRole('dialog').filter({ hasText: 'Nowy grafik' }), 'OK, wiem')
  }
  await clock.come('Marek', 'Kasia', 'Piotr', 'Zenon')
  // Amounts and prices are spoken with decimal commas, as in "12,115 kg ziemniaków po 2,5 zł". The
  // lines round to 30,29 and 229,56, so the total is 259,85; rounding only their sum would give
  // 259,84.
  const bought = Object.entries(goods).map(([name, { bought: amount, cost }]) =>
    `${amount} kg ${name} po ${cost} zł`.replaceAll('.', ','),
  )
  await venue.itIs('2027-10-29T13:00+02:00')
  await Promise.all([
    // Each line is rounded for itself: 30,2875 and 229,555.
    buyGoods(zenon, bought.join(', '), '259,85 zł'),
    swapShifts(kasia, crew.Ola, marek),
  ])
  await serveLunch(venue, crew)
  await deliverSoup(venue, crew)
  const lunch = 3 * price
  const brought = sumMoney([2 * price, deliveryFee])

  await venue.itIs('2027-10-29T20:04+02:00')
  await clock.leave('Marek', 'Kasia', 'Piotr', 'Zenon')
  await handInCash(kasia, '30')
  await press(owner, 'Ekran główny')
  // The figures may lag behind the last payment, so they are read again until they match: 54 +
  // 45,90 = 99,90, with the tip kept out of revenue.
  await expect
    .poll(() => readFigures(owner))
    .toEqual({ revenue: sumMoney([lunch, brought]), tips: 5 })
  await turnDay(owner, 'Zakończ dzień')

  await venue.itIs('2027-10-30T18:00+02:00')
  await turnDay(owner, 'Rozpocznij dzień')
  await openAnew(kasia, crew.Piotr)
  await clock.come('Kasia', 'Piotr')
  await serveAtNight(venue, crew)
  const night = 2 * price
  // From 18:00 at +02:00 to 03:30 at +01:00 is ten and a half hours, one more than the wall clock
  // suggests.
  await venue.itIs('2027-10-31T03:30+01:00')
  await clock.leave('Kasia', 'Piotr')
  await turnDay(owner, 'Zakończ dzień')

  await venue.itIs('2027-10-31T11:30+01:00')
  await turnDay(owner, 'Rozpocznij dzień')
  await reportIll(crew)
  await clock.come('Marek', 'Zenon')
  // Three soups at lunch, the spoilt one, two delivered and two at night. The soup given back was
  // cooked as well and is already among the three.
  const portions = 8
  // Potatoes come to 12.115 − 8 × 0.15 = 10.915 and sausage to 7.405 − 8 × 0.085 = 6.725. The
  // count then reports 0.1 kg fewer potatoes, 10.815, which the owner has to approve.
  const left = (name: keyof typeof goods) =>
    round3(goods[name].bought - portions * goods[name].portion)
  await Promise.all([
    giveBackSoup(marek),
    countGoods(zenon, 'ziemniaków', round3(left('ziemniaków') - 0.1)),
  ])
  await approveCount(owner, 'Nadia', '−0,1 kg')
  await venue.itIs('2027-10-31T20:00+01:00')
  await clock.leave('Marek', 'Zenon')
  await turnDay(owner, 'Zakończ dzień')

  await venue.itIs('2027-11-01T10:00+01:00')
  const sales = sumMoney([lunch, brought, night])
  const hoursOf = (name: string) => (clock.minutes[name] ?? 0) / 60
  // Each person's pay is rounded before it is added up. Ola and Kuba never clock in, so they count
  // as zero hours.
  const wages = sumMoney(names.map((name) => roundMoney(hoursOf(name) * jobs[name].rate)))

  await payRent(owner)
  await openTile(owner, '/stats')
  // Revenue is 54 + 45,90 + 36 = 135,90, before the refund. The seven items leave out the spoilt
  // soup, which was cooked but not sold.
  await says(owner, { Przychód: sales, Rachunki: 3, Pozycje: 7 })
  await owner.getByRole('tab', { name: 'Straty' }).click()
  const missing = roundMoney(0.1 * goods.ziemniaków.cost)
  await says(owner, { 'Straty łącznie': portionCost, 'Niewyjaśniona strata': missing })
  await owner.getByRole('tab', { name: 'Kontrola' }).click()
  // Cash is 30 from lunch and 45,90 from the delivery, 75,90 together; the remaining 60 went by
  // card, 24 at lunch and 36 at night.
  const cash = sumMoney([30, brought])
  await says(owner, { Anulowane: price, Gotówka: cash, Karta: sumMoney([sales, -cash]) })
  await owner.getByRole('tab', { name: 'Praca' }).click()
  // Thirty days up to the first of November, which has no costs of its own yet.
  const overhead = roundMoney((rent * 29) / 31 + rent / 30)
  // October's rent gives 3100 × 29 / 31 = 2900 for its 29 days, and one day of November at a
  // thirtieth of it adds 103,33, so overhead is 3003,33. Goods are charged for the seven portions
  // sold, 21,07; the spoilt soup and the missing potatoes are not part of this result.
  await says(owner, {
    'Koszty ogólne': overhead,
    'Wynik operacyjny': sumMoney([sales, -7 * portionCost, -wages, -overhead]),
  })

  const friday = sumMoney([lunch, brought])
  await openTile(owner, '/journal')
  await saysOfDays(owner, {
    '2027-10-29': { Wizyty: 2, 'Wartość wizyt': friday, Napiwki: 5 },
    '2027-10-30': { Wizyty: 1, 'Wartość wizyt': night },
  })
  await openTile(owner, '/cash-report')
  // The night's sale belongs to Saturday although it was paid on Sunday morning, because that
  // working day was still running. The refund falls on the day it was given, leaving the lunch's
  // own day unchanged.
  await saysOfDays(owner, {
    '2027-10-29': { Razem: friday, 'Gotówka w szufladzie': cash },
    '2027-10-30': { Razem: night, 'Gotówka w szufladzie': 0 },
    '2027-10-31': { Razem: -price, 'Gotówka w szufladzie': -price },
  })
  await openTile(owner, '/products')
  expect(await readStock(owner, ['ziemniaków', 'kiełbasy'])).toEqual({
    ziemniaków: round3(left('ziemniaków') - 0.1),
    kiełbasy: left('kiełbasy'),
  })
  const worked = Object.fromEntries(
    Object.keys(clock.minutes).map((name) => [name, roundMoney(hoursOf(name))]),
  )
  // Ola had a shift but never came, so she is listed with zero hours. Kuba, who delivered without
  // clocking in, must not appear.
  expect(await readTimesheet(owner)).toEqual({ ...worked, Ola: 0 })
  await kasia.goto('/worktime')
  await says(kasia, { 'Ostatnie 7 dni': worked['Kasia'] ?? 0 })

  const papers = await sendPackage(venue, owner)
  const sum = (file: string, column: number) => sumMoney(numbers(papers[file], column))
  // Receipts keep the full 135,90 and the refund stands in its own file; only the daily takings
  // subtract it, giving 117,90. Losses are 3,01 for the spoilt soup and 0,25 for the missing
  // potatoes.
  expect({
    receipts: sum('paragony.csv', 7),
    corrections: sum('korekty.csv', 6),
    takings: sum('utarg-dzienny.csv', 4),
    tips: sum('utarg-dzienny.csv', 6),
    purchases: sum('zakupy.csv', 5),
    losses: sum('straty.csv', 4),
  }).toEqual({
    receipts: sales,
    corrections: price,
    takings: sumMoney([sales, -price]),
    tips: 5,
    purchases: 259.85,
    losses: sumMoney([portionCost, missing]),
  })
  // Only the rows marked "razem" hold a person's total. Their hours have a decimal comma and are
  // compared through round3, while the timesheet page is compared through roundMoney.
  const hours = papers['czas-pracy.csv']?.filter(([, , , until]) => until === 'razem') ?? []
  expect(
    Object.fromEntries(hours.map(([name, , , , sum]) => [name, Number(sum?.replace(',', '.'))])),
  ).toEqual(Object.fromEntries(Object.keys(worked).map((name) => [name, round3(hoursOf(name))])))
})
