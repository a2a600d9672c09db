/*
 * Leads through two steps, proposals for what is made ahead and then for dishes, over one shared
 * copy of the ingredients and the recipe book. The proposing and saving lie in three composables;
 * this one hands them the book, runs their work under names through useAssistant and reads the
 * book again once something was stored. Whether the dishes can be reached follows from that book
 * and from the base proposals.
 */
import { computed, reactive, ref, shallowRef, watch, type Ref } from 'vue'
import { useAssistant } from '@/components/assistant/useAssistant'
import { apiCall } from '@/core/api/client'
import type { Ingredient, RecipeBook } from '../records'
import type { DishProposalGroup } from './proposals'
import { useBaseProposals } from './useBaseProposals'
import { useDishProposals } from './useDishProposals'
import { useProposalSaving } from './useProposalSaving'

type WizardStep = 'bases' | 'dishes'

/** Fills in the recipes that a venue lacks: first what it makes ahead, then its dishes. */
export function useRecipeWizard(
  open: Ref<boolean>,
  stationItemIds: () => readonly string[] | null | undefined,
  changed: () => void,
) {
  const step = ref<WizardStep>('bases')
  const ingredients = shallowRef<readonly Ingredient[]>([])
  const book = shallowRef<RecipeBook | null>(null)
  const bases = useBaseProposals()
  const dishes = useDishProposals(() => book.value, stationItemIds)
  // Saving gets readAll rather than load, so a reload in the middle of save() starts no second run
  // inside 'saving'.
  const saving = useProposalSaving(dishes, {
    reload: readAll,
    book: () => book.value,
    ingredients: () => ingredients.value,
  })

  async function readAll() {
    // Both answers are awaited before either ref is set, so a failed read leaves ingredients and
    // book as they were.
    const [library, recipes] = await Promise.all([
      apiCall<Ingredient[]>('/ingredients'),
      apiCall<RecipeBook>('/menu/recipes/book'),
    ])
    ingredients.value = library
    book.value = recipes
  }

  const { error, run, isRunning, isUnanswered } = useAssistant<
    'loading' | 'proposing' | 'applying' | 'generating' | 'saving' | `retrying ${string}`
  >(open, () => {
    bases.result.value = undefined
    saving.forget()
    return begin()
  })

  const load = () => run('loading', readAll)

  async function begin() {
    await load()
    // The semis come from the book, so the step is chosen after load; while no book was ever read,
    // it is 'bases'.
    step.value = semis.value.length ? 'dishes' : 'bases'
  }

  const semis = computed(() => book.value?.semis ?? [])
  /** Dishes come second: without what is made ahead, each would be made of flour and water. */
  const dishesOpen = computed(
    () =>
      semis.value.length > 0 ||
      !!bases.result.value ||
      (bases.proposed.value && !bases.bases.value.length),
  )
  // Only the way back is automatic: when dishesOpen turns true, the step stays where it is.
  watch(dishesOpen, (isOpen) => {
    if (!isOpen) step.value = 'bases'
  })

  async function applyBases() {
    // The callback gives true only after apply and changed went through; without it the book isn't
    // read again.
    const isDone = await run('applying', async () => {
      await bases.apply()
      changed()
      return true
    })
    if (isDone) await load()
  }

  async function saveDishes() {
    // What was stored before a failure is stored.
    await run('saving', () => saving.save().finally(changed))
    if (!error.value) await load()
  }

  function generate() {
    saving.forget()
    return run('generating', dishes.generate)
  }

  function startAgain() {
    dishes.groups.value = []
    saving.saved.value = undefined
  }

  return reactive({
    step,
    error,
    isRunning,
    /** What is made ahead may be stored already. */
    held: computed(() => isUnanswered('applying')),
    /** Reading may be left; whatever else runs would be lost. */
    busy: computed(
      () =>
        dishes.retrying.value.length > 0 ||
        (['proposing', 'applying', 'generating', 'saving'] as const).some(isRunning),
    ),
    begin,
    isLoaded: computed(() => book.value !== null),
    ingredients,
    semis,
    dishesOpen,
    bases,
    dishes,
    saved: saving.saved,
    partlySaved: computed(() => saving.partly.value > 0),
    linked: saving.linked,
    proposeBases: () => run('proposing', bases.propose),
    applyBases,
    generate,
    // The category id is part of the name, so each group has a run of its own; busy therefore
    // looks at dishes.retrying, since its fixed list can't name them.
    retry: (group: DishProposalGroup) =>
      run(`retrying ${group.categoryId}`, () => dishes.retry(group)),
    saveDishes,
    startAgain,
  })
}

export type RecipeWizard = ReturnType<typeof useRecipeWizard>
