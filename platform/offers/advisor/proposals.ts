import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import type {
  AdvisorAnswers,
  AdvisorReply,
  PromotionProposal,
} from '../../../src/offers/advisor/records.ts'
import type { Venue } from '../../server/world.ts'
import { sessionTotal } from '../../service/payment/sessionTotal.ts'
import { activeCards } from '../../stock/cards.ts'
import { dayLater, venueDay, venueTime, weekdayOf } from '../../venue/clock.ts'
import { portionOf } from '../../recipes/recipes.ts'
import { soldToday, type SoldDish, type SoldToday } from './soldToday.ts'

const percentOf = { gentle: 10, normal: 20, aggressive: 30 }
/** Of what a dish costs, a guest still pays this much in goods and a little more. */
const leastMarkup = 1.2

/** Promotions that could bring an owner nearer to a goal. Nothing is stored. */
export function proposePromotions(venue: Venue, answers: AdvisorAnswers): AdvisorReply {
  const sales = soldToday(venue)
  if (!sales.dishes.length) return { proposals: [], notes: ['MENU_EMPTY'] }
  const { proposals, notes } = byGoal[answers.goal]({ venue, answers, sales })
  return { proposals, notes: sales.pieces ? notes : ['NO_SALES_DATA', ...notes] }
}

interface Question {
  venue: Venue
  answers: AdvisorAnswers
  sales: SoldToday
}

const byGoal: Record<AdvisorAnswers['goal'], (question: Question) => AdvisorReply> = {
  dead_hours: fillEmptyHours,
  bigger_check: raiseBills,
  push_dish: pushDish,
  win_from_aggregator: winGuestsBack,
  clear_stock: clearStock,
}

/** The three hours of today in which least was ordered. */
function fillEmptyHours(question: Question): AdvisorReply {
  const { venue, sales } = question
  const now = venueTime(venue)
  const past = [
    ['12:00', '15:00'],
    ['15:00', '18:00'],
    ['18:00', '21:00'],
  ].filter(([, to = '']) => to <= now)
  const [emptiest] = past
    .map(([from = '', to = '']) => ({ from, to, pieces: sales.between(from, to) }))
    .sort((a, b) => a.pieces - b.pieces)
  const { from, to, pieces } = emptiest ?? { from: '15:00', to: '18:00', pieces: 0 }
  const reason = emptiest
    ? `Dziś od ${from} do ${to} zamówiono ${pieces} z ${sales.pieces} porcji: najmniej ze wszystkich pór, które już minęły.`
    : 'Ten dzień jeszcze nie pokazał pustych godzin, więc biorę zwykłą lukę między obiadem a kolacją.'
  // Without a recipe nobody knows what is left, and a star sells at its full price.
  const dishes = sales.dishes
    .filter(({ item, cost }) => cost > 0 && item.engClass !== 'star')
    .sort((a, b) => margin(b) - margin(a))
    .slice(0, 5)
  if (!dishes.length) return { proposals: [], notes: ['MENU_EMPTY'] }
  const proposal = discount(question, dishes, {
    title: `Taniej od ${from} do ${to}`,
    why: [reason, 'Wybrałem dania, na których zostaje najwięcej po odjęciu surowców.'],
    campaign: { hourFrom: from, hourTo: to, weekdays: String(weekdayOf(venueDay(venue))) },
  })
  return { proposals: [proposal], notes: emptiest || !sales.pieces ? [] : ['NO_SALES_DATA'] }
}

function pushDish(question: Question): AdvisorReply {
  const { answers, sales } = question
  const named = sales.dishes.filter(({ item }) => answers.itemIds.includes(item.id))
  if (answers.itemIds.length && !named.length) {
    return { proposals: [], notes: ['ALCOHOL_NOT_PROMOTABLE'] }
  }
  const puzzles = sales.dishes.filter(({ item }) => item.engClass === 'puzzle')
  const [dish] = (named.length ? named : puzzles).toSorted((a, b) => a.sold - b.sold)
  if (!dish) return { proposals: [], notes: ['MENU_EMPTY'] }
  const { name } = dish.item
  const proposal = discount(question, [dish], {
    title: `${name} taniej`,
    why: [
      `Dziś zamówiono: ${dish.sold}.`,
      `Na porcji zostaje ${zloty(margin(dish))} po odjęciu surowców, więc jest z czego opuścić.`,
    ],
    campaign: {},
  })
  return { proposals: [proposal], notes: [] }
}

function clearStock(question: Question): AdvisorReply {
  const { venue, sales } = question
  const soon = dayLater(venueDay(venue), 3)
  const expiring = activeCards(venue).filter(
    ({ expiryDate, quantity }) => expiryDate && expiryDate <= soon && quantity > 0,
  )
  if (!expiring.length) return { proposals: [], notes: ['NOTHING_EXPIRING'] }
  for (const card of expiring) {
    const dish = sales.dishes.find(({ item }) =>
      portionOf(venue, item.id).some(({ ingredientId }) => ingredientId === card.ingredientId),
    )
    if (!dish) continue
    const proposal = discount(question, [dish], {
      title: `${dish.item.name}, zanim minie termin`,
      why: [`${card.name}: termin ${card.expiryDate}. To danie je zużywa.`],
      campaign: { dateTo: card.expiryDate },
    })
    return { proposals: [proposal], notes: [] }
  }
  return { proposals: [], notes: ['NO_DISH_FOR_EXPIRING'] }
}

