import { ref } from 'vue'
import { useDialogAbout } from '@/components/useDialogAbout'
import { createOnce } from '@/core/api/createOnce'
import { outcomeUnknown } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useTask } from '@/core/api/useTask'
import type { BuffetEvent } from '../menu/records'
import { eventInput, type EventForm } from './eventForm'

/** The form of a new event, or of one that changes. */
export function useEventForm(hooks: {
  /** An event as it is known now: colleagues may change it while the form is open. */
  newest: (event: BuffetEvent) => BuffetEvent | undefined
  begin: () => void
  refuse: (failure: unknown) => void
  created: (event: BuffetEvent, form: EventForm) => void
  changed: (event: BuffetEvent, before: BuffetEvent) => void
}) {
  const dialog = useDialogAbout(hooks.newest)
  /** An event whose first save got no answer may be there already, with its template's dishes. */
  const templateFixed = ref(false)
  const { running: saving, error, run: attempt } = useTask()
  const { write } = createRepeatableWrite()

  const change = (id: string, body: object) =>
    write<BuffetEvent>(`/buffet/events/${id}`, { method: 'PATCH', body })
  const newEvent = createOnce<BuffetEvent>('/buffet/events', ({ id }, body) =>
    change(id, { ...body, templateId: undefined }),
  )

  function show(one?: BuffetEvent) {
    if (!one) newEvent.startNew()
    error.value = ''
    templateFixed.value = false
    dialog.open(one)
  }

  async function send(form: EventForm) {
    const before = dialog.about
    const input = eventInput(form)
    if (before) {
      hooks.changed(await change(before.id, input), before)
      return
    }
    const { templateId } = form
    hooks.created(await newEvent.create(templateId ? { ...input, templateId } : input), form)
  }

  async function save(form: EventForm) {
    hooks.begin()
    const isSaved = await attempt(async () => {
      try {
        await send(form)
      } catch (failure) {
        templateFixed.value = outcomeUnknown(failure)
        hooks.refuse(failure)
        throw failure
      }
    })
    if (isSaved) dialog.isOpen = false
  }

  return { dialog, templateFixed, saving, error, show, save }
}
