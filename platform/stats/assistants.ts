/*
 * Answers two reports for owners, on the waiter assistant and on what the assistants cost. Nothing
 * is measured: fixed daily rates are multiplied by the number of days asked for and rounded to
 * whole counts. A new venue is given zero days, which turns every count and cost into 0 and
 * empties the lists.
 */
import { sumMoney, roundMoney } from '../../src/core/money.ts'
import type { AiUsageReport, WaiterStats } from '../../src/stats/records.ts'
import { allItems } from '../menu/menu.ts'
import type { Endpoint, StaffCall } from '../server/endpoint.ts'
import { owners } from '../venue/rights.ts'
import { askedDays } from './period.ts'

/** Nothing here thinks: these are a usual day's answers, calls and their prices. */
const answers = { rule: 9.3, cache: 4.6, ai: 5.2, denied: 0.4, error: 0.2 }
const talks = 6.4
/**
 * The guest rate is built from the answers above, 5.2 + 0.2 = 5.4 a day, so a change there reaches
 * the costs too.
 */
const calls: [account: string, perDay: number, price: number][] = [
  ['guest', answers.ai + answers.error, 0.03],
  ['staff', 11.5, 0.02],
  ['docs', 0.8, 0.05],
  ['scan', 1.6, 0.18],
  ['i18n', 0.7, 0.04],
  ['generators', 0.3, 0.35],
]
const training = { perDay: 0.5, price: 0.02 }

const questions: [string, number][] = [
  ['Co macie bez glutenu?', 0.9],
  ['Jak długo czeka się na pizzę?', 0.7],
  ['Które dania są wegańskie?', 0.6],
  ['Czy arrabbiata jest bardzo ostra?', 0.3],
  ['Co polecacie dla dziecka?', 0.2],
]
const misses: [string, number][] = [
  ['sushi', 0.3],
  ['matcha latte', 0.2],
  ['ramen', 0.1],
]
/** Dishes by id: they may have been renamed, or have left the card. */
const added: [string, number][] = [
  ['lemoniada-cytrynowa', 0.8],
  ['margherita', 0.5],
  ['pierogi-ruskie', 0.5],
  ['espresso', 0.3],
]

/**
 * Whatever rounds to nothing is left out: a rate of 0.3 gives 0 for one day and disappears, and
 * gives 2 for seven days.
 */
function counted(entries: readonly [string, number][], days: number) {
  return entries
    .map(([text, perDay]) => ({ text, count: Math.round(perDay * days) }))
    .filter(({ count }) => count > 0)
}

function waiterStats(call: StaffCall): WaiterStats {
  const { venue } = call
  const days = venue.isNew ? 0 : askedDays(call)
  const times = (perDay: number) => Math.round(perDay * days)
  const bySource = {
    rule: times(answers.rule),
    cache: times(answers.cache),
    ai: times(answers.ai),
    denied: times(answers.denied),
    error: times(answers.error),
  }
  // Adds the rounded counts, so the share fits the numbers shown. For one day they are 9, 5, 5, 0
  // and 0: 14 of 19 are free, which is 73.7 percent. Without any answers the share is set to 0, as
  // 0 / 0 is no number.
  const given = Object.values(bySource).reduce((sum, count) => sum + count, 0)
  const free = bySource.rule + bySource.cache
  const names = new Map(allItems(venue).map(({ id, name }) => [id, name]))
  return {
    total: times(talks),
    freeSharePct: given ? Math.round((free / given) * 1000) / 10 : 0,
    avgAiLatencyMs: given ? 1840 : 0,
    aliasCount: given ? 37 : 0,
    bySource,
    topQuestions: counted(questions, days),
    topMisses: counted(misses, days),
    topItems: counted(added, days).flatMap(({ text: id, count }) => {
      // The name is the current one on the card; a dish that is no longer there is dropped.
      const text = names.get(id)
      return text ? { text, count } : []
    }),
  }
}

function aiUsage(call: StaffCall): AiUsageReport {
  const days = call.venue.isNew ? 0 : askedDays(call)
  // The price applies to the rounded number of requests: 1.6 a day over seven days are 11
  // requests, and at 0.18 they cost 1.98.
  const used = (perDay: number, price: number) => {
    const requests = Math.round(perDay * days)
    return { requests, cost: roundMoney(requests * price) }
  }
  const byAccount = calls
    .map(([account, perDay, price]) => ({ account, ...used(perDay, price) }))
    .filter(({ requests }) => requests > 0)
  // Training is reported beside the accounts and isn't part of either sum.
  return {
    total: sumMoney(byAccount.map(({ cost }) => cost)),
    requests: byAccount.reduce((sum, { requests }) => sum + requests, 0),
    symbol: 'zł',
    byAccount,
    training: used(training.perDay, training.price),
  }
}

export const assistantEndpoints: Endpoint[] = [
  owners('GET', '/waiter/stats', waiterStats),
  owners('GET', '/ai/usage/venue', aiUsage),
]
