/*
 * Moves a service between what the server stores and what its form edits. Null hours become empty
 * strings for the fields and null again in `serviceInput`. `withKind` replaces only those values
 * of a new service that nobody has changed.
 */
import type { Labels } from '@/core/i18n/labels'
import type { BuffetKind, BuffetService, BuffetServiceInput } from './records'
import { kindText, serviceKinds } from './menuTexts'

interface ServiceForm {
  kind: BuffetKind
  style: BuffetService['style']
  name: string
  weekdays: string | null
  startTime: string
  endTime: string
  baselineCovers: number | null
  active: boolean
}

const usualCovers = 20

export function newServiceForm(labels: Labels, kind: BuffetKind): ServiceForm {
  const [startTime, endTime] = serviceKinds[kind].hours ?? ['', '']
  return {
    kind,
    style: 'self_service',
    name: kindText(labels, kind),
    weekdays: null,
    startTime,
    endTime,
    baselineCovers: usualCovers,
    active: true,
  }
}

export function serviceForm(service: BuffetService): ServiceForm {
  const { kind, style, name, weekdays, startTime, endTime, baselineCovers, active } = service
  const hours = { startTime: startTime ?? '', endTime: endTime ?? '' }
  return { kind, style, name, weekdays, ...hours, baselineCovers, active }
}

/** Nobody plates a breakfast. What was typed stays; what the kind before had put there doesn't. */
export function withKind(labels: Labels, form: ServiceForm, kind: BuffetKind, isNew: boolean) {
  const next = { ...form, kind }
  // This holds for stored services as well, so it comes before the early return.
  if (kind === 'breakfast') next.style = 'self_service'
  if (!isNew) return next
  if (!form.name || form.name === kindText(labels, form.kind)) next.name = kindText(labels, kind)
  const { hours } = serviceKinds[kind]
  const before = serviceKinds[form.kind]?.hours
  // 07:00–10:30 on a breakfast becomes 12:30–15:00 for a lunch. If only the end was moved to
  // 11:00, both times stay. Coming from a kind without hours, whatever is there gives way.
  const isUntouched = !before || (form.startTime === before[0] && form.endTime === before[1])
  if (hours && isUntouched) [next.startTime, next.endTime] = hours
  return next
}

export function serviceInput(form: ServiceForm, isNew: boolean): BuffetServiceInput {
  const { active, ...rest } = form
  // No guests, or 0, becomes 20. `active` goes out only for a service that already exists.
  return {
    ...rest,
    startTime: form.startTime || null,
    endTime: form.endTime || null,
    baselineCovers: form.baselineCovers || usualCovers,
    ...(!isNew && { active }),
  }
}
