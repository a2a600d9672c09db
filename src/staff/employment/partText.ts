/*
 * Writes one part of an employment form as text, so that two versions of it can be read against
 * each other. The part's name picks the writer, and the type ties it to the value that part holds.
 */
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { shortWeekday } from '@/core/i18n/weekdays'
import { exceptionChipText, functionWords } from '@/schedule/scheduleVocabulary'
import type { EmploymentForm, EmploymentPart } from './employmentForm'
import { skillList } from './knownSkills'
import { termsSummary, wholeDay } from './termsTexts'

export const partLabels: Record<EmploymentPart, LabelKey> = {
  skills: 'FUNC_TITLE',
  weekly: 'EXC_TITLE',
  terms: 'EMP_TERMS',
  period: 'EMP_PERIOD',
}

const dayText = (day: string) => (day ? wholeDay(day) : '—')

/**
 * A part added to the form won't compile until it has a writer here.
 */
const writers: {
  [Part in EmploymentPart]: (labels: Labels, value: EmploymentForm[Part]) => string
} = {
  skills: (labels, skills) =>
    skillList(skills)
      .map((skill) => labels[functionWords[skill].label])
      .join(', '),
  // One rule a line; no rules join to an empty text, which gives way to the label for none.
  weekly: (labels, rules) =>
    rules.map((rule) => exceptionChipText(rule, labels, shortWeekday(rule.weekday))).join('\n') ||
    labels.EXC_NONE,
  terms: termsSummary,
  // An open end shows as a dash of its own.
  period: (_labels, { workFrom, workUntil }) => `${dayText(workFrom)} – ${dayText(workUntil)}`,
}

/** A part of somebody's card as two owners read it who have both changed it. */
export function partText<Part extends EmploymentPart>(
  labels: Labels,
  part: Part,
  value: EmploymentForm[Part],
): string {
  return writers[part](labels, value)
}
