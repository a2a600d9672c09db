/*
 * Checks which sentence a request gets for its state and its reader, with the real Polish labels.
 * The expected texts are fragments, as `toContain` compares them.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { SupportRequest } from './records'
import { supportRequestText } from './requestText'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

/**
 * A Monday in winter, when Warsaw is an hour ahead of UTC: 13:30 reads as 14:30.
 */
const time = '2027-01-04T13:30:00Z'
const waiting: SupportRequest = {
  status: 'waiting',
  mine: true,
  urgent: false,
  requesterName: 'Ola',
  scheduledAt: null,
  declinedSlot: null,
}

// Each row changes a few facts of `waiting`. A declined time outweighs urgency, and somebody
// else's request doesn't mention it.
test.each<[Partial<SupportRequest>, string]>([
  [{}, 'Prośba o konsultację wysłana. Damy znać'],
  [{ urgent: true }, 'Pilna prośba wysłana.'],
  [{ urgent: true, declinedSlot: time }, 'Termin poniedziałek, 04.01, 14:30 nie pasował.'],
  [{ status: 'scheduled', scheduledAt: time }, 'połączy się z Tobą: poniedziałek, 04.01, 14:30'],
  [{ mine: false, declinedSlot: time }, 'wysłana (Ola). Czeka na termin.'],
  [
    { mine: false, requesterName: '', status: 'scheduled', scheduledAt: time },
    'Termin konsultacji (—): poniedziałek, 04.01, 14:30',
  ],
])('%o reads “%s”', (change, text) => {
  const request = { ...waiting, ...change }
  expect(supportRequestText(useLabels(), request, 'Europe/Warsaw')).toContain(text)
})
