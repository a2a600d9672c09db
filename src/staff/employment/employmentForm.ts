import { sameEditValue } from '@/components/editing/editValue'
import { clamp } from '@/core/clamp'
import { roundMoney } from '@/core/money'
import type { WeeklyException } from '@/schedule/records'
import type { EmploymentCard, EmploymentTerms } from '../records'
import { knownSkills, skillList, type KnownSkills } from './knownSkills'

export type AgreedTerms = Omit<EmploymentTerms, 'validFrom' | 'createdByName'>

/**
 * What an owner fills in about a person. Two owners may do so at once: each part is one person's or the
 * other's, never half of both.
 */
export interface EmploymentForm {
  skills: KnownSkills
  weekly: WeeklyException[]
  terms: AgreedTerms
  /** Empty texts for no such day. */
  period: { workFrom: string; workUntil: string }
}

export function employmentForm(card: EmploymentCard): EmploymentForm {
  const { skills, weekly, current, workFrom, workUntil } = card
  return {
    skills: knownSkills(skills),
    weekly: weekly.map(({ weekday, kind, from = null, to = null }) => ({
      weekday,
      kind,
      from,
      to,
    })),
    terms: agreedTerms(current),
    period: { workFrom: workFrom ?? '', workUntil: workUntil ?? '' },
  }
}

/** Only what means something under such a contract; the rest is as if nobody had said anything. */
export function agreedTerms(terms: AgreedTerms): AgreedTerms {
  const { contract, fte, timeSystem, maxWeekHours, minor, under16, hourlyRate } = terms
  const isEmployed = contract === 'uop'
  const isLimited = !isEmployed && maxWeekHours !== null
  return {
    contract,
    fte: isEmployed ? fte : 1,
    timeSystem: isEmployed ? timeSystem : 'basic',
    maxWeekHours: isLimited ? clamp(Math.round(maxWeekHours), 1, 80) : null,
    minor,
    under16: minor && under16,
    hourlyRate: hourlyRate === null ? null : roundMoney(hourlyRate),
  }
}

export type EmploymentPart = keyof EmploymentForm

/** What differs from the card as it is stored. */
export function changedParts(form: EmploymentForm, stored: EmploymentForm): EmploymentPart[] {
  const parts = Object.keys(stored) as EmploymentPart[]
  const agreed = { ...form, terms: agreedTerms(form.terms) }
  return parts.filter((part) => !sameEditValue(agreed[part], stored[part]))
}

/** The parts as the server takes them; new terms hold from their day on. */
export function employmentInput(
  { skills, weekly, terms, period }: EmploymentForm,
  parts: readonly EmploymentPart[],
  validFrom: string,
) {
  const { workFrom, workUntil } = period
  const input = {
    skills: skillList(skills),
    weekly,
    terms: { validFrom, ...agreedTerms(terms) },
    period: { workFrom: workFrom || null, workUntil: workUntil || null },
  }
  return Object.fromEntries(parts.map((part) => [part, input[part]]))
}
