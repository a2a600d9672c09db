/*
 * Turns an owner's answers and the sales of the last weeks into at most one promotion, with its
 * reasons, its estimated cost and the campaign that would carry it out. The goal picks a function
 * from a table. Those that make dishes cheaper choose the dishes and hand a sketch to a shared
 * step, which sets the percentage and reckons the cost; those for whole orders build the proposal
 * themselves. Where nothing fits, a note takes the place of the proposal.
 */
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import type {
  AdvisorAnswers,
  AdvisorReply,
  PromotionProposal,
} from '../../../src/offers/advisor/records.ts'
import type { Venue } from '../../server/world.ts'
import { visitRevenue } from '../../stats/book/visits.ts'
import { activeCards } from '../../stock/cards.ts'
import { dayLater, venueDay } from '../../venue/clock.ts'
import { portionOf } from '../../recipes/recipes.ts'
import { emptiestHours } from './emptyHours.ts'
import { pastSales, soldIn, weeks, type PastSales, type SoldDish } from './pastSales.ts'

/**
 * Used in full for dishes and for guests won back, but halved for larger bills.
 */
const percentOf = { gentle: 10, normal: 20, aggressive: 30 }
/** Of what a dish costs, a guest still pays this much in goods and a little more. */
const leastMarkup = 1.2

/**
 * The order follows the weekday numbers, in which 0 is Monday.
 */
const onWeekdays = [
  'w poniedziałki',
  'we wtorki',
  'w środy',
  'w czwartki',
  'w piątki',
  'w soboty',
  'w niedziele',
]

/** Promotions that could bring an owner nearer to a goal. Nothing is stored. */
export function proposePromotions(venue: Venue, answers: AdvisorAnswers): AdvisorReply {
  const sales = pastSales(venue)
  if (!sales.dishes.length) return { proposals: [], notes: ['MENU_EMPTY'] }
  const { proposals, notes } = byGoal[answers.goal]({ venue, answers, sales })
  // The lack of sales is noted here for every goal, so the functions below need not report an
  // empty history.
  return { proposals, notes: sales.visits.length ? notes : ['NO_SALES_DATA', ...notes] }
}

interface Question {
  venue: Venue
  answers: AdvisorAnswers
  sales: PastSales
}

/**
 * The record type demands an entry for each goal, so a new goal does not compile until it has a
 * function.
 */
const byGoal: Record<AdvisorAnswers['goal'], (question: Question) => AdvisorReply> = {
  dead_hours: fillEmptyHours,
  bigger_check: raiseBills,
  push_dish: pushDish,
  win_from_aggregator: winGuestsBack,
  clear_stock: clearStock,
}

function fillEmptyHours(question: Question): AdvisorReply {
  const { venue, sales } = question
  // Without a recipe nobody knows what is left, and a star sells at its full price.
  const fitting = sales.dishes
    .filter(({ cost, klass }) => cost > 0 && klass !== 'star')
    .sort((a, b) => margin(b) - margin(a))
    .slice(0, 5)
  // This also happens on a full menu if no dish has a recipe, or if all that have one are stars.
  if (!fitting.length) return { proposals: [], notes: ['MENU_EMPTY'] }
  const choice = 'Wybrałem dania, na których zostaje najwięcej po odjęciu surowców.'
  // Today is left out, because hours that are still to come would look empty.
  const emptiest = sales.wholeDays.length ? emptiestHours(venue, sales.wholeDays) : undefined
  if (!emptiest) {
    const reason =
      'Nie widać jeszcze pustych godzin, więc biorę zwykłą lukę między obiadem a kolacją.'
    const proposal = discount(question, fitting, {
      title: 'Taniej od 15:00 do 18:00',
      why: [reason, choice],
      campaign: { hourFrom: '15:00', hourTo: '18:00' },
    })
    // Visits without a whole day among them mean that all are from today, which is too little to
    // judge by. With no visits at all the caller adds the same note, so adding it here too would
    // double it.
    return { proposals: [proposal], notes: sales.visits.length ? ['NO_SALES_DATA'] : [] }
  }
  const { weekday, from, to, visits } = emptiest
  const when = `${onWeekdays[weekday]} od ${from} do ${to}`
  const reason = `W ostatnich ${weeks} tygodniach ${when} rachunków było razem ${visits.length}: najmniej w całym tygodniu.`
  // The dishes are counted again within the quiet hours only, since the discount costs nothing at
  // other times. With the counts of whole weeks the estimate would be far too high.
  const proposal = discount(question, soldIn(fitting, visits), {
    title: `Taniej ${when}`,
    why: [reason, choice],
    campaign: { hourFrom: from, hourTo: to, weekdays: String(weekday) },
  })
  return { proposals: [proposal], notes: [] }
}

