import { computed, reactive, ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { outcomeUnknown } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import type { VenueRole } from '@/core/session/roles'
import { setupDraft } from './setupDraft'
import { markStep } from './storeAnswers'

interface Invitation {
  id: number
  email: string
  role: VenueRole
  isSent: boolean
  /** Nobody knows whether it went out: corrected, it might go to two people. */
  isHeld: boolean
  failure: string
}

const isEmail = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text.trim())

/** The crew's addresses while they are typed, and the invitations to all of them. */
export function useInvitations() {
  const labels = useLabels()
  const router = useRouter()
  const draft = setupDraft<Invitation[]>('staff')
  const { running: sending, run } = useTask()
  const { running: marking, error, run: runMark } = useTask()
  let lastId = 0
  const blank = (role: VenueRole): Invitation => {
    return { id: ++lastId, email: '', role, isSent: false, isHeld: false, failure: '' }
  }
  const left = draft.read()?.map((row) => ({ ...row, id: ++lastId, isHeld: false }))
  const rows = ref<Invitation[]>(left?.length ? left : [blank('waiter'), blank('kitchen')])

  const filled = computed(() => rows.value.filter(({ email }) => email.trim()))
  const unsent = computed(() => filled.value.filter(({ isSent }) => !isSent))
  const misspelt = computed(() => unsent.value.filter(({ email }) => !isEmail(email)))
  watch(
    rows,
    // Who was invited stands on the staff list; only what is still to be sent would be lost.
    () => draft.write(unsent.value.length ? unsent.value : null),
    { deep: true },
  )

  /** One for each row: a lost answer is about its own invitation. */
  const writes = new Map<number, ReturnType<typeof createRepeatableWrite>['write']>()
  function writeOf({ id }: Invitation) {
    const write = writes.get(id) ?? createRepeatableWrite().write
    writes.set(id, write)
    return write
  }

  /** What is refused is said at its address, and keeps nobody else from being invited. */
  async function send() {
    await run(async () => {
      for (const row of unsent.value) {
        row.failure = ''
        const body = { email: row.email.trim(), role: row.role }
        try {
          await writeOf(row)('/venue/staff', { body })
          row.isSent = true
          row.isHeld = false
        } catch (failure) {
          row.isHeld = outcomeUnknown(failure)
          row.failure = errorText(labels, failure)
        }
      }
    })
  }

  function goAlone() {
    return runMark(async () => {
      await markStep('staff')
      await router.push('/owner/start')
    })
  }

  return reactive({
    rows,
    sent: computed(() => rows.value.filter(({ isSent }) => isSent).length),
    /** Nothing goes out while one of them can't be right. */
    misspelt,
    isReady: computed(() => unsent.value.length > 0 && !misspelt.value.length),
    add: () => rows.value.push(blank('waiter')),
    remove: (id: number) => (rows.value = rows.value.filter((row) => row.id !== id)),
    sending,
    send,
    marking,
    goAlone,
    error,
  })
}
