import { roundMoney, sumMoney } from '../../../src/core/money.ts'

/** Divides an amount among lines by what each costs. The parts add up to it, to the cent. */
export function shareAmount(amount: number, costs: readonly number[]): number[] {
  const total = sumMoney(costs)
  let passed = 0
  let given = 0
  return costs.map((cost) => {
    passed += cost
    const sum = total ? roundMoney((amount * passed) / total) : 0
    const part = roundMoney(sum - given)
    given = sum
    return part
  })
}
