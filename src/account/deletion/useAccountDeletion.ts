import { ref, watch, type Ref } from 'vue'
import { ApiError } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { useTask } from '@/core/api/useTask'
import { useAuthStore } from '@/core/session/auth'
import { deleteAccount } from '@/core/session/calls'

/** Deletes the account for good, once its password was given. Every opening starts afresh. */
export function useAccountDeletion(open: Ref<boolean>) {
  const auth = useAuthStore()

  const password = ref('')
  const deleted = ref(false)
  const {
    running: busy,
    error,
    begin,
    run,
  } = useTask((labels, failure) =>
    [errorText(labels, failure), ...foundedVenues(failure)].join('\n'),
  )

  watch(open, (isOpen) => {
    if (!isOpen) return
    password.value = ''
    deleted.value = false
    begin()
  })

  // Nobody's account is deleted in a dialog that somebody else has opened. A session that has ended
  // meanwhile leaves the way to the sign-in free, unless it ended with the account: then the news is
  // still on its way.
  watch(
    () => auth.userId,
    () => {
      if (!deleted.value && !busy.value) open.value = false
    },
  )

  async function confirm() {
    if (!password.value || busy.value) return
    const person = auth.userId
    const isDeleted = await run(async () => {
      await deleteAccount(password.value)
      deleted.value = true
      auth.clearSession()
    })
    if (!isDeleted && auth.userId !== person) open.value = false
  }

  return { password, busy, deleted, error, confirm }
}

/** The names of the venues that the person must hand over first, in one line. */
function foundedVenues(failure: unknown): string[] {
  if (!(failure instanceof ApiError) || failure.message !== 'ACCOUNT_DELETE_FOUNDER') return []
  const { venues = [] } = (failure.data ?? {}) as { venues?: { name: string }[] }
  return [venues.map(({ name }) => name).join(', ')]
}
