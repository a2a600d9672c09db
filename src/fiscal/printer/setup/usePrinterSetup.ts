/*
 * Gives a screen one reactive object with the printer's state, the graphics it holds as rasters,
 * and the actions that change them. Both answers are read from the family's base path. `upload`
 * and `remove` go through `act`, which lets one request run at a time and, after a success, reads
 * the graphics again so that the screen shows what the printer holds.
 */
import { computed, reactive, ref } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import { printerPaths, type PrinterFamily } from '../../printerFamily'
import type { FiscalPrinterStatus, PosnetPrinterState } from '../../records'
import { toBitmap, toRaster, type Raster } from './bitmap'
import type { PrinterBitmap, PrinterGraphics } from './records'

export type GraphicPlace = 'logo' | 'footer'

/** Until the printer says itself how many dots fit across its paper. */
const usualWidth = { novitus: 384, posnet: 432 } as const

/** What the venue puts into its printer. One thing at a time: printers do no more. */
export function usePrinterSetup(family: PrinterFamily) {
  const base = printerPaths[family]
  const { write } = createRepeatableWrite()
  const { running, error, run } = useTask()
  const busy = ref('')

  /** `then` runs once it is done: what the printer holds now is read again. */
  async function act(
    key: string,
    request: () => Promise<unknown>,
    told?: string,
    then?: () => Promise<unknown>,
  ): Promise<boolean> {
    // A call made while another runs is dropped: it gives false, sends nothing and leaves `busy`
    // alone.
    if (running.value) return false
    busy.value = key
    const isDone = await run(request)
    busy.value = ''
    if (isDone && told) confirmDone(told, 5000)
    if (isDone) await then?.()
    return isDone
  }

  const {
    answer: state,
    loading: readingState,
    load: loadState,
  } = useLiveAnswer(() => apiCall<FiscalPrinterStatus & PosnetPrinterState>(base))

  // `||` rather than `??`, so a width of 0 falls through as well: a Posnet printer that reports 0
  // or nothing gets 432.
  const width = computed(
    () => state.value?.logoWidth || state.value?.graphicWidth || usualWidth[family],
  )

  const {
    answer: graphics,
    loading: readingGraphics,
    load: loadGraphics,
  } = useLiveAnswer(async () => {
    const { logo, footer } = await apiCall<PrinterGraphics>(`${base}/graphics`)
    return { logo: rasterOf(logo), footer: rasterOf(footer) }
  })

  /** The printer was off, or out of reach. */
  const reload = () => Promise.all([loadState(), loadGraphics()])

  const upload = (place: GraphicPlace, raster: Raster, told: string) =>
    act(place, () => write(`${base}/${place}`, { body: toBitmap(raster) }), told, loadGraphics)

  // The key `logo-rm` differs from the `logo` of an upload, so `busy` tells which of the two runs
  // for the same place.
  const remove = (place: GraphicPlace, told: string) =>
    act(`${place}-rm`, () => write(`${base}/${place}`, { method: 'DELETE' }), told, loadGraphics)

  return reactive({
    base,
    write,
    busy,
    error,
    act,
    state,
    readingState,
    loadState,
    reload,
    width,
    graphics,
    readingGraphics,
    upload,
    remove,
  })
}

/**
 * Null passes through as null, without a call to `toRaster`.
 */
const rasterOf = (bitmap: PrinterBitmap | null) => bitmap && toRaster(bitmap)

export type PrinterSetupState = ReturnType<typeof usePrinterSetup>
