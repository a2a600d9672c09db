import { shallowRef, type ShallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { onEachSession } from '@/core/session/onEachSession'
import { onSessionReset, sameSession } from '@/core/session/sessionReset'
import type { TransferTarget } from './transferPlan'

const targets = shallowRef<readonly TransferTarget[]>([])
let isAsked = false

onSessionReset(() => {
  targets.value = []
  isAsked = false
})

async function ask() {
  const { venueRole } = useAuthStore()
  if (isAsked || (venueRole !== 'owner' && venueRole !== 'supply')) return
  const isSame = sameSession()
  isAsked = true
  try {
    const found = await apiCall<TransferTarget[]>('/stock-transfers/targets', {
      silentBackground: true,
    })
    if (isSame()) targets.value = found
  } catch {
    // The next screen that needs them asks again.
    if (isSame()) isAsked = false
  }
}

/**
 * The other venues of the network, to which goods can be passed on: one list for all screens. Empty
 * for those who don't send goods away, and outside a network.
 */
export function useTransferTargets(): Readonly<ShallowRef<readonly TransferTarget[]>> {
  onEachSession(ask)
  return targets
}
