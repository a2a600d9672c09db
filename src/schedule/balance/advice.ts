/*
 * Puts a month's staffing sums into sentences for the owner, all of them worked out from the
 * arguments in minutes. balanceAdvice goes through the functions twice, so that what is missing or
 * too much in each of them stands before any hint on who could help or which hours are still
 * unused. The norm, one full-time job, is the measure that turns minutes into people. mostFirst
 * ranks people for the hints and leaves out whoever has no minutes to give.
 */
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { fullTimeText } from '../board/staffing'
import type { ScheduleSkill } from '../records'
import { functionWords, hoursText } from '../scheduleVocabulary'
import type { BalanceFunction, BalancePerson, StaffingBalance } from './records'

type Verdict = 'ok' | 'short' | 'surplus'

/** A fifth of a job more or less is nothing to hire or dismiss anybody for. */
export function balanceVerdict(net: number, norm: number): Verdict {
  // The bound itself no longer counts as fine: with a norm of 9600 the limit is 1920, so a net of
  // -1919 is 'ok' and -1920 is 'short'.
  if (Math.abs(net) < 0.2 * norm) return 'ok'
  return net < 0 ? 'short' : 'surplus'
}

export interface NamedMinutes {
  userId: string
  name: string
  minutes: number
}

/** Whom something concerns, most first. */
export function mostFirst(
  people: readonly BalancePerson[],
  minutesOf: (person: BalancePerson) => number,
): NamedMinutes[] {
  return people
    .map((person) => ({ userId: person.userId, name: person.name, minutes: minutesOf(person) }))
    .filter(({ minutes }) => minutes > 0)
    .sort((one, other) => other.minutes - one.minutes || one.name.localeCompare(other.name))
}

/** What the owner can do about a month, a sentence each. */
export function balanceAdvice(labels: Labels, balance: StaffingBalance): string[] {
  const { normMinutes: norm, functions, people, anyShifts } = balance
  if (!anyShifts) return [labels.SCHED_BALANCE_EMPTY]
  const advice = [
    ...functions.flatMap(peopleText),
    ...functions.flatMap((one) => [...helpText(one), ...rulesText(one)]),
  ]
  // A gap under half a job gets no sentence from peopleText, so an empty list alone doesn't mean
  // that all is well. With shifts still open and nothing to suggest, the result stays empty, and
  // callers have to cope with that.
  const isCovered = functions.every(({ open }) => open <= 0)
  return advice.length || !isCovered ? advice : [labels.SCHED_BALANCE_SAY_OK]

  function nameOf(skill: ScheduleSkill): string {
    return labels[functionWords[skill].label]
  }

  /** Half a job is worth a person. */
  function peopleText({ skill, net }: BalanceFunction): string[] {
    // Zero is ruled out by itself, because with a norm of 0 the bound is 0 too and wouldn't stop
    // it.
    if (!net || Math.abs(net) < 0.5 * norm) return []
    const label = net < 0 ? labels.SCHED_BALANCE_SAY_SHORT_N : labels.SCHED_BALANCE_SAY_SURPLUS_N
    // With a norm of 9600, a net of -14000 is 1.46 jobs: n is 1, while e is rounded to one
    // decimal. Half a job already rounds up to 1, so the lower limit matters just where the norm
    // is 0.
    const n = Math.max(1, norm > 0 ? Math.round(Math.abs(net) / norm) : 0)
    const e = fullTimeText(Math.abs(net), norm)
    return [fillPlaceholders(formatPlural(label, { n }), { f: nameOf(skill), e })]
  }

  /** Who could help out where people are missing, or learn to. */
  function helpText({ skill, net, free }: BalanceFunction): string[] {
    if (net >= 0) return []
    const others = people.filter((person) => person.skill !== skill)
    const able = mostFirst(
      others.filter(({ skills }) => skills.includes(skill)),
      (person) => person.under + person.free,
    )
    // Those who are paid anyway cost nothing more.
    const willing = others
      .filter((person) => person.under + person.free > 0)
      .sort((one, other) => other.under - one.under || other.free - one.free)
    // Those who could learn are named only if nobody able has minutes left. If they are none
    // either, n is empty and the sentence falls away.
    const [label, named] = able.length
      ? [labels.SCHED_BALANCE_CAN, able]
      : [labels.SCHED_BALANCE_ADD, willing]
    const f = nameOf(skill)
    const n = named
      .slice(0, 3)
      .map(({ name }) => name)
      .join(', ')
    const h = hoursText(free)
    return [
      ...(n ? [fillPlaceholders(label, { f, n })] : []),
      ...(free > 0 ? [fillPlaceholders(labels.SCHED_BALANCE_FREE_TIP, { f, h })] : []),
    ]
  }

  function rulesText({ skill, open, under, free }: BalanceFunction): string[] {
    if (open <= 0 || under + free <= 0) return []
    return [fillPlaceholders(labels.SCHED_BALANCE_BOTH, { f: nameOf(skill) })]
  }
}
