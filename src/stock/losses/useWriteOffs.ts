import { onScopeDispose, ref, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onSessionReset } from '@/core/session/sessionReset'
import type { WriteOff } from './records'

/**
 * What may be written off, and what has been. Either shows once it is read, so that a loss can be
 * filed even while its history can't be had.
 */
export function useWriteOffs<Targets>(kind: 'losses' | 'supply', targetsPath: string) {
  const labels = useLabels()
  const targets = shallowRef<Targets>()
  const history = shallowRef<readonly WriteOff[]>()
  const loading = ref(false)
  const error = ref('')
  const beginTargets = dropLateAnswers()
  const beginHistory = dropLateAnswers()

  async function loadTargets() {
    const isNewest = beginTargets()
    const answer = await apiCall<Targets>(targetsPath)
    if (isNewest()) targets.value = answer
  }

  async function readHistory() {
    const isNewest = beginHistory()
    const answer = await apiCall<WriteOff[]>('/writeoffs', { query: { type: kind } })
    if (isNewest()) history.value = answer
  }

  async function run(...loads: (() => Promise<void>)[]) {
    loading.value = true
    error.value = ''
    const results = await Promise.allSettled(loads.map((load) => load()))
    const failed = results.find((result) => result.status === 'rejected')
    if (failed) error.value = errorText(labels, failed.reason)
    loading.value = false
  }

  // Another venue has neither these goods nor these losses.
  const forget = onSessionReset(() => {
    targets.value = undefined
    history.value = undefined
  })
  onScopeDispose(forget)

  return {
    targets,
    history,
    loading,
    error,
    load: () => run(loadTargets, readHistory),
    loadHistory: () => run(readHistory),
  }
}
