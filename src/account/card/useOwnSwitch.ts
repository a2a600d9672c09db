import { reactive, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'

/** A switch that the account keeps. It shows the wish at once, and goes back when it is refused. */
export function useOwnSwitch(
  path: string,
  initially: boolean,
  /** Reads how it really stands. */
  look: () => Promise<unknown>,
  /** Says why it failed, or takes back what was said. */
  tell: (failure?: unknown) => void,
) {
  const on = ref(initially)
  const busy = ref(false)

  async function turn(wanted: boolean) {
    on.value = wanted
    busy.value = true
    tell()
    try {
      await apiCall(path, { method: 'POST', body: { on: wanted } })
    } catch (failure) {
      on.value = !wanted
      if (outcomeUnknown(failure)) await look()
      if (on.value !== wanted) tell(failure)
    }
    busy.value = false
  }

  return reactive({ on, busy, turn })
}
