import { reactive, ref, shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { isNoAnswer } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import type { FiscalReceipt } from '../records'
import type { Receipts } from '../receipts/useReceipts'
import type { CorrectableReceipt, ReceiptCorrection } from './records'

/** Gives back what is wrong on a receipt, which itself stays as it was printed. */
export function useCorrections(receipts: Receipts) {
  const labels = useLabels()
  const { write, forget } = createRepeatableWrite()
  const receipt = shallowRef<CorrectableReceipt>()
  const isOpen = ref(false)
  /** Each opening begins with an empty form. */
  const opening = ref(0)

  async function load(id: string) {
    receipt.value = await apiCall<CorrectableReceipt>(`/fiscal/receipts/${id}/correctable`)
  }

  function open({ id }: FiscalReceipt) {
    return receipts.act(`corr:${id}`, async () => {
      await load(id)
      // What an earlier form wanted is answered by what is left on the receipt.
      forget()
      opening.value++
      isOpen.value = true
    })
  }

  /** Tapped again after a lost answer, it is the same correction: the money leaves the drawer once. */
  async function save(correction: ReceiptCorrection) {
    const id = receipt.value?.receiptId ?? ''
    try {
      const path = `/fiscal/receipts/${id}/corrections`
      const { cashPaidOut } = await write<{ cashPaidOut?: boolean }>(path, { body: correction })
      isOpen.value = false
      tellOf(correction, cashPaidOut === true)
    } catch (error) {
      // A colleague may have given back some of it.
      if (!isNoAnswer(error)) void load(id).catch(() => undefined)
      throw error
    }
  }

  // Also after a try that nobody answered: it may be booked.
  watch(isOpen, (stillOpen) => stillOpen || receipts.load())

  function tellOf({ refundMethod }: ReceiptCorrection, isPaidOut: boolean) {
    if (refundMethod === 'none') receipts.tell(labels.CORRECTION_DONE)
    else if (isPaidOut) receipts.tell(labels.CORRECTION_CASH_OUT_DONE)
    else receipts.error = labels.CORRECTION_CASH_OUT_FAILED
  }

  const showsRegister = ref(false)
  const openRegister = () => (showsRegister.value = true)

  return reactive({ receipt, isOpen, opening, open, save, showsRegister, openRegister })
}

export type Corrections = ReturnType<typeof useCorrections>
