/*
 * Holds the state of a confirmation dialog. ask has to come first: it stores the leftover and
 * opens the dialog, and title, question and busy state follow from what it stored. confirm sends
 * the request and then closes the dialog.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { useLabels } from '@/core/i18n/labels'
import { discardQuestion, type Discarded } from './leftovers'
import type { BuffetDayState } from '../useBuffetDay'

/** Throws away what lies in the buffet's fridge, after a question that says what it is worth. */
export function useDiscard(board: BuffetDayState) {
  const labels = useLabels()
  const open = ref(false)
  const wanted = shallowRef<Discarded & { isExpired: boolean }>()

  async function confirm() {
    const { id = '', isExpired } = wanted.value ?? {}
    const isGone = () => !board.today?.fridge.some((leftover) => leftover.id === id)
    // Expiry picks the request: an expired leftover is written off through the fridge, any other
    // is discarded through its dish. The id passed to act is also the one that `busy` looks up.
    await board.act(id, () =>
      isExpired
        ? board.changeUnseen(`/buffet/fridge/${id}/writeoff`, { body: {} }, isGone)
        : board.change(`/buffet/items/${id}/leftover/discard`, {}, isGone),
    )
    open.value = false
  }

  return reactive({
    open,
    ask(discarded: Discarded, isExpired: boolean) {
      // The copy leaves the caller's object untouched.
      wanted.value = { ...discarded, isExpired }
      open.value = true
    },
    title: computed(() =>
      wanted.value?.isExpired ? labels.BUFFET_FRIDGE_WRITEOFF : labels.BUFFET_DISCARD,
    ),
    question: computed(() =>
      wanted.value && board.today ? discardQuestion(labels, wanted.value, board.today) : '',
    ),
    busy: computed(() => board.busy.has(wanted.value?.id ?? '')),
    confirm,
  })
}

export type DiscardState = ReturnType<typeof useDiscard>
