import type { BaseProposal } from '../../../src/recipes/records.ts'

/** What a kitchen like this one makes ahead, besides what it makes already. */
export const proposedBases: readonly BaseProposal[] = [
  {
    name: 'Sos beszamelowy',
    unit: 'ml',
    batchYield: 5000,
    usedFor: 'lasagne, zapiekanki',
    lines: [
      { name: 'Mleko', quantity: 4500, unit: 'ml' },
      { name: 'Masło', quantity: 300, unit: 'g' },
      { name: 'Mąka pszenna', quantity: 300, unit: 'g' },
      { name: 'Gałka muszkatołowa', quantity: null, unit: 'g', guessed: true },
    ],
  },
  {
    name: 'Farsz mięsny',
    unit: 'g',
    batchYield: 6000,
    usedFor: 'pierogi, gołąbki',
    lines: [
      { name: 'Mięso mielone', quantity: 4500, unit: 'g' },
      { name: 'Cebula', quantity: 1200, unit: 'g', guessed: true },
      { name: 'Jajko', quantity: 6, unit: 'pcs' },
    ],
  },
  {
    name: 'Pulpeciki',
    unit: 'pcs',
    batchYield: 200,
    usedFor: 'flaki, zupy dla dzieci',
    lines: [
      { name: 'Farsz mięsny', baseIndex: 1, quantity: 5000, unit: 'g' },
      { name: 'Panierka', quantity: 400, unit: 'g', guessed: true },
    ],
  },
]
