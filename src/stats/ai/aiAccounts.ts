import {
  mdiAccountOutline,
  mdiAutoFix,
  mdiBrain,
  mdiFileDocumentOutline,
  mdiMicrophoneOutline,
  mdiTranslate,
} from '@mdi/js'
import type { LabelKey } from '@/core/i18n/labels'

/** What the assistant was asked for. */
export const aiAccounts: Partial<Record<string, { label: LabelKey; icon: string }>> = {
  guest: { label: 'AI_ACC_GUEST', icon: mdiAccountOutline },
  staff: { label: 'AI_ACC_STAFF', icon: mdiBrain },
  docs: { label: 'AI_ACC_DOCS', icon: mdiMicrophoneOutline },
  scan: { label: 'AI_ACC_SCAN', icon: mdiFileDocumentOutline },
  i18n: { label: 'AI_ACC_I18N', icon: mdiTranslate },
  generators: { label: 'AI_ACC_GEN', icon: mdiAutoFix },
}
