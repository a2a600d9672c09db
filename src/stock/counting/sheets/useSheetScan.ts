import { computed, ref, shallowReactive, shallowRef } from 'vue'
import type { Act } from '@/components/useActs'
import { apiCall } from '@/core/api/client'
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { compressPhoto } from '@/media/compressPhoto'
import { fileToDataUrl } from '@/device/files/fileToDataUrl'
import type { CountSheetSummary, SheetScanResult, StocktakeCount } from '../records'
import { useCountSaving } from '../useCountSaving'

/** Handwriting stays legible at this size (px), and a page of it travels over a venue's network. */
const maxSide = 2048
const maxBytes = 1.2 * 1024 * 1024

/** A filled sheet on its way from the paper to a count. */
export function useSheetScan(labels: Labels, act: Act) {
  /** Nothing until they are read. */
  const sheets = shallowRef<readonly CountSheetSummary[]>()
  const sheetId = ref<string | null>(null)
  const photos = ref<readonly { id: string; url: string }[]>([])
  /** Photos that are still being made smaller. */
  const preparing = ref(0)
  const result = shallowRef<SheetScanResult>()
  /** What people put right, by the line's number on the sheet. */
  const corrections = shallowReactive(new Map<number, number>())
  const counts = useCountSaving()
  let lastPhoto = 0

  const loadSheets = () =>
    act('sheets', async () => {
      const all = await apiCall<CountSheetSummary[]>('/stocktake/sheets')
      sheets.value = all
      const waiting = all.find(({ applied }) => !applied)
      sheetId.value ??= (waiting ?? all[0])?.id ?? null
    })

  async function addPhotos(files: readonly File[]) {
    preparing.value++
    for (const file of files) {
      try {
        const url = await fileToDataUrl(await compressPhoto(file, maxSide, 0.82, { maxBytes }))
        photos.value = [...photos.value, { id: String(++lastPhoto), url }]
      } catch {
        // The others can still be read.
      }
    }
    preparing.value--
  }

  function read() {
    return act('scan', async () => {
      result.value = undefined
      corrections.clear()
      const body = { sheetId: sheetId.value, images: photos.value.map(({ url }) => url) }
      result.value = await apiCall<SheetScanResult>('/stocktake/scan', { method: 'POST', body })
    })
  }

  async function save() {
    const { items = [], read: n = 0 } = result.value ?? {}
    const body: StocktakeCount = {
      items: items.map(({ seq, kind, refId, countedQty }) => {
        return { kind, refId, countedQty: corrections.get(seq) ?? countedQty }
      }),
      ...(sheetId.value && { sheetId: sheetId.value }),
      note: formatPlural(labels.STOCKTAKE_SCAN_NOTE_CNT, { n }),
    }
    await counts.save(body)
  }

  return {
    sheets,
    sheetId,
    photos,
    preparing,
    removePhoto: (id: string) => (photos.value = photos.value.filter((one) => one.id !== id)),
    addPhotos,
    isReady: computed(() => !!sheetId.value && photos.value.length > 0 && !preparing.value),
    result,
    corrections,
    loadSheets,
    read,
    isUnanswered: counts.isUnanswered,
    save,
  }
}
