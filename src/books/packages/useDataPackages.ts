import { computed, reactive, ref, shallowReactive } from 'vue'
import { apiCall } from '@/core/api/client'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { fillText } from '@/core/i18n/fillText'
import { useLabels, type Labels } from '@/core/i18n/labels'
import { repeatEvery } from '@/core/repeatEvery'
import { useAuthStore } from '@/core/session/auth'
import { downloadPackage } from './downloadPackage'
import { offeredMonths } from './packageTexts'
import type { DataExport, DataExportSettings, PackageKind, PackageReceiver } from './records'
import { useAccountant } from './useAccountant'

/** How often somebody who waits for a package looks again (ms). */
const lookEvery = 4000

const isAtWork = ({ status }: DataExport) => status === 'queued' || status === 'running'

function failureText(labels: Labels, error: unknown): string {
  const code = error instanceof Error ? error.message : ''
  if (code === 'EXPORT_SEND_FAILED') return labels.EXPORT_SEND_FAILED_NOW
  // A file that somebody else refused, such as a gateway, has nothing but the status.
  if (/^\d+$/.test(code)) return fillText(labels.EXPORT_DOWNLOAD_FAILED, { '%s': code })
  return errorText(labels, error)
}

const readPackages = (silentBackground = false) =>
  apiCall<readonly DataExport[]>('/venue/exports', { silentBackground })

async function readAll() {
  const [packages, settings] = await Promise.all([
    readPackages(),
    apiCall<DataExportSettings>('/venue/exports/settings'),
  ])
  return { packages, settings }
}

/** The venue's data as locked files: ordered, followed, downloaded and sent. */
export function useDataPackages() {
  const labels = useLabels()
  const auth = useAuthStore()
  const failing = useBoardFailure(failureText, Infinity)
  const { answer, loading, load, show } = useLiveAnswer(readAll, { failing })

  const newest = dropLateAnswers()
  /** Something was ordered or sent that the list may not show yet. */
  let isOld = false

  /** Nobody waits for this: what it misses, the next look finds. */
  async function lookAgain() {
    const isNewest = newest()
    isOld = true
    const packages = await readPackages(true).catch(() => undefined)
    if (!packages || !isNewest()) return
    isOld = false
    if (answer.value) show({ ...answer.value, packages })
  }
  const isWaiting = () => isOld || answer.value?.packages.some(isAtWork)
  repeatEvery(lookEvery, () => isWaiting() && lookAgain())

  const done = ref('')
  const busy = shallowReactive(new Set<string>())

  /** Whether it is done; it says so itself, or why not. */
  async function attempt(
    work: () => Promise<unknown>,
    told?: 'EXPORT_SAVED' | 'EXPORT_QUEUED_INFO',
  ) {
    failing.failure.value = done.value = ''
    try {
      await work()
      if (told) done.value = labels[told]
      return true
    } catch (error) {
      failing.refuse(error)
      return false
    }
  }

  /** Each button does one thing at a time. */
  async function once(act: string, work: () => Promise<unknown>) {
    if (busy.has(act)) return
    busy.add(act)
    await work()
    busy.delete(act)
  }

  const accountant = useAccountant({
    settings: computed(() => answer.value?.settings),
    keep: (settings) => answer.value && show({ ...answer.value, settings }),
    attempt,
  })
  /** Nothing goes to an address that isn't saved: the mail would reach the one of before. */
  const isReachable = async (to?: PackageReceiver) =>
    to !== 'accountant' || (await accountant.saveEmail())

  const months = offeredMonths()
  const month = ref(months[1] ?? '')
  const orders = { monthly: createRepeatableWrite(), archive: createRepeatableWrite() }

  const order = (kind: PackageKind, send?: PackageReceiver) =>
    once([kind, send].join(' '), async () => {
      const body = {
        kind,
        ...(kind === 'monthly' && { period: month.value }),
        ...(send && { send }),
      }
      if (!(await isReachable(send))) return
      await attempt(() => orders[kind].write('/venue/exports', { body }), 'EXPORT_QUEUED_INFO')
      // Also without an answer: it may be on its way.
      await lookAgain()
    })

  const { write } = createRepeatableWrite()
  const send = ({ id }: DataExport, to: PackageReceiver) =>
    once(`${id} ${to}`, async () => {
      if (!(await isReachable(to))) return
      const isSent = await attempt(() => write(`/venue/exports/${id}/send`, { body: { to } }))
      await lookAgain()
      if (!isSent) return
      const sent = answer.value?.packages.find((one) => one.id === id)
      // A colleague may have changed the accountant's address.
      const address = sent?.sentTo ?? (to === 'me' ? auth.userEmail : accountant.email)
      done.value = fillText(labels.EXPORT_SENT_TO, { '%s': address ?? '' })
    })

  const download = (one: DataExport) =>
    once(`${one.id} download`, async () => {
      await attempt(() => downloadPackage(one))
      await lookAgain()
    })

  return reactive({
    known: answer,
    loading,
    load,
    failure: failing.failure,
    done,
    busy,
    accountant,
    months,
    month,
    order,
    send,
    download,
  })
}

export type DataPackages = ReturnType<typeof useDataPackages>