function pushDish(question: Question): AdvisorReply {
  const { answers, sales } = question
  // The dishes have already lost alcohol, items excluded from promotions and those without a
  // price, so such an id finds nothing.
  const named = sales.dishes.filter(({ item }) => answers.itemIds.includes(item.id))
  if (answers.itemIds.length && !named.length) {
    return { proposals: [], notes: ['ALCOHOL_NOT_PROMOTABLE'] }
  }
  const puzzles = sales.dishes.filter(({ cost, klass }) => cost > 0 && klass === 'puzzle')
  // The dish that sold least wins, and on a tie the one that comes first on the menu. Sorting a
  // copy leaves the shared list in menu order.
  const [dish] = (named.length ? named : puzzles).toSorted((a, b) => a.sold - b.sold)
  if (!dish) return { proposals: [], notes: ['MENU_EMPTY'] }
  const { name } = dish.item
  const proposal = discount(question, [dish], {
    title: `${name} taniej`,
    why: [
      `W ostatnich ${weeks} tygodniach zamówiono: ${dish.sold}.`,
      `Na porcji zostaje ${zloty(margin(dish))} po odjęciu surowców, więc jest z czego opuścić.`,
    ],
    campaign: {},
  })
  return { proposals: [proposal], notes: [] }
}

function clearStock(question: Question): AdvisorReply {
  const { venue, sales } = question
  const today = venueDay(venue)
  // Today counts too, so this covers four days.
  const soon = dayLater(today, 3)
  // What is past its day goes into the bin, not onto a plate.
  const expiring = activeCards(venue).filter(
    ({ expiryDate, quantity }) =>
      expiryDate && expiryDate >= today && expiryDate <= soon && quantity > 0,
  )
  if (!expiring.length) return { proposals: [], notes: ['NOTHING_EXPIRING'] }
  // The first card with a matching dish decides, and later ones are not looked at. A card whose
  // ingredient is in no dish is passed over.
  for (const card of expiring) {
    const dish = sales.dishes.find(({ item }) =>
      portionOf(venue, item.id).some(({ ingredientId }) => ingredientId === card.ingredientId),
    )
    if (!dish) continue
    const proposal = discount(question, [dish], {
      title: `${dish.item.name}, zanim minie termin`,
      why: [`${card.name}: termin ${shortDay(card.expiryDate)}. To danie je zużywa.`],
      campaign: { dateTo: card.expiryDate },
    })
    return { proposals: [proposal], notes: [] }
  }
  return { proposals: [], notes: ['NO_DISH_FOR_EXPIRING'] }
}

/** An order that is a little larger than usual costs a little less. */
function raiseBills({ venue, answers, sales }: Question): AdvisorReply {
  // Without any bills the average is 0, and 100 stands in for it.
  const usual = sales.averageBill || 100
  // A fifth above the average, rounded up to a full ten: 84 gives 100.8 and so 110.
  const minTotal = Math.ceil((usual * 1.2) / 10) * 10
  // Dividing by 200 takes half of the percentage. With a threshold of 110 and 20 percent the guest
  // saves 11; for small bills it is never less than 5.
  const value = Math.max(5, Math.round((minTotal * percentOf[answers.intensity]) / 200))
  const title = `${zloty(value)} mniej od ${zloty(minTotal)}`
  const isForTables = answers.channel === 'all' || answers.channel === 'dine_in'
  const proposal: PromotionProposal = {
    title,
    why: [
      sales.averageBill
        ? `Średni rachunek z ostatnich ${weeks} tygodni to ${zloty(usual)}. Próg leży o jedną piątą wyżej.`
        : 'Nie ma jeszcze rachunków, więc próg jest ostrożny.',
      ...(isForTables
        ? ['Przy stoliku rabat na całe zamówienie działa tylko z kodem, dlatego ma kod.']
        : []),
      `Każde takie zamówienie kosztuje ${zloty(value)}.`,
    ],
    economics: { items: [], estimatedCost: null },
    warnings: [],
    campaign: {
      ...terms(venue, answers),
      name: title,
      scope: 'order',
      benefit: 'amount',
      value,
      minTotal,
      ...(isForTables && { eligibility: 'code', codes: [`WIECEJ${minTotal}`] }),
    },
  }
  return { proposals: [proposal], notes: [] }
}

