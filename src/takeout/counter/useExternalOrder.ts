/*
 * Holds the form for an order taken over from a platform and derives from it what is still missing
 * and what is sent. The chosen provider is looked up among the venue's aggregators, which settles
 * whose courier brings the food, and that decides whether an address and phone are needed. The
 * caller adds the bag's lines to the result.
 */
import { computed, reactive, ref, watch, type ShallowUnwrapRef } from 'vue'
import { fillText } from '@/core/i18n/fillText'
import { useLabels } from '@/core/i18n/labels'
import { venueChannels } from '@/core/session/channels'
import type { ExternalOrder, ExternalOrderReply } from './records'

/** What is typed off the tablet of a platform where the guest ordered and paid. */
export function useExternalOrder() {
  const labels = useLabels()
  const provider = ref('')
  const courier = ref<'theirs' | 'ours'>()
  const form = reactive({ no: '', line: '', city: '', note: '', phone: '', name: '' })

  const entry = computed(() =>
    venueChannels.value.aggregators.find(({ key }) => key === provider.value),
  )
  const isMixed = computed(() => entry.value?.courier === 'mixed')
  // Stays undefined while a mixed platform's courier isn't chosen, or when no aggregator matches
  // the provider.
  const side = computed(() =>
    entry.value?.courier === 'mixed' ? courier.value : entry.value?.courier,
  )
  // An answer given for one platform must not carry over to the next.
  watch(provider, () => (courier.value = undefined))

  /** What has to be typed before the order can be taken. */
  const missing = computed(() => {
    if (!form.no.trim()) return labels.EXTERNAL_NO_REQUIRED
    if (side.value !== 'ours') return ''
    if (!form.line.trim() || !form.city.trim()) return labels.TAKEOUT_NEED_ADDRESS
    return form.phone.trim() ? '' : labels.TAKEOUT_NEED_PHONE
  })
  // The side is checked too, since nothing counts as missing while it is unknown.
  const isComplete = computed(() => !!side.value && !missing.value)

  function fillCity() {
    if (!form.city.trim()) form.city = venueChannels.value.city?.trim() ?? ''
  }

  function clear() {
    Object.assign(form, { no: '', line: '', city: '', note: '', phone: '', name: '' })
    courier.value = undefined
    // Comes after the reset, as it fills only a blank city. The provider stays, so its watcher
    // doesn't run and the courier is reset here.
    fillCity()
  }

  const sent = computed((): Omit<ExternalOrder, 'lines'> => {
    const note = form.note.trim()
    const name = form.name.trim()
    return {
      provider: provider.value,
      externalId: form.no.trim(),
      ...(isMixed.value && { courier: courier.value }),
      ...(side.value === 'ours' && {
        addressLine: form.line.trim(),
        addressCity: form.city.trim(),
        ...(note && { addressNote: note }),
        contactPhone: form.phone.trim(),
      }),
      ...(name && { contactName: name }),
    }
  })

  function warningsOf({ warnings = {} }: ExternalOrderReply): string[] {
    // A reply without warnings gives an empty list.
    const { outOfRange, noCourier, stockShort = [] } = warnings
    return [
      outOfRange ? labels.AGG_WARN_RANGE : '',
      noCourier ? labels.AGG_WARN_COURIER : '',
      stockShort.length ? fillText(labels.AGG_WARN_STOCK, { '%s': stockShort.join(', ') }) : '',
    ].filter(Boolean)
  }

  return {
    provider,
    courier,
    form,
    isMixed,
    side,
    missing,
    isComplete,
    sent,
    fillCity,
    clear,
    warningsOf,
  }
}

export type ExternalOrderForm = ShallowUnwrapRef<ReturnType<typeof useExternalOrder>>
