import { computed, onScopeDispose, shallowRef } from 'vue'
import { showNotice } from '@/components/notices'
import { fillText } from '@/core/i18n/fillText'
import { labelText, useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { onSessionReset } from '@/core/session/sessionReset'
import { playSignal } from '@/device/signals/player'
import { speechLangTag } from '@/device/voice/speechLangTag'
import { useStaffSpeaker } from '@/device/voice/useStaffSpeaker'
import { useTextToSpeech } from '@/device/voice/useTextToSpeech'
import { hearsOfFailedReceipts } from '../fiscalRights'

interface PrinterResult {
  number?: number
  errorKey?: string
}

/** The receipt that didn't come out last, for everybody who can do something about it. */
export function useFailedReceipt() {
  const labels = useLabels()
  const auth = useAuthStore()
  const { speakerOn } = useStaffSpeaker()
  const { speak } = useTextToSpeech()

  const failed = shallowRef<PrinterResult | null>(null)
  const forget = () => (failed.value = null)
  onScopeDispose(onSessionReset(forget))

  const failedReceipt = computed(() => {
    if (!failed.value) return null
    const { number, errorKey = '' } = failed.value
    const reason = labelText(labels, errorKey)
    return {
      title: withNumber(labels.FISCAL_TOAST_FAILED, number),
      // A code that has no text would only puzzle people.
      body: reason === errorKey ? '' : reason,
    }
  })

  onLive<PrinterResult | undefined>('fiscal.receipt_failed', (result) => {
    if (!hearsOfFailedReceipts(auth)) return
    failed.value = result ?? {}
    playSignal('fiscal.failed')
    const { title, body } = failedReceipt.value ?? {}
    if (!speakerOn.value) return
    void speak([title, body].filter(Boolean).join('. '), speechLangTag(auth.language))
  })

  onLive<PrinterResult | undefined>('fiscal.receipt_recovered', (result) => {
    forget()
    showNotice({
      kind: 'fiscal-recovered',
      text: withNumber(labels.FISCAL_TOAST_RECOVERED, result?.number),
      color: 'success',
      timeout: 6000,
    })
  })

  return { failedReceipt, forgetFailedReceipt: forget }
}

function withNumber(text: string, number: number | undefined): string {
  return fillText(text, { '%n': String(number ?? '') })
}