function winGuestsBack({ venue, answers, sales }: Question): AdvisorReply {
  const value = percentOf[answers.intensity]
  const worth = sumMoney(sales.fromOthers.map(visitRevenue))
  const days = daysOf(terms(venue, answers))
  // The worth of the past weeks is scaled to the days of the promotion. Orders for 1400 in 28
  // days, at 20 percent for 7 days, cost 70.
  const cost = roundMoney((worth * value * days) / (weeks * 7) / 100)
  const title = `${value}% taniej przy zamówieniu u nas`
  const proposal: PromotionProposal = {
    title,
    why: [
      `W ostatnich ${weeks} tygodniach przez inne serwisy przyszło zamówień: ${sales.fromOthers.length}, za ${zloty(worth)}.`,
      'Dołóż kod do toreb: następnym razem gość zamówi prosto u Ciebie.',
      `Koszt liczę tak, jakby przez ${days} dni użyli kodu wszyscy tacy goście.`,
    ],
    economics: { items: [], estimatedCost: worth ? cost : null },
    warnings: [],
    campaign: {
      ...terms(venue, answers),
      name: title,
      scope: 'order',
      benefit: 'percent',
      value,
      eligibility: 'code',
      codes: [`UNAS${value}`],
      channels: ['takeout', 'delivery'],
    },
  }
  return { proposals: [proposal], notes: [] }
}

/**
 * What a goal decides by itself; price, cost and warnings are added by the discount.
 */
type Sketch = Pick<PromotionProposal, 'title' | 'why' | 'campaign'>

/** A percentage off some dishes, as deep as their goods allow. */
function discount(
  { venue, answers }: Question,
  dishes: readonly SoldDish[],
  { title, why, campaign }: Sketch,
): PromotionProposal {
  const wanted = percentOf[answers.intensity]
  // The deepest cut, in percent, that still leaves the goods and their markup paid. A dish for 16
  // with goods for 10 needs 12, so 25 percent is allowed. A cost of 0 allows 100 and thus sets no
  // limit.
  const allowed = dishes.map(({ item, cost }) => (1 - (cost * leastMarkup) / item.price) * 100)
  // All dishes share one percentage, so the tightest of them sets it. It is rounded down to keep
  // the markup, and is at least 1 even where the goods leave no room.
  const value = Math.max(1, Math.min(wanted, Math.floor(Math.min(...allowed))))
  // What the discount would have taken from the price of all pieces sold in the past weeks; it is
  // scaled to the length of the promotion further down.
  const off = sumMoney(dishes.map(({ item, sold }) => (item.price * value * sold) / 100))
  const sold = dishes.reduce((sum, dish) => sum + dish.sold, 0)
  // The sketch comes last so that its own dates win, and the days have to be counted after this
  // merge.
  const dates = { ...terms(venue, answers), ...campaign }
  const days = daysOf(dates)
  const basis = `Koszt liczę z ostatnich ${weeks} tygodni (sprzedano: ${sold}), na ${days === 1 ? '1 dzień' : `${days} dni`} promocji.`
  return {
    title,
    why: sold ? [...why, basis] : why,
    economics: {
      items: dishes.map(({ item: { id, name, price }, cost }) => {
        const priceAfter = roundMoney(price - roundMoney((price * value) / 100))
        // A cost of 0 means that no goods are known, so the margin is null instead of the whole
        // price.
        const marginAfter = cost ? roundMoney(priceAfter - cost) : null
        return { menuItemId: id, name, price, priceAfter, marginAfter }
      }),
      estimatedCost: sold ? roundMoney((off * days) / (weeks * 7)) : null,
    },
    warnings: [
      ...(value < wanted ? ['CUT_TO_MARGIN'] : []),
      ...(dishes.some(({ klass }) => klass === 'star') ? ['DISCOUNTING_STAR'] : []),
    ],
    campaign: {
      ...dates,
      name: title,
      scope: 'item',
      scopeIds: dishes.map(({ item }) => item.id),
      benefit: 'percent',
      value,
    },
  }
}

function terms(venue: Venue, { channel, horizon }: AdvisorAnswers): PromotionProposal['campaign'] {
  const dateFrom = venueDay(venue)
  // The first day counts, so 6 days later ends a week and 29 days later ends 30 days.
  const last = { week: dayLater(dateFrom, 6), month: dayLater(dateFrom, 29), open: null }
  // An empty list of channels stands for all of them.
  return { channels: channel === 'all' ? [] : [channel], dateFrom, dateTo: last[horizon] }
}

/** What runs without an end is reckoned for a month. */
function daysOf({ dateFrom, dateTo }: PromotionProposal['campaign']): number {
  if (!dateFrom || !dateTo) return 30
  // Dates without a time are parsed as UTC, so a change of the clocks cannot give a broken number.
  // The same day twice is 1.
  return (Date.parse(dateTo) - Date.parse(dateFrom)) / 86_400_000 + 1
}

/** "4.01" */
function shortDay(day: string | null): string {
  const [, month, date] = (day ?? '').split('-')
  return `${Number(date)}.${month}`
}

function margin({ item, cost }: SoldDish): number {
  return roundMoney(item.price - cost)
}

/**
 * 12 becomes "12 zł" and 12.5 becomes "12,50 zł"; the space does not break, so amount and currency
 * stay on one line.
 */
function zloty(amount: number): string {
  return `${amount.toFixed(2).replace('.', ',').replace(',00', '')}\u00a0zł`
}
