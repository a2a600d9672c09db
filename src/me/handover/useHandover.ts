import { reactive } from 'vue'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'

type Handover =
  | { choices: 'give-candidates'; question: 'giveaway' }
  | { choices: 'swap-options'; question: 'swap' }

/** Who could take one of the person's shifts, and the question that asks them to. */
export function useHandover<Choice>(shiftId: string, { choices, question }: Handover) {
  const { answer, loading, failure, load } = useLiveAnswer<Choice[]>(() =>
    apiCall(`/schedule/me/shifts/${shiftId}/${choices}`),
  )
  const { running, error, unanswered, run } = useTask()
  const { write } = createRepeatableWrite()

  /** Whether they were asked; if not, `error` says why. */
  const ask = (chosen: { userIds: string[] } | { otherShiftId: string }) =>
    run(() => write(`/schedule/me/${question}`, { body: { shiftId, ...chosen } }))

  return reactive({ choices: answer, loading, failure, load, running, error, unanswered, ask })
}

export type HandoverState = ReturnType<typeof useHandover>
