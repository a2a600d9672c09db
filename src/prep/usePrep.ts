import { computed, reactive, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { latestAnswer, showTogether } from '@/core/api/latestAnswer'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { hasCome } from '@/core/layout/hasCome'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import type { PrepDish, PrepPlan, PrepSemi, PrepStation, PrepTemplate } from './records'
import { usePrepDay } from './today/usePrepDay'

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

  const plan = latestAnswer<PrepPlan | undefined>(undefined, () =>
    apiCall('/prep', { recurring: true }),
  )
  const templates = latestAnswer<readonly PrepTemplate[]>([], () => apiCall('/prep/templates'))
  const semis = latestAnswer<readonly PrepSemi[]>([], () => apiCall('/prep/semis'))
  const dishes = latestAnswer<readonly PrepDish[]>([], () => apiCall('/prep/dishes'))
  const stations = latestAnswer<readonly PrepStation[]>([], () => apiCall('/prep/stations'))
  const { day, loadDay, heldDay } = usePrepDay()

  const { failure, refuse, failToLoad, loaded } = useBoardFailure()
  const loading = ref(false)
  /** The first load has ended, however it went. */
  const ready = ref(false)
  const writes = ref(0)

  const loadGoods = () => Promise.all([dishes.load(), semis.load()])

  /** Whatever arrives is shown, even if something else doesn't. */
  async function loadAll() {
    const answers = await Promise.allSettled([
      plan.load(),
      templates.load(),
      semis.load(),
      dishes.load(),
      loadDay(),
    ])
    return answers.find(({ status }) => status === 'rejected')
  }

  async function load() {
    loading.value = true
    failure.value = ''
    const failed = await loadAll()
    if (failed?.status === 'rejected') failToLoad(failed.reason)
    loading.value = false
    ready.value = true
  }

  /** In the background: what fails then is asked for again at the next change. */
  async function reload() {
    const asked = [plan, templates, semis, dishes].map(({ held }) => held())
    await showTogether([...asked, heldDay()]).then(loaded, () => undefined)
  }

  onLive(['prep.changed', 'reconnected'], reload)
  // Guests eat from the pots while somebody counts what is left.
  onLive('stock.changed', () => loadGoods().catch(() => undefined), { debounce: 400 })

  /** Whether it could be done; else the page says why not. */
  async function attempt(work: () => Promise<unknown>): Promise<boolean> {
    writes.value++
    failure.value = ''
    try {
      await work()
      return true
    } catch (error) {
      refuse(error)
      return false
    } finally {
      writes.value--
    }
  }

  /** Every change of the plan is answered with the whole of it. */
  async function takePlan(answering: Promise<PrepPlan>) {
    if (!(await plan.take(answering))) void plan.load().catch(() => undefined)
    void loadDay()
  }

  /** For a dialog, which says itself why it failed and keeps what was typed. */
  const writePlan = (path: string, { method = 'POST', body }: PlanWrite = {}) =>
    takePlan(apiCall<PrepPlan>(`/prep/${path}`, { method, body }))

  const changePlan = (path: string, write?: PlanWrite) => attempt(() => writePlan(path, write))

  const settled = hasCome(load())
  // Without them nobody is asked which station makes something.
  if (!ownStation) void stations.load().catch(() => undefined)

  const tasks = computed(() => plan.state.value?.tasks.filter(isHere) ?? [])

  return reactive({
    ownStation,
    plan: plan.state,
    day,
    templates: computed(() => templates.state.value.filter(isHere)),
    semis: semis.state,
    dishes: dishes.state,
    stations: stations.state,
    /** Somebody has to say, or wants to know, which station makes what. */
    hasStations: computed(() => !ownStation && stations.state.value.length > 1),
    openTasks: computed(() => tasks.value.filter(({ status }) => status === 'todo')),
    doneTasks: computed(() => tasks.value.filter(({ status }) => status === 'done')),
    failure,
    loading,
    ready,
    /** Everything has come that can be had soon. */
    settled,
    /** The plan is being changed. */
    busy: computed(() => writes.value > 0),
    load,
    loadPlan: plan.load,
    loadDay,
    loadTemplates: templates.load,
    loadGoods,
    attempt,
    takePlan,
    writePlan,
    changePlan,
  })
}

export type PrepState = ReturnType<typeof usePrep>
