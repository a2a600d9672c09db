import { apiCall } from '@/core/api/client'
import { ApiError, outcomeUnknown } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import type { PurchaseDocument, PurchaseDocumentInput } from '../../records'

/**
 * Books a form's document, and its goods, once. Whoever corrects the form while nobody knows whether
 * it arrived means the same document: then the first one is asked for again and taken back.
 */
export function bookOnce() {
  const { write } = createRepeatableWrite()
  let unanswered: PurchaseDocumentInput | undefined
  let outdated: PurchaseDocument | undefined
  let lastFilling = 0

  const send = (body: PurchaseDocumentInput) => write<PurchaseDocument>('/market-intake', { body })

  async function findOutdated(body: PurchaseDocumentInput) {
    if (!unanswered || JSON.stringify(unanswered) === JSON.stringify(body)) return
    try {
      outdated = await send(unanswered)
    } catch (error) {
      // A refusal says that it was never booked.
      if (outcomeUnknown(error)) throw error
    }
    unanswered = undefined
  }

  async function takeBack({ id }: PurchaseDocument) {
    try {
      await apiCall(`/market-intake/${id}`, { method: 'DELETE' })
    } catch (error) {
      if (!(error instanceof ApiError) || error.message !== 'INTAKE_WITHDRAWN') throw error
    }
    outdated = undefined
  }

  /** `filling` tells what was filled in anew from what was only corrected. */
  return async (body: PurchaseDocumentInput, filling: number): Promise<PurchaseDocument> => {
    // The document before stays, booked or not: this is another one.
    if (filling !== lastFilling) unanswered = outdated = undefined
    lastFilling = filling
    await findOutdated(body)
    if (outdated) await takeBack(outdated)
    try {
      const booked = await send(body)
      unanswered = undefined
      return booked
    } catch (error) {
      unanswered = outcomeUnknown(error) ? body : undefined
      throw error
    }
  }
}
