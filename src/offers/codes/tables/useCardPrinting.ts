import { computed, reactive, ref, toRef, watch } from 'vue'
import { closeKind, showNotice } from '@/components/notices/notices'
import { joinFailures } from '@/core/api/joinFailures'
import { useTask } from '@/core/api/useTask'
import { readStored, writeStored } from '@/core/deviceStorage'
import { formatDay } from '@/core/i18n/dates'
import { fillText } from '@/core/i18n/fillText'
import { useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { openPrintWindow } from '@/device/print/printWindow'
import { usePhotoCard } from '../../photoCard/usePhotoCard'
import { printQrTents, tentLayouts, type QrTent, type TentLayout } from '../paper/printQrTents'
import { qrPng } from '../qrCode'
import { cardProtection, tentTexts } from './cardFacts'
import type { CodedTable, TableCodes } from './useTableCodes'

const layoutStorage = 'morenta_qr_format'
const notice = 'table-codes'

function storedLayout(): TentLayout {
  const stored = readStored(layoutStorage)
  return tentLayouts.find((layout) => layout === stored) ?? 'a4-fold'
}

/**
 * Lets the page show its progress between two pictures. Timers would take a second each, since the
 * new window may hide this one.
 */
function otherWork(): Promise<unknown> {
  const { port1, port2 } = new MessageChannel()
  return new Promise((resolve) => {
    port1.addEventListener('message', resolve, { once: true })
    port1.start()
    port2.postMessage(null)
  }).finally(() => port1.close())
}

/** Puts the cards of the tables on paper, once they are protected. */
export function useCardPrinting(codes: TableCodes) {
  const labels = useLabels()
  const auth = useAuthStore()
  const printing = useTask()
  const protecting = useTask()
  const asking = ref(false)

  const layout = ref(storedLayout())
  watch(layout, (chosen) => writeStored(layoutStorage, chosen))

  const texts = computed(() => (codes.config ? tentTexts(codes.config) : []))
  const photoCard = usePhotoCard(() => ({
    tables: codes.tables,
    links: Object.fromEntries(codes.tables.map((table) => [table.id, codes.printLink(table)])),
    showRooms: codes.showRooms,
    texts: texts.value,
  }))

  function tentOf(table: CodedTable): QrTent {
    const tent = { label: table.label, room: codes.showRooms ? table.roomName : '', dataUrl: '' }
    if (photoCard.ready) return { ...tent, imageUrl: photoCard.page(table) }
    const link = codes.printLink(table)
    return { ...tent, dataUrl: qrPng(link, 1024, { correction: 'H', quietZone: 0 }) }
  }

  async function putOnPaper(tables: readonly CodedTable[], win = openPrintWindow()) {
    const callLines = photoCard.ready ? [] : texts.value
    const tents: QrTent[] = []
    try {
      for (const table of tables) {
        tents.push(tentOf(table))
        await otherWork()
      }
    } catch (error) {
      win?.close()
      throw error
    }
    const { PRINT_PDF: printLabel, QR_TENT_FOLD: foldLabel } = labels
    printQrTents(auth.venueName ?? '', tents, callLines, layout.value, {
      printLabel,
      foldLabel,
      win,
    })
  }

  async function print(tables: readonly CodedTable[]) {
    if (!tables.length) return
    // Without it the codes would carry no token, and be refused once the cards are protected.
    if (!codes.config) return void (await codes.load())
    if (codes.config.protection?.token === false) {
      protecting.begin()
      asking.value = true
      return
    }
    await printing.run(() => putOnPaper(tables))
  }

  /** All cards, whichever were wanted: a mixture would be refused table by table. */
  async function protectAndPrint() {
    if (protecting.running.value) return
    const win = openPrintWindow()
    const isDone = await protecting.run(async () => {
      await codes.ensureToken()
      await putOnPaper(codes.tables, win)
    })
    if (!isDone) return win?.close()
    asking.value = false
    tell(fillText(labels.QR_ENSURE_DONE, { '%s': pendingDay.value }))
  }

  async function rotate() {
    await codes.rotate()
    tell(labels.QR_TOKEN_DONE)
  }

  /** Stays until somebody closes it: the new window lies over the page at first. */
  function tell(text: string) {
    showNotice({ text, color: 'success', timeout: 0, kind: notice })
  }

  const pendingDay = computed(() => {
    const { config } = codes
    const until =
      config && (cardProtection(config).pendingUntil ?? config.protection?.nextPrevUntil)
    return formatDay(until) || labels.QR_ENSURE_NEXT_DAY
  })

  return reactive({
    layout,
    photoCard,
    print,
    running: printing.running,
    /** Also why nothing can be printed: what protects the cards couldn't be read. */
    error: joinFailures(printing.error, [toRef(codes, 'configFailure')]),
    /** Whether the cards are to be protected first. */
    asking,
    question: computed(() => fillText(labels.QR_ENSURE_BODY, { '%s': pendingDay.value })),
    protecting: protecting.running,
    protectFailure: protecting.error,
    protectAndPrint,
    rotate,
    closeNotice: () => closeKind(notice),
  })
}

export type CardPrinting = ReturnType<typeof useCardPrinting>
