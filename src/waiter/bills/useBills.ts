/*
 * Splits a party's order into numbered bills, names them and moves lines between them. What it
 * shows is computed from the session's order, so it follows when a new one arrives. The requests
 * run inside change, and make gets a test that tells from an order whether the wish is fulfilled.
 */
import { computed } from 'vue'
import { useLabels } from '@/core/i18n/labels'
import { secondTapOver } from '@/core/motion/secondTaps'
import { isSplit, linesOfBill, listedBills } from './sessionBills'
import type { OrderSession } from '../order/useOrderSession'
import { isUnpaidLine } from '../orderLines'
import type { OrderLine } from '../records'

/** Separate bills for the people at one table: who has which, and what is whose. */
export function useBills({ host, order, pickedBill, make, act, change }: OrderSession) {
  const labels = useLabels()

  const split = computed(() => isSplit(order.value))

  // An empty name counts as none, so bill 2 is then called by the label and its number.
  function nameOf(billNo: number): string {
    return order.value.billNames[billNo] || `${labels.ORDER_BILL} ${billNo}`
  }

  async function createBill() {
    const path = `/sessions/${host.sessionId}/bills`
    // Remembered before the request: with 2 bills now, a count of 3 shows that the new one exists.
    const before = order.value.splitCount
    const reply = await make<{ billNo: number }>(
      path,
      { body: {}, before },
      ({ splitCount }) => splitCount > before,
    )
    // Bills are numbered from 1 without gaps, so without a reply the count is the number of the
    // last one.
    pickedBill.value = reply?.billNo ?? order.value.splitCount
  }

  /** The first one splits the order. A chair too many is hard to get rid of. */
  function addBill() {
    // The action lasts until a second tap would be over, but only if a bill was added.
    return act('add bill', async () => {
      if (await change('split', createBill)) await secondTapOver()
    })
  }

  function joinBills() {
    pickedBill.value = undefined
    const path = `/sessions/${host.sessionId}/split`
    return change('split', () =>
      make(path, { method: 'PATCH', body: { splitCount: 0 } }, (now) => !isSplit(now)),
    )
  }

  function rename(billNo: number, name: string) {
    const path = `/sessions/${host.sessionId}/bills/${billNo}`
    return change('name bill', () =>
      make(
        path,
        { method: 'PATCH', body: { name } },
        ({ billNames }) => (billNames[billNo] ?? '') === name.trim(),
      ),
    )
  }

  function canAssign(line: OrderLine): boolean {
    return split.value && isUnpaidLine(line)
  }

  async function assign(line: OrderLine, billNo: number | undefined) {
    // Without a bill, on the same bill or for a line that can't be moved, no request is made.
    if (!billNo || line.billNo === billNo || !canAssign(line)) return
    const path = `/sessions/items/${line.id}/assign`
    await change(`assign ${line.id}`, () =>
      make(path, { method: 'PATCH', body: { billNo } }, ({ items }) =>
        items.some((one) => one.id === line.id && one.billNo === billNo),
      ),
    )
  }

  /** One piece becomes a line of its own, which then can go to another bill. */
  function splitOff({ id, qty: before }: OrderLine) {
    // A line of 3 is done once it shows fewer than 3.
    const path = `/sessions/items/${id}/split-line`
    return change(`split ${id}`, () =>
      make(path, { method: 'PATCH', body: { qty: 1 }, before }, ({ items }) =>
        items.some((one) => one.id === id && one.qty < before),
      ),
    )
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
