import type { LabelKey } from '@/core/i18n/labels'

const labels: Record<string, LabelKey> = {
  'not-allowed': 'MIC_DENIED',
  'service-not-allowed': 'MIC_DENIED',
  'not-supported': 'MIC_UNSUPPORTED',
  'audio-capture': 'VOICE_NAV_MIC_ERROR',
  network: 'VOICE_ERR_NETWORK',
  'no-speech': 'VOICE_ERR_NOSPEECH',
}

/** Why nothing was heard; nothing when somebody only began to speak elsewhere. */
export function speechErrorLabel(code: string | null): LabelKey | null {
  if (!code || code === 'aborted') return null
  return labels[code] ?? 'VOICE_ERR_GENERIC'
}
