import { computed, reactive, shallowRef } from 'vue'
import { useActs } from '@/components/useActs'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { joinFailures } from '@/core/api/joinFailures'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import { useAuthStore } from '@/core/session/auth'
import type { PrepDish, PrepPlan, PrepSemi, PrepStation, PrepTemplate } from './records'
import { readPrepDay, type KnownDay } from './today/readPrepDay'

interface PlanWrite {
  method?: 'POST' | 'PATCH' | 'DELETE'
  body?: object
}

/** What all of the preparation screen reads, and the changes of its plan. */
export function usePrep() {
  const { venueRole } = useAuthStore()
  /** Cooks and bartenders see and plan what their own station makes. */
  const ownStation = venueRole === 'kitchen' || venueRole === 'bar' ? venueRole : undefined
  const isHere = ({ station }: { station?: string }) => !ownStation || station === ownStation

  /** The day, where it was slower than the plan. */
  const lateDay = shallowRef<KnownDay>()
  const knownDay = computed(() => lateDay.value ?? work.answer.value?.known ?? {})
  /** The plan with what the day says of it: its order leans on both. */
  const work = useLiveAnswer(
    async (): Promise<{ plan: PrepPlan; known: KnownDay }> => {
      const [plan, known] = await Promise.all([
        apiCall<PrepPlan>('/prep', { recurring: true }),
        readPrepDay(
          () => knownDay.value.day,
          (late) => (lateDay.value = late),
        ),
      ])
      lateDay.value = undefined
      return { plan, known }
    },
    {
      follows: [
        'prep.changed',
        'buffet.changed',
        'buffet.plan',
        'buffet.plan.changed',
        'buffet.shortfall',
      ],
      debounce: 100,
    },
  )
  const templates = useLiveAnswer(
    () => apiCall<PrepTemplate[]>('/prep/templates', { recurring: true }),
    { follows: ['prep.changed'] },
  )
  /** Guests eat from the pots while somebody counts what is left. */
  const goods = useLiveAnswer(
    async () => {
      const [dishes, semis] = await Promise.all([
        apiCall<PrepDish[]>('/prep/dishes', { recurring: true }),
        apiCall<PrepSemi[]>('/prep/semis', { recurring: true }),
      ])
      return { dishes, semis }
    },
    { follows: ['prep.changed', 'stock.changed'], debounce: 400 },
  )
  // Where somebody has a station, nobody asks which one makes something.
  const stations = useLiveAnswer(async () =>
    ownStation ? [] : apiCall<PrepStation[]>('/prep/stations'),
  )

  const { running, error, run: attempt } = useTask()
  /** Each line for itself: whoever takes three off the plan waits for none of them. */
  const { busy: changes, act } = useActs(() => undefined, work.failing)
  const answers = [work, templates, goods, stations]

  /** Every change of the plan is answered with the whole of it. */
  const takePlan = (answering: Promise<PrepPlan>) =>
    work.take(answering.then((plan) => ({ plan, known: knownDay.value })))

  /** For a dialog, which says itself why it failed and keeps what was typed. */
  const writePlan = (path: string, { method = 'POST', body }: PlanWrite = {}) =>
    takePlan(apiCall<PrepPlan>(`/prep/${path}`, { method, body }))

  const tasks = computed(() => work.answer.value?.plan.tasks.filter(isHere) ?? [])

  return reactive({
    ownStation,
    plan: computed(() => work.answer.value?.plan),
    day: computed(() => knownDay.value.day),
    /** What buffets and events need may be missing. */
    isDayUnread: computed(() => !knownDay.value.day && !!knownDay.value.isUnread),
    areTemplatesKnown: computed(() => !!templates.answer.value),
    templates: computed(() => templates.answer.value?.filter(isHere) ?? []),
    semis: computed(() => goods.answer.value?.semis ?? []),
    dishes: computed(() => goods.answer.value?.dishes ?? []),
    areGoodsKnown: computed(() => !!goods.answer.value),
    stations: computed(() => stations.answer.value ?? []),
    areStationsKnown: computed(() => !!stations.answer.value),
    /** Somebody has to say, or wants to know, which station makes what. */
    hasStations: computed(() => (stations.answer.value?.length ?? 0) > 1),
    openTasks: computed(() => tasks.value.filter(({ status }) => status === 'todo')),
    doneTasks: computed(() => tasks.value.filter(({ status }) => status === 'done')),
    taskNow: (id: string) => tasks.value.find((task) => task.id === id),
    failure: joinFailures(
      error,
      answers.map(({ failure }) => failure),
    ),
    loading: computed(() => answers.some(({ loading }) => loading.value)),
    /** The plan and what is left of earlier work are there. */
    ready: computed(() => !!work.answer.value && !!goods.answer.value),
    /** The plan is being changed. */
    busy: computed(() => running.value || changes.size > 0),
    load: () => Promise.all(answers.map(({ load }) => load())),
    attempt,
    takePlan,
    writePlan,
    /** Where only the answer got lost, the plan shows all the same that it `isMade`. */
    changePlan(path: string, write?: PlanWrite, isMade: () => boolean = () => false) {
      error.value = ''
      return act(path, () => changeOrLook(writePlan(path, write), work.load, isMade))
    },
  })
}

export type PrepState = ReturnType<typeof usePrep>