/** An order that is a little larger than usual costs a little less, for whoever says the code. */
function raiseBills({ venue, answers, sales }: Question): AdvisorReply {
  const usual = sales.averageBill || 100
  const minTotal = Math.ceil((usual * 1.2) / 10) * 10
  const value = Math.max(5, Math.round((minTotal * percentOf[answers.intensity]) / 200))
  const title = `${zloty(value)} mniej od ${zloty(minTotal)}`
  const proposal: PromotionProposal = {
    title,
    why: [
      sales.averageBill
        ? `Dzisiejszy średni rachunek to ${zloty(usual)}. Próg leży o jedną piątą wyżej.`
        : 'Nie ma jeszcze dzisiejszych rachunków, więc próg jest ostrożny.',
      'Przy stoliku rabat na całe zamówienie działa tylko z kodem, dlatego ma kod.',
      `Każde zamówienie z tym kodem kosztuje ${zloty(value)}.`,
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
      eligibility: 'code',
      codes: [`WIECEJ${minTotal}`],
    },
  }
  return { proposals: [proposal], notes: [] }
}

function winGuestsBack({ venue, answers, sales }: Question): AdvisorReply {
  const value = percentOf[answers.intensity]
  const worth = sumMoney(sales.fromOthers.map((session) => sessionTotal(venue, session)))
  const cost = roundMoney((worth * value * daysOf(answers)) / 100)
  const title = `${value}% taniej przy zamówieniu u nas`
  const proposal: PromotionProposal = {
    title,
    why: [
      `Dziś przez inne serwisy przyszło zamówień: ${sales.fromOthers.length}, za ${zloty(worth)}.`,
      'Dołóż kod do toreb: następnym razem gość zamówi prosto u Ciebie.',
      `Koszt liczę tak, jakby wszyscy ci goście użyli kodu przez ${daysOf(answers)} dni.`,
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

type Sketch = Pick<PromotionProposal, 'title' | 'why' | 'campaign'>

/** A percentage off some dishes, as deep as their goods allow. */
function discount(
  { venue, answers }: Question,
  dishes: readonly SoldDish[],
  { title, why, campaign }: Sketch,
): PromotionProposal {
  const wanted = percentOf[answers.intensity]
  const allowed = dishes.map(({ item, cost }) => (1 - (cost * leastMarkup) / item.price) * 100)
  const value = Math.max(1, Math.min(wanted, Math.floor(Math.min(...allowed))))
  const days = campaign.weekdays ? Math.ceil(daysOf(answers) / 7) : daysOf(answers)
  const off = sumMoney(dishes.map(({ item, sold }) => (item.price * value * sold) / 100))
  const sold = dishes.reduce((sum, dish) => sum + dish.sold, 0)
  const basis = `Koszt liczę z dzisiejszej sprzedaży tych dań (${sold}), razy dni promocji: ${days}.`
  return {
    title,
    why: sold ? [...why, basis] : why,
    economics: {
      items: dishes.map(({ item: { id, name, price }, cost }) => {
        const priceAfter = roundMoney(price - roundMoney((price * value) / 100))
        const marginAfter = cost ? roundMoney(priceAfter - cost) : null
        return { menuItemId: id, name, price, priceAfter, marginAfter }
      }),
      estimatedCost: sold ? roundMoney(off * days) : null,
    },
    warnings: [
      ...(value < wanted ? ['CUT_TO_MARGIN'] : []),
      ...(dishes.some(({ item }) => item.engClass === 'star') ? ['DISCOUNTING_STAR'] : []),
    ],
    campaign: {
      ...terms(venue, answers),
      name: title,
      scope: 'item',
      scopeIds: dishes.map(({ item }) => item.id),
      benefit: 'percent',
      value,
      ...campaign,
    },
  }
}

function terms(venue: Venue, { channel, horizon }: AdvisorAnswers): PromotionProposal['campaign'] {
  const dateFrom = venueDay(venue)
  const last = { week: dayLater(dateFrom, 6), month: dayLater(dateFrom, 29), open: null }
  return { channels: channel === 'all' ? [] : [channel], dateFrom, dateTo: last[horizon] }
}

/** What runs without an end is reckoned for a month. */
function daysOf({ horizon }: AdvisorAnswers): number {
  return horizon === 'week' ? 7 : 30
}

function margin({ item, cost }: SoldDish): number {
  return roundMoney(item.price - cost)
}

function zloty(amount: number): string {
  return `${amount.toFixed(2).replace('.', ',').replace(',00', '')}\u00a0zł`
}
