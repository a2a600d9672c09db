/*
 * Keeps a list of marked ingredients beside the library's own and derives from both what is still
 * shown. Marking sends nothing. Confirming deletes one after another, has the library forget those
 * that went and takes the marks off, so that a refused one appears again. Failures go to the error
 * that the caller hands in.
 */
import { computed, ref, shallowRef, type Ref } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { deleteRecord } from '@/core/api/deleteRecord'
import { errorText } from '@/core/api/errorText'
import { ApiError } from '@/core/api/errors'
import { useLabels } from '@/core/i18n/labels'
import type { Ingredient } from '../records'

interface Library {
  error: Ref<string>
  ingredients: Readonly<Ref<readonly Ingredient[]>>
  forget: (ids: ReadonlySet<string>) => void
  load: () => Promise<unknown>
}

/** Ingredients marked for deletion: off the lists at once, and gone only when somebody confirms it. */
export function useIngredientDeletion({ error, ingredients, forget, load }: Library) {
  const labels = useLabels()
  /** In the order in which they were marked. */
  const marked = shallowRef<readonly Ingredient[]>([])
  const deleting = ref(false)
  const markedIds = computed(() => new Set(marked.value.map(({ id }) => id)))

  function mark(ingredient: Ingredient) {
    error.value = ''
    marked.value = [...marked.value, ingredient]
  }

  async function confirm() {
    if (deleting.value) return
    deleting.value = true
    error.value = ''
    const asked = marked.value
    const gone = new Set<string>()
    const inUse: string[] = []
    for (const { id, name } of asked) {
      try {
        // Reads the list afresh at each call, so after a load it judges by the new one.
        const isGone = () => !ingredients.value.some((one) => one.id === id)
        await changeOrLook(deleteRecord(`/ingredients/${id}`), load, isGone)
        gone.add(id)
      } catch (failure) {
        if (failure instanceof ApiError && failure.message === 'INGREDIENT_IN_USE') inUse.push(name)
        else error.value = errorText(labels, failure)
      }
    }
    forget(gone)
    // Only what this run asked for is unmarked; whatever was marked while it waited stays marked.
    marked.value = marked.value.filter((one) => !asked.includes(one))
    deleting.value = false
    // There is one text for all: another failure takes precedence over the names in use.
    if (inUse.length && !error.value) {
      error.value = `${inUse.join(', ')}: ${labels.INGREDIENT_IN_USE}`
    }
  }

  return {
    marked,
    deleting,
    /** What is still to be shown. */
    kept: computed(() => ingredients.value.filter(({ id }) => !markedIds.value.has(id))),
    mark,
    cancel: () => (marked.value = []),
    confirm,
  }
}
