import { ref, shallowRef } from 'vue'
import { apiCall, apiPostRaw } from '@/core/api/client'
import { useTask } from '@/core/api/useTask'
import { compressPhoto } from '@/media/compressPhoto'
import type { ReadLine, ReceiptReading } from '../../records'
import { lineFromReading } from '../lines/intakeLine'
import type { IntakeForm } from '../useIntakeForm'
import type { IntakeGoods } from '../lines/useIntakeGoods'
import type { VenueToday } from '../useVenueToday'

/** Several files under one name, as every reading takes them. */
export function filesForm(files: readonly File[]): FormData {
  const body = new FormData()
  for (const file of files) body.append('files', file, file.name)
  return body
}

/** To whom a delivery note may be assigned. */
export const readSuppliers = () =>
  apiCall<{ id: string; name: string }[]>('/market-intake/wz-suppliers')

/** Fills the form in from what was said, from photos, or begins it by hand. */
export function useDocumentReading(form: IntakeForm, goods: IntakeGoods, today: VenueToday) {
  /** One reading at a time: each fills in the whole form. */
  const { running: busy, error, run: read } = useTask()
  /** The lines are proposals, to be looked through. */
  const isProposed = ref(false)
  const files = shallowRef<readonly File[]>([])

  function propose(lines: readonly ReadLine[]) {
    form.setLines(lines.map((line) => lineFromReading(line, goods.cards.value)))
    isProposed.value = true
  }

  const readText = () =>
    read(async () => {
      const text = form.text.value
      if (!text.trim()) throw new Error('MARKET_EMPTY')
      const { lines } = await apiCall<{ lines: ReadLine[] }>('/market-intake/parse', {
        method: 'POST',
        body: { text },
      })
      propose(lines)
    })

  const readPhotos = () =>
    read(async () => {
      if (!files.value.length) return
      const photos = await Promise.all(
        files.value.map((file) => compressPhoto(file, 2048, 0.82, { axis: 'shorter' })),
      )
      const reading = await apiPostRaw<ReceiptReading>(
        '/market-intake/receipt-parse',
        filesForm(photos),
      )
      form.setHead(reading.receipt ?? null)
      form.text.value = reading.rawText ?? ''
      propose(reading.lines)
    })

  /** Shops and suppliers have a head that is filled in, too. */
  async function beginHead() {
    // What can't be read now is asked for again where somebody is to be chosen.
    const supplierOptions =
      form.kind === 'wz' ? await readSuppliers().catch(() => undefined) : undefined
    form.setHead({ date: today.value, supplierOptions })
  }

  const fillInByHand = () =>
    read(async () => {
      isProposed.value = false
      const hasHead = form.kind === 'receipt' || form.kind === 'wz'
      if (hasHead && !form.head.value) await beginHead()
      form.addLine()
    })

  return { busy, error, isProposed, files, read, readText, readPhotos, fillInByHand }
}

export type DocumentReading = ReturnType<typeof useDocumentReading>
