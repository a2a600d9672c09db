import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import { printerPaths } from '../../printerFamily'
import type { PosnetQrText } from './records'

const path = `${printerPaths.posnet}/qr-text`
const usualMax = 40
const noLines = ['', '', '']

const savedLines = (text?: PosnetQrText) =>
  noLines.map((_, place) => (text?.lines ?? text?.defaults)?.[place] ?? '')

/** The three lines beside the code below each receipt. Leaving a field saves it. */
export function usePosnetQrText() {
  const labels = useLabels()
  const { answer: text, failure, take } = useLiveAnswer(() => apiCall<PosnetQrText>(path))
  const fields = ref([...noLines])
  const shown = shallowRef([...noLines])
  const { running, error, run } = useTask()

  // What is being typed stays; a field that nobody has touched follows what is stored.
  watch(text, (stored) => {
    const saved = savedLines(stored)
    fields.value = fields.value.map((typed, place) =>
      typed === shown.value[place] ? (saved[place] ?? '') : typed,
    )
    shown.value = saved
  })

  const isChanged = () =>
    fields.value.some((typed, place) => typed.trim() !== shown.value[place]?.trim())

  async function send(lines: string[]) {
    const isSent = await run(async () => {
      const before = shown.value
      // What was sent counts as untouched from here on: the answer may have cut it to its length.
      shown.value = lines
      try {
        await take(apiCall<PosnetQrText>(path, { method: 'POST', body: { lines } }))
      } catch (failed) {
        shown.value = before
        throw failed
      }
    })
    if (isSent) confirmDone(labels.POSNET_QR_TEXT_SAVED, 5000)
    return isSent
  }

  /** A field was left while another was on its way. */
  let isNext = false

  async function save(): Promise<void> {
    isNext = running.value
    if (isNext || !text.value || !isChanged()) return
    const isSent = await send([...fields.value])
    if (isSent && isNext) await save()
  }

  function reset() {
    fields.value = [...noLines]
    return send([...noLines])
  }

  return reactive({
    fields,
    isRead: computed(() => !!text.value),
    isOwn: computed(() => !!text.value?.lines),
    maxOf: (place: number) => text.value?.max[place] ?? usualMax,
    loadFailure: failure,
    error,
    saving: running,
    save,
    reset,
  })
}
