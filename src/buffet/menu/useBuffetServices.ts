import { computed, ref, shallowRef, watch } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import type { BuffetEvent, BuffetService } from './records'

export type ServiceGroup = 'daily' | 'event'

const groupOf = ({ kind }: BuffetService): ServiceGroup => (kind === 'event' ? 'event' : 'daily')

/** The services and templates, and which of them is open; or the one event that is. */
export function useBuffetServices(eventId: string, templateId: string) {
  const services = shallowRef<readonly BuffetService[]>([])
  const event = shallowRef<BuffetEvent>()
  const group = ref<ServiceGroup>('daily')
  /** The id of a service, a template or an event, whose dishes are shown. */
  const selection = ref('')
  const inGroup = computed(() => services.value.filter((one) => groupOf(one) === group.value))
  const selected = computed(() => services.value.find(({ id }) => id === selection.value))

  function keepSelection() {
    if (eventId) selection.value = eventId
    else if (!inGroup.value.some(({ id }) => id === selection.value)) {
      selection.value = inGroup.value[0]?.id ?? ''
    }
  }
  watch(group, keepSelection, { flush: 'sync' })

  /** The address names a template only for the first look. */
  let wanted = templateId
  function openWanted() {
    const template = services.value.find(({ id }) => id === wanted)
    wanted = ''
    if (!template || eventId) return
    group.value = groupOf(template)
    selection.value = template.id
  }

  /** Without an answer, what is known of its guests still holds; without both there is no quantity. */
  function keepEvent(failure: unknown) {
    if (!event.value) throw failure
    return null
  }

  const beginLoad = dropLateAnswers()
  async function loadServices() {
    const isNewest = beginLoad()
    const [list, events] = await Promise.all([
      apiCall<BuffetService[]>('/buffet/services'),
      eventId ? apiCall<BuffetEvent[]>('/buffet/events?scope=all').catch(keepEvent) : null,
    ])
    if (!isNewest()) return
    if (events) event.value = events.find(({ id }) => id === eventId)
    showServices(list)
  }

  function showServices(list: readonly BuffetService[]) {
    services.value = list
    openWanted()
    keepSelection()
  }

  return { services, event, group, inGroup, selection, selected, loadServices, showServices }
}
