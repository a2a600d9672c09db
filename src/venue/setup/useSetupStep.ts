import { computed, reactive, ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { useSharedForm } from '@/components/editing/useSharedForm'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import { isAlike } from '@/core/keepUnchanged'
import { setupDraft } from './setupDraft'

interface StepOptions<Answers extends object> {
  name: string
  /** What a venue begins with that hasn't said anything yet. */
  defaults: Answers
  /**
   * What the venue's records say; the step stays shut until all of them were read. `before` is what
   * they said the last time.
   */
  read: (before?: Answers) => Promise<Answers>
  save: (answers: Answers) => Promise<unknown>
  /** What an answer is called when somebody else has given another one meanwhile. */
  labelOf: (answer: keyof Answers & string) => string
  /** What follows once it is stored, in place of the list of what is left. */
  whenStored?: () => unknown
  formatOf?: (answer: keyof Answers & string, value: unknown) => string | null | undefined
}

interface Draft<Answers> {
  page: number
  /** What the records said when the answers were given. */
  known: Answers
  answers: Answers
}

export type SetupStep = ReturnType<typeof useSetupStep>['setup']

/**
 * A step on the way to the first guest: its answers, asked on one or several pages, are stored
 * together at the end. Whoever leaves before finds them again as they were.
 */
export function useSetupStep<Answers extends object>(options: StepOptions<Answers>) {
  const { name, defaults, read, save, labelOf, formatOf } = options
  const router = useRouter()
  const { whenStored = () => router.push('/owner/start') } = options
  const draft = setupDraft<Draft<Answers>>(name)
  const left = draft.read()
  let known = left?.known
  const readAnew = async () => (known = await read(known))
  const { answer: stored, loading, failure, load, take } = useLiveAnswer(readAnew)
  const { running, error, run } = useTask()
  const {
    form: answers,
    conflict,
    agree,
  } = useSharedForm<Answers, Answers>({
    stored: () => stored.value ?? left?.known,
    refresh: () => take(readAnew()),
    toForm: (record) => JSON.parse(JSON.stringify(record ?? defaults)) as Answers,
    labelOf,
    formatOf,
  })
  if (left) answers.value = left.answers

  const page = ref(left?.page ?? 1)
  watch(
    [answers, page, stored],
    () => {
      if (!stored.value || running.value) return
      const isUntouched = page.value === 1 && isAlike(answers.value, stored.value)
      const typed = { page: page.value, known: stored.value, answers: answers.value }
      draft.write(isUntouched ? null : typed)
    },
    { deep: true },
  )

  function finish() {
    return run(async () => {
      if (!stored.value || !(await agree())) return
      await save(answers.value)
      draft.write(null)
      await whenStored()
    })
  }

  return {
    answers,
    stored,
    setup: reactive({
      page,
      loading,
      loaded: computed(() => !!stored.value),
      load,
      finishing: running,
      finish,
      /** Why the step couldn't be read, or not be stored. */
      failure,
      refusal: error,
      conflict,
    }),
  }
}
