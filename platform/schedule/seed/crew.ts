import type { ScheduleSkill } from '../../../src/schedule/records.ts'
import type { EmploymentTerms } from '../../../src/staff/records.ts'

/** How one of the demo's people works. */
interface CrewSeed {
  /**
   * Seven days from today on, over and over: E is an evening, B one at the bar, M a long day, D a
   * short one, - a day off. Whoever the demo evening shows at work has an E today.
   */
  week: string
  /** The earliest first. */
  terms: Partial<EmploymentTerms>[]
  /** The first is what they mainly do. */
  skills: [ScheduleSkill, ...ScheduleSkill[]]
}

/** By the name that each signs in with. Nobody has said yet what Adam costs. */
export const crewSeeds: Record<string, CrewSeed> = {
  manager: { week: 'EEE--MM', terms: [{ hourlyRate: 46 }], skills: ['waiter', 'bar'] },
  waiter: { week: 'E--EEEE', terms: [{ hourlyRate: 33.5 }], skills: ['waiter'] },
  kitchen: {
    week: 'EEE--MM',
    terms: [{ hourlyRate: 38 }, { hourlyRate: 41, validFrom: '2025-09-01', createdByName: 'Olga' }],
    skills: ['kitchen'],
  },
  bar: { week: 'EEEE--E', terms: [{ hourlyRate: 35 }], skills: ['bar'] },
  supply: { week: 'E--MMMM', terms: [{ hourlyRate: 34 }], skills: ['supply'] },
  courier: {
    week: 'EEE--EE',
    terms: [{ contract: 'uz', maxWeekHours: 45, hourlyRate: 32 }],
    skills: ['courier'],
  },
  two: {
    week: 'E---BBE',
    terms: [{ contract: 'uz', maxWeekHours: 40, hourlyRate: 32 }],
    skills: ['waiter', 'bar'],
  },
  admin: { week: 'E---M--', terms: [{ contract: 'b2b' }], skills: ['waiter'] },
  rider: {
    week: 'E--EE--',
    terms: [{ contract: 'uz', maxWeekHours: 30, hourlyRate: 32 }],
    skills: ['courier'],
  },
  cook: { week: '---EEEE', terms: [{ hourlyRate: 37 }], skills: ['kitchen'] },
  apprentice: {
    week: '--DDDD-',
    terms: [{ fte: 0.5, timeSystem: 'basic', minor: true, hourlyRate: 24 }],
    skills: ['kitchen'],
  },

  zosia: { week: 'EE-EE-E', terms: [{ hourlyRate: 33 }], skills: ['waiter'] },
  michal: { week: 'MMMM--M', terms: [{ hourlyRate: 32 }], skills: ['waiter'] },
  lena: { week: 'E-EM-EE', terms: [{ hourlyRate: 32 }], skills: ['waiter'] },
  daniel: { week: 'EEE-EE-', terms: [{ hourlyRate: 35 }], skills: ['bar'] },
  hubert: { week: 'EEEE--E', terms: [{ hourlyRate: 42 }], skills: ['kitchen'] },
  grazyna: { week: 'MM-MMM-', terms: [{ hourlyRate: 37 }], skills: ['kitchen'] },
  jacek: { week: 'E-EEE-E', terms: [{ hourlyRate: 36 }], skills: ['kitchen'] },

  agata: { week: 'EEE-E-E', terms: [{ hourlyRate: 33 }], skills: ['waiter'] },
  tomek: { week: 'M-MMM-M', terms: [{ hourlyRate: 32 }], skills: ['waiter'] },
  oskar: { week: 'EM-E-EE', terms: [{ hourlyRate: 31.5 }], skills: ['waiter'] },
  maja: { week: 'E-EEEE-', terms: [{ hourlyRate: 34 }], skills: ['bar'] },
  irena: { week: 'MMM--MM', terms: [{ hourlyRate: 40 }], skills: ['kitchen'] },
  borys: { week: 'EE-EEE-', terms: [{ hourlyRate: 38 }], skills: ['kitchen'] },
  wanda: { week: 'E-EEE-E', terms: [{ hourlyRate: 36 }], skills: ['kitchen'] },
}

const evening = { start: 15 * 60, end: 23 * 60 + 30 }
const day = { start: 9 * 60 + 30, end: 18 * 60 }

/** What the letters of a week stand for. */
export const shiftKinds: Record<string, { start: number; end: number; skill?: ScheduleSkill }> = {
  E: evening,
  M: day,
  B: { ...evening, skill: 'bar' },
  /** As long as somebody below 18 may work. */
  D: { start: 10 * 60, end: 16 * 60 },
}
