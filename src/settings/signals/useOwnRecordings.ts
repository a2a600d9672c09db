/*
 * Uploads and removes the venue's own recordings and confirms the outcome against the shared list.
 * Each change sends its write, has the list read again through `read` and tests there whether the
 * change is in place, so `read` must refresh what `useVenueSignals` holds. Changes to one signal
 * run through `act`, the return to all built-in sounds through a task of its own.
 */
import { confirmDone } from '@/components/notices/notices'
import { useActs } from '@/components/useActs'
import { changeAndRead } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import { fileToDataUrl } from '@/device/files/fileToDataUrl'
import { useVenueSignals } from '@/device/signals/player'
import type { SignalKind } from '@/device/signals/tones'

/** A signal lasts a fraction of a second (bytes). */
const largestRecording = 300 * 1024
const noticeTime = 3000

/** The owner's recordings in the place of built-in signals, on every device of the venue. */
export function useOwnRecordings(
  read: () => Promise<void>,
  play: (kind: SignalKind) => void,
  failing: BoardFailure,
) {
  const labels = useLabels()
  const recordings = useVenueSignals()
  const { busy, act } = useActs(() => undefined, failing)
  const restoring = useTask()

  // Undefined when the signal has no recording, but also while the list is unread; whoever needs
  // the difference must look at `recordings` too.
  const recordingOf = (kind: SignalKind) => recordings.value?.find((own) => own.kind === kind)

  /** Lets people hear what has changed, unless nobody could read it yet. */
  async function change(kind: SignalKind, write: Promise<unknown>, isMade: () => boolean) {
    // The write is already under way when it is handed over; the check is a function because it
    // must see the list as it is after the read.
    await changeAndRead(write, read, isMade)
    if (isMade()) play(kind)
  }

  function upload(kind: SignalKind, file: File) {
    return act(kind, async () => {
      // Checked before the file is read, so one that is too big is neither encoded nor sent.
      if (file.size > largestRecording) throw new Error('SIGNAL_TOO_BIG')
      const dataUrl = await fileToDataUrl(file).catch(() => {
        throw new Error('SIGNAL_BAD_FILE')
      })
      const body = { dataUrl, fileName: file.name }
      const write = apiCall(`/venue/signals/${kind}`, { method: 'PUT', body })
      // Compares the content, because an earlier recording of the same signal would make its mere
      // presence prove nothing.
      await change(kind, write, () => recordingOf(kind)?.dataUrl === dataUrl)
      confirmDone(labels.SIGNAL_IMPORTED, noticeTime)
    })
  }

  function reset(kind: SignalKind) {
    return act(kind, () => {
      const write = apiCall(`/venue/signals/${kind}`, { method: 'DELETE' })
      // An unread list must not pass for a removed recording, hence the first condition.
      return change(kind, write, () => !!recordings.value && !recordingOf(kind))
    })
  }

  /** Tells whether all signals are the built-in ones again. */
  async function restoreAll(): Promise<boolean> {
    const isDone = await restoring.run(() =>
      changeAndRead(
        apiCall('/venue/signals', { method: 'DELETE' }),
        read,
        () => recordings.value?.length === 0,
      ),
    )
    if (isDone) confirmDone(labels.SIGNALS_DEFAULTS_DONE, noticeTime)
    return isDone
  }

  return { changing: busy, upload, reset, restoring, restoreAll }
}
