import { computed } from 'vue'
import { useLabels } from '@/core/i18n/labels'
import { secondTapOver } from '@/core/motion/secondTaps'
import { isSplit, linesOfBill, listedBills } from './sessionBills'
import type { OrderSession } from '../order/useOrderSession'
import { isUnpaidLine } from '../orderLines'
import type { OrderLine } from '../records'

/** Separate bills for the people at one table: who has which, and what is whose. */
export function useBills({ host, order, pickedBill, write, act, change }: OrderSession) {
  const labels = useLabels()

  const split = computed(() => isSplit(order.value))

  function nameOf(billNo: number): string {
    return order.value.billNames[billNo] || `${labels.ORDER_BILL} ${billNo}`
  }

  async function createBill() {
    const path = `/sessions/${host.sessionId}/bills`
    const before = order.value.splitCount
    const { billNo } = await write<{ billNo: number }>(path, { body: {}, before })
    pickedBill.value = billNo
  }

  /** The first one splits the order. A chair too many is hard to get rid of. */
  function addBill() {
    return act('add bill', async () => {
      if (await change('split', createBill)) await secondTapOver()
    })
  }

  function joinBills() {
    pickedBill.value = undefined
    const path = `/sessions/${host.sessionId}/split`
    return change('split', () => write(path, { method: 'PATCH', body: { splitCount: 0 } }))
  }

  function rename(billNo: number, name: string) {
    const path = `/sessions/${host.sessionId}/bills/${billNo}`
    return change('name bill', () => write(path, { method: 'PATCH', body: { name } }))
  }

  function canAssign(line: OrderLine): boolean {
    return split.value && isUnpaidLine(line)
  }

  async function assign(line: OrderLine, billNo: number | undefined) {
    if (!billNo || line.billNo === billNo || !canAssign(line)) return
    const path = `/sessions/items/${line.id}/assign`
    await change(`assign ${line.id}`, () => write(path, { method: 'PATCH', body: { billNo } }))
  }

  /** One piece becomes a line of its own, which then can go to another bill. */
  function splitOff({ id, qty: before }: OrderLine) {
    const path = `/sessions/items/${id}/split-line`
    return change(`split ${id}`, () => write(path, { method: 'PATCH', body: { qty: 1 }, before }))
  }

  return {
    split,
    bills: computed(() => listedBills(order.value)),
    unassigned: computed(() => linesOfBill(order.value.items)),
    nameOf,
    addBill,
    joinBills,
    rename,
    canAssign,
    assign,
    splitOff,
  }
}
