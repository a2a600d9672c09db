import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { loadVenueChannels } from '@/core/session/channels'
import { lastKnown } from '@/core/session/lastKnown'
import { takesMoney } from '../fiscalRights'
import { familyOf } from '../printerFamily'
import type { PrinterHealthAlert } from '../records'

const quietly = { silentBackground: true }

/** How many receipts still have to be printed, for those who take the money. */
export const { state: pendingReceipts, load: loadPendingReceipts } = lastKnown(async () => {
  const auth = useAuthStore()
  const isPractising = auth.isTrain && auth.venueRole === 'kitchen'
  if (!auth.activeVenueId || !(takesMoney(auth) || isPractising)) return 0
  return (await apiCall<{ count: number }>('/fiscal/pending', quietly)).count
})

/** What will soon keep the printer from selling. Only one make says so, and only owners hear it. */
export const { state: printerHealth, load: loadPrinterHealth } = lastKnown(async () => {
  if (useAuthStore().venueRole !== 'owner') return []
  if (familyOf(await loadVenueChannels()) !== 'posnet') return []
  const reply = await apiCall<{ alerts?: PrinterHealthAlert[] }>('/fiscal/posnet/health', quietly)
  return reply.alerts ?? []
})
