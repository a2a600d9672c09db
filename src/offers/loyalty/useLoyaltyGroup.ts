/*
 * Reads the owner's other venues and lets one join or leave this venue's card. The venue's own
 * shared flag decides the direction: a shared one leaves, another one joins. A change whose answer
 * is lost is judged by the list read afterwards, then a notice is shown and both the list and the
 * caller's data are read again.
 */
import { reactive } from 'vue'
import { useRemoval } from '@/components/editing/useRemoval'
import { confirmDone } from '@/components/notices/notices'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { fillText } from '@/core/i18n/fillText'
import { useLabels, type Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import type { LoyaltyGroupVenue, MissingGift } from './records'

/** For how long what became of two cards can be read (ms). */
const readingTime = 3500

function loyaltyErrorText(labels: Labels, failure: unknown): string {
  if (!(failure instanceof ApiError) || failure.message !== 'LOYALTY_GROUP_DISH_MISSING') {
    return errorText(labels, failure)
  }
  // The error may come without its data; the names are then left blank in the text.
  const { venue = '', dish = '' } = (failure.data ?? {}) as Partial<MissingGift>
  return fillText(labels.LOYALTY_GROUP_DISH_MISSING, { '%venue': venue, '%dish': dish })
}

/** The owner's other venues, with which this one may share its card. */
export function useLoyaltyGroup(reload: () => Promise<unknown>) {
  const labels = useLabels()
  // Those that are shown stay.
  const ask = (): Promise<LoyaltyGroupVenue[]> =>
    apiCall<LoyaltyGroupVenue[]>('/venue/loyalty/group').catch(() => venues.value ?? [])
  // ask names venues before it is assigned. That works because its catch handler runs later at the
  // earliest, never during this call.
  const { answer: venues, load } = useLiveAnswer(ask)
  const { write } = createRepeatableWrite()

  async function applyLoyaltyGroupChange({ id, shared }: LoyaltyGroupVenue) {
    const path = `/venue/loyalty/group/${id}`
    // The flag is the one from before the change, so joining (false) is made once the list says
    // true. A venue that has left the list doesn't count as changed.
    const isMade = () => venues.value?.find((one) => one.id === id)?.shared === !shared
    if (shared) {
      await changeOrLook(write(path, { method: 'DELETE' }), load, isMade)
      confirmDone(labels.LOY_GROUP_LEFT, readingTime)
    } else {
      const joining = write<{ rewards: number }>(path, { body: {} })
      // There may be no reply although the venue has joined; the rewards then count as 0 and the
      // notice leaves them out.
      const { rewards = 0 } = (await changeOrLook(joining, load, isMade)) ?? {}
      const issued = rewards > 0 ? formatPlural(labels.LOY_GROUP_REWARDS_CNT, { n: rewards }) : ''
      confirmDone([labels.LOY_GROUP_JOINED, issued].filter(Boolean).join(' '), readingTime)
    }
    await Promise.all([load(), reload()])
  }

  return reactive({ venues, change: useRemoval(applyLoyaltyGroupChange, loyaltyErrorText) })
}

export type LoyaltyGroup = ReturnType<typeof useLoyaltyGroup>
