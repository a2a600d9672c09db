import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import type { Farmer } from '../documents/records'
import { printDeclaration } from './farmerPapers'
import { useFarmers } from './useFarmers'

/** What becomes of a farmer's declaration once it is written: it is printed, then signed. */
export function useDeclaration() {
  const labels = useLabels()
  const { markSigned: sign, findBuyer } = useFarmers()
  const { running: saving, error, run: attempt } = useTask()

  /** A window that was opened for it is closed again when there is nothing to print. */
  async function print(farmer: Farmer, openedWindow?: Window | null) {
    const isPrinted = await attempt(async () => {
      const buyer = await findBuyer()
      if (!buyer?.nip) throw new Error('RR_NO_NIP')
      printDeclaration(labels, farmer, buyer, openedWindow)
    })
    if (!isPrinted) openedWindow?.close()
  }

  /** The farmer as they are then; nothing when it failed. */
  async function markSigned({ id }: Farmer): Promise<Farmer | undefined> {
    let signed: Farmer | undefined
    await attempt(async () => (signed = await sign(id)))
    return signed
  }

  return { saving, error, print, markSigned }
}
