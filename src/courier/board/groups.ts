import { sumMoney } from '@/core/money'
import type { DeliveryJob } from '../records'

/** The orders of one list that go to one address. The first one speaks for all of them. */
export interface DeliveryGroup {
  key: string
  orders: readonly [DeliveryJob, ...DeliveryJob[]]
}

/** What the courier does next with a group. */
export type GroupStep = 'take' | 'depart' | 'delivered'

const unknownPlace = 99
const unknownDistance = 1e9

function byDistance(a: DeliveryJob, b: DeliveryJob): number {
  return (a.distanceM ?? unknownDistance) - (b.distanceM ?? unknownDistance)
}

/** The courier's own deliveries, in the order of the run. */
export function ownJobs(jobs: readonly DeliveryJob[], userId: string | null): DeliveryJob[] {
  return jobs
    .filter(({ courierUserId }) => courierUserId && courierUserId === userId)
    .sort((a, b) => (a.runSeq ?? unknownPlace) - (b.runSeq ?? unknownPlace) || byDistance(a, b))
}

/** Those that nobody has taken, by time. What has no time is wanted now. */
export function waitingJobs(jobs: readonly DeliveryJob[]): DeliveryJob[] {
  const due = ({ slotAt }: DeliveryJob) => (slotAt ? Date.parse(slotAt) : 0)
  return jobs
    .filter(({ courierUserId }) => !courierUserId)
    .sort((a, b) => due(a) - due(b) || byDistance(a, b))
}

export function groupByAddress(jobs: readonly DeliveryJob[]): DeliveryGroup[] {
  const groups = new Map<string, DeliveryGroup>()
  for (const job of jobs) {
    const parts = [job.addressLine, job.addressCity].map((part) =>
      (part ?? '').trim().toLowerCase(),
    )
    const address = parts.join('|')
    const group = groups.get(address)
    groups.set(address, {
      key: group?.key ?? `${address}#${job.sessionId}`,
      orders: group ? [...group.orders, job] : [job],
    })
  }
  return [...groups.values()]
}

/**
 * `riding`: the courier has something on the road already. A bag that was left behind, because its
 * step failed or somebody gave it to the courier later, holds up none that is at the door.
 */
export function nextGroupStep({ orders }: DeliveryGroup, riding: boolean): GroupStep | undefined {
  if (orders.every(({ courierUserId }) => !courierUserId)) return 'take'
  if (orders.some(({ status }) => status === 'delivering')) return 'delivered'
  return !riding && orders.every(({ status }) => status === 'ready') ? 'depart' : undefined
}

/** "#12 + #105" */
export function codesText(orders: readonly DeliveryJob[]): string {
  return orders
    .map(({ pickupCode }) => pickupCode)
    .sort((a, b) => Number(a) - Number(b))
    .map((code) => `#${code}`)
    .join(' + ')
}

function known(values: readonly (number | null | undefined)[]): number[] {
  return values.filter((value) => typeof value === 'number')
}

/** The group's place in the run and the minutes until the courier is there, as far as planned. */
export function stopOf({ orders }: DeliveryGroup): { seq?: number; minutes?: number } {
  const least = (values: number[]) => (values.length ? Math.min(...values) : undefined)
  return {
    seq: least(known(orders.map(({ runSeq }) => runSeq))),
    minutes: least(known(orders.map(({ runEtaMinutes }) => runEtaMinutes))),
  }
}

/** Until the whole group can leave the kitchen. */
export function readyInOf({ orders }: DeliveryGroup): number | undefined {
  const cooking = orders.filter(({ status }) => status !== 'delivering')
  const minutes = known(cooking.map(({ readyInMinutes }) => readyInMinutes))
  return minutes.length ? Math.max(...minutes) : undefined
}

/** What the guest pays at the door, by means of payment. */
export function toCollect({ orders }: DeliveryGroup): { method: string; amount: number }[] {
  const sums = new Map<string, number>()
  for (const { collect } of orders) {
    if (!collect) continue
    sums.set(collect.method, sumMoney([sums.get(collect.method) ?? 0, collect.amount]))
  }
  return [...sums].map(([method, amount]) => ({ method, amount }))
}

/** How to find the door, for whoever goes there. */
export function addressNotes({ orders }: DeliveryGroup): string[] {
  const theirs = orders.filter(({ courierUserId }) => courierUserId)
  return [...new Set(theirs.flatMap(({ addressNote }) => addressNote || []))]
}

/** What the bags hold: "2× Żurek (mała) · 1× Kompot". */
export function contentsText({ orders }: DeliveryGroup): string {
  return orders
    .flatMap(({ items }) => items)
    .map(({ qty, name, portionName }) => `${qty}× ${name}${portionName ? ` (${portionName})` : ''}`)
    .join(' · ')
}
