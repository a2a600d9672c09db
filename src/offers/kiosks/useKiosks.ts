import { reactive, ref } from 'vue'
import { useActs } from '@/components/useActs'
import { changeAndRead } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { deleteRecord } from '@/core/api/deleteRecord'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { defaultChannels, loadVenueChannels } from '@/core/session/channels'
import { guestLinkBase } from '../codes/guestLinks'
import type { Kiosk } from './records'

/** The venue's kiosks, as they were when the list was read last. */
interface SeenKiosks {
  kiosks: readonly Kiosk[]
  /** When that was (ms since the epoch): tablets are online or not as of then. */
  at: number
}

async function readKiosks(): Promise<SeenKiosks> {
  return { kiosks: await apiCall<Kiosk[]>('/kiosks'), at: Date.now() }
}

/** The tablets on the venue's walls: who is there, and what the owner does with them. */
export function useKiosks() {
  const failing = useBoardFailure()
  const { answer, loading, load } = useLiveAnswer(readKiosks, { every: 60_000, failing })
  const { busy, act } = useActs(() => undefined, failing)
  const { write } = createRepeatableWrite()

  const guestBase = ref('')
  void guestLinkBase().then((base) => (guestBase.value = base))

  /** Without an answer nobody knows, and nobody is warned. */
  const selfServiceOff = ref(false)
  async function readSelfService() {
    const channels = await loadVenueChannels()
    selfServiceOff.value = channels !== defaultChannels && !channels.selfServiceEnabled
  }
  void readSelfService()

  const listed = (id: string) => answer.value?.kiosks.find((kiosk) => kiosk.id === id)

  /**
   * These two fail with what the server said, for the dialog that asked. Without an answer it may be
   * done all the same, and the list says so.
   */
  async function save(id: string | undefined, name: string) {
    const saving = id
      ? write(`/kiosks/${id}`, { method: 'PATCH', body: { name } })
      : write('/kiosks', { body: { name } })
    await saving.finally(load)
  }
  const remove = ({ id }: Kiosk) =>
    changeAndRead(deleteRecord(`/kiosks/${id}`), load, () => !listed(id))

  function setActive({ id }: Kiosk, isActive: boolean) {
    const change = () => apiCall(`/kiosks/${id}`, { method: 'PATCH', body: { isActive } })
    return act(id, () => changeAndRead(change(), load, () => listed(id)?.isActive === isActive))
  }

  return reactive({
    seen: answer,
    loading,
    failure: failing.failure,
    load,
    busy,
    guestBase,
    selfServiceOff,
    save,
    remove,
    setActive,
  })
}
