import { reactive, ref } from 'vue'
import { apiCall } from '@/core/api/client'

/** A switch that the account keeps. It shows the wish at once, and goes back when it is refused. */
export function useOwnSwitch(
  path: string,
  initially: boolean,
  complain: (failure: unknown) => void,
) {
  const on = ref(initially)
  const busy = ref(false)

  async function turn(wanted: boolean) {
    on.value = wanted
    busy.value = true
    try {
      await apiCall(path, { method: 'POST', body: { on: wanted } })
    } catch (failure) {
      on.value = !wanted
      complain(failure)
    }
    busy.value = false
  }

  return reactive({ on, busy, turn })
}
