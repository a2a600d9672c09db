/*
 * Turns events into editable form values and back into what the API takes. In the form an absent
 * text is an empty string, and on the way out optional empty fields become null again. A new form
 * is filled from the first template, and a later choice of template replaces only what nobody has
 * entered.
 */
import type { Labels } from '@/core/i18n/labels'
import type { BuffetEvent, BuffetEventInput, BuffetService } from '../menu/records'

export interface EventForm {
  templateId: string
  name: string
  date: string
  time: string
  guests: number | null
  roomId: string
  customerName: string
  customerPhone: string
}

export function formOf(event: BuffetEvent): EventForm {
  const { templateId, name, date, time, guests, roomId, customerName, customerPhone } = event
  return {
    templateId: templateId || '',
    name,
    date,
    time: time || '',
    guests,
    roomId: roomId || '',
    customerName: customerName || '',
    customerPhone: customerPhone || '',
  }
}

export function newForm(templates: readonly BuffetService[]): EventForm {
  const [first] = templates
  const form = {
    templateId: '',
    name: '',
    date: '',
    time: '17:00',
    guests: first?.baselineCovers || 50,
    roomId: '',
    customerName: '',
    customerPhone: '',
  }
  // The guests already come from the first template or the 50, so this adds just its id and name.
  return first ? withTemplate(form, first.id, templates) : form
}

/** The template names the event and says for how many it is, unless somebody already did. */
export function withTemplate(
  form: EventForm,
  templateId: string,
  templates: readonly BuffetService[],
): EventForm {
  const template = templates.find(({ id }) => id === templateId)
  if (!template) return { ...form, templateId }
  // A name equal to any template's counts as not typed, so switching from Wesele to Stypa renames
  // the event, while "Wesele Oli" stays.
  const isOwnName = form.name && templates.every(({ name }) => name !== form.name)
  return {
    ...form,
    templateId,
    name: isOwnName ? form.name : template.name,
    guests: form.guests || template.baselineCovers,
  }
}

/** The fields that must be filled in first. */
export function missingOfEvent(labels: Labels, { name, date, guests }: EventForm): string[] {
  return [
    name.trim() ? '' : labels.EVENT_NAME,
    date ? '' : labels.EVENT_DATE,
    guests ? '' : labels.EVENT_GUESTS,
  ].filter(Boolean)
}

/**
 * Missing guests would go out as 0, so missingOfEvent has to be empty first. The template isn't
 * included; whoever creates the event adds it.
 */
export function eventInput(form: EventForm): BuffetEventInput {
  return {
    name: form.name.trim(),
    date: form.date,
    time: form.time || null,
    guests: Math.round(form.guests ?? 0),
    roomId: form.roomId || null,
    customerName: form.customerName.trim() || null,
    customerPhone: form.customerPhone.trim() || null,
  }
}
