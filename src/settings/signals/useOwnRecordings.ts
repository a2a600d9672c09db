import { ref } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { fileToDataUrl } from '@/device/files/fileToDataUrl'
import { loadVenueSignals } from '@/device/signals/player'
import type { SignalKind } from '@/device/signals/tones'

/** A signal lasts a fraction of a second (bytes). */
const largestRecording = 300 * 1024

/** The owner's recordings in the place of built-in signals, on every device of the venue. */
export function useOwnRecordings(play: (kind: SignalKind) => void) {
  const labels = useLabels()
  const changing = ref<SignalKind>()
  const restoring = ref(false)
  const error = ref('')

  async function change(kind: SignalKind, write: () => Promise<unknown>): Promise<boolean> {
    changing.value = kind
    error.value = ''
    try {
      await write()
      await loadVenueSignals()
      play(kind)
      return true
    } catch (failure) {
      error.value = errorText(labels, failure)
      return false
    } finally {
      changing.value = undefined
    }
  }

  async function upload(kind: SignalKind, file: File) {
    if (file.size > largestRecording) {
      error.value = labels.SIGNAL_TOO_BIG
      return
    }
    const isStored = await change(kind, async () => {
      const dataUrl = await fileToDataUrl(file).catch(() => {
        throw new Error('SIGNAL_BAD_FILE')
      })
      const body = { dataUrl, fileName: file.name }
      await apiCall(`/venue/signals/${kind}`, { method: 'PUT', body })
    })
    if (isStored) confirmDone(labels.SIGNAL_IMPORTED, 3000)
  }

  function reset(kind: SignalKind) {
    return change(kind, () => apiCall(`/venue/signals/${kind}`, { method: 'DELETE' }))
  }

  /** Tells whether all signals are the built-in ones again. */
  async function restoreAll(): Promise<boolean> {
    restoring.value = true
    error.value = ''
    try {
      await apiCall('/venue/signals', { method: 'DELETE' })
      await loadVenueSignals()
      confirmDone(labels.SIGNALS_DEFAULTS_DONE, 3000)
      return true
    } catch (failure) {
      error.value = errorText(labels, failure)
      return false
    } finally {
      restoring.value = false
    }
  }

  return { changing, restoring, error, upload, reset, restoreAll }
}
