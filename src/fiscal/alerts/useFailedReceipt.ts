/*
 * Listens for failed and recovered receipts and turns them into notices, a sound and, if the
 * speaker is on, speech. A failure builds its text, shows a notice that stays open, and keeps that
 * text in a variable shared with the watcher on emergency mode, which draws the notice again with
 * other buttons. A recovery closes the failure notice and shows a short one instead. Both kinds of
 * notice are told apart by their kind, which is also how other code can close the failure.
 */
import { mdiPrinterAlert } from '@mdi/js'
import { watch } from 'vue'
import { useRouter } from 'vue-router'
import { closeKind, showNotice, type NoticeAction } from '@/components/notices/notices'
import { fillText } from '@/core/i18n/fillText'
import { labelText, loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { sameSession } from '@/core/session/sessionReset'
import { playSignal } from '@/device/signals/player'
import { speechLangTag } from '@/device/voice/speechLangTag'
import { useStaffSpeaker } from '@/device/voice/speaking/useStaffSpeaker'
import { useTextToSpeech } from '@/device/voice/speaking/useTextToSpeech'
import { emergencyMode, switchEmergencyMode } from '../emergency/emergencyMode'
import { hearsOfFailedReceipts, managesReceipts, opensReceipts } from '../fiscalRights'

interface PrinterResult {
  number?: number
  errorKey?: string
}

const kind = 'fiscal.receipt_failed'

/**
 * Tells everybody who can do something about it that a receipt didn't come out, until somebody has
 * seen to it. The newest one takes the place of the one before.
 */
export function useFailedReceipt() {
  const labels = useLabels()
  const auth = useAuthStore()
  const router = useRouter()
  const { speakerOn } = useStaffSpeaker()
  const { speak } = useTextToSpeech()
  // The text of the failure notice while it is open, null otherwise. The watcher at the end relies
  // on it, so that a switch of emergency mode doesn't bring back a notice that was closed.
  let shown: string[] | null = null

  function show(text: string[], inPlace = false) {
    shown = text
    const open = { text: labels.FISCAL_TOAST_OPEN, run: () => void router.push('/receipts') }
    const giveUp = { text: labels.FEMG_TURN_ON, run: () => switchEmergencyMode(true) }
    const actions: NoticeAction[] = []
    // The buttons are worked out at each call from the rights and the mode at that moment, which
    // is why a change of mode has to call this again. With emergency mode on, the button that
    // turns it on is left out.
    if (managesReceipts(auth) && !emergencyMode.value?.on) actions.push(giveUp)
    if (opensReceipts(auth)) actions.push(open)
    showNotice({
      kind,
      hook: kind,
      inPlace,
      text,
      color: 'error',
      icon: mdiPrinterAlert,
      timeout: 0,
      actions,
      onClose: () => (shown = null),
    })
  }

  function textOf({ number, errorKey = '' }: PrinterResult): string[] {
    const reason = labelText(labels, errorKey)
    const title = withNumber(labels.FISCAL_TOAST_FAILED, number)
    // A code that has no text would only puzzle people.
    return reason === errorKey ? [title] : [title, reason]
  }

  onLive<PrinterResult | undefined>('fiscal.receipt_failed', async (result = {}) => {
    // Taken before the wait: somebody else may have signed in while the texts were loading, and
    // they shouldn't get this notice.
    const isSameSession = sameSession()
    // Right after the start the texts are still on their way.
    await loadPolishLabels().catch(() => undefined)
    if (!isSameSession() || !hearsOfFailedReceipts(auth)) return
    const text = textOf(result)
    show(text)
    playSignal('fiscal.failed')
    if (speakerOn.value) void speak(text.join('. '), speechLangTag(auth.language))
  })

  onLive<PrinterResult | undefined>('fiscal.receipt_recovered', (result) => {
    closeKind(kind)
    showNotice({
      kind: 'fiscal.receipt_recovered',
      text: withNumber(labels.FISCAL_TOAST_RECOVERED, result?.number),
      color: 'success',
      timeout: 6000,
      inPlace: true,
    })
  })

  // Whoever gave the printer up, nobody else has to.
  watch(
    () => emergencyMode.value?.on,
    () => shown && show(shown, true),
  )
}

export function closeFailedReceipt() {
  closeKind(kind)
}

/**
 * Without a number the placeholder is filled with nothing, so that "undefined" never reaches the
 * screen.
 */
function withNumber(text: string, number: number | undefined): string {
  return fillText(text, { '%n': String(number ?? '') })
}
