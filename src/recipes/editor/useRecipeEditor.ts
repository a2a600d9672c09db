import { computed, reactive, ref, shallowRef, toRaw, watch } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import { sameEditValue } from '@/components/editing/editValue'
import { useVersionedForm } from '@/components/editing/useVersionedForm'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { formatQuantity } from '@/core/i18n/numbers'
import { useLabels } from '@/core/i18n/labels'
import { sameSession } from '@/core/session/sessionReset'
import { baseUnitLabel } from '@/stock/unitLabels'
import type { BaseUnit, Ingredient, Recipe, RecipeLineInput, RecipePortions } from '../records'
import { recipeMakes, scaleFactor, type RecipeForm, type RecipeOwner } from './recipeFigures'

interface Surroundings {
  ingredients: () => readonly Ingredient[]
  /** What is known of a recipe's yield before it has been read. */
  yieldOf: (owner: RecipeOwner) => number | null
  /** Hears when a recipe has changed, and what it makes now, unless it couldn't be read again. */
  changed: (owner: RecipeOwner, recipeYield?: number | null) => void
}

/** An ingredient as a line shows it, also one that the library doesn't have. */
interface KnownIngredient {
  name: string
  unit: BaseUnit | null
  isSemiFinished: boolean
}

type StoredRecipe = Pick<Recipe, 'recipeYield'> & {
  lines: readonly RecipeLineInput[]
  editVersion?: number
}

const mostRowsInConflict = 12

/**
 * One recipe at a time. Nothing can be changed before it has been read, and whatever is being saved
 * belongs to the recipe with which it began: until that ends, no other one opens.
 */
export function useRecipeEditor({ ingredients, yieldOf, changed }: Surroundings) {
  const labels = useLabels()
  const { write } = createRepeatableWrite()
  const isMySession = sameSession()
  /** Another object for each time that it is read. */
  const owner = shallowRef<RecipeOwner | null>(null)
  const loading = ref(false)
  /** Why it couldn't be read, or not be saved. */
  const error = ref('')
  const busy = ref(false)
  const portions = shallowRef<RecipePortions | null>(null)
  const yieldWasGuessed = ref(false)
  /** As it was read last; `isRead` only until it is asked for again. */
  const stored = shallowRef<RecipeForm | null>(null)
  const isRead = ref(false)
  const readLines = shallowRef<ReadonlyMap<string, KnownIngredient>>(new Map())
  /** Not saved yet. */
  const addedLines = new WeakSet<RecipeLineInput>()
  let version = 0
  let guessedYield: number | undefined

  const byId = computed(() => new Map(ingredients().map((one) => [one.id, one])))

  function ingredientOf(id: string): KnownIngredient {
    const unknown = { name: id, unit: null, isSemiFinished: false }
    return byId.value.get(id) ?? readLines.value.get(id) ?? unknown
  }

  const ownUnit = computed(() =>
    owner.value?.type === 'semi' ? (byId.value.get(owner.value.id)?.unit ?? null) : null,
  )

  function conflictText(key: keyof RecipeForm, value: unknown): string {
    if (key === 'lines') return linesText(value as RecipeLineInput[])
    const recipeYield = Number(value)
    if (owner.value?.type === 'dish') return String(recipeMakes('dish', recipeYield))
    return recipeYield > 0 ? formatQuantity(recipeYield, baseUnitLabel(labels, ownUnit.value)) : '—'
  }

  function linesText(lines: readonly RecipeLineInput[]): string {
    const rows = lines.slice(0, mostRowsInConflict).map(({ ingredientId, quantity }) => {
      const { name, unit } = ingredientOf(ingredientId)
      return `${name} ${formatQuantity(quantity, unit ? baseUnitLabel(labels, unit) : '')}`
    })
    if (lines.length > rows.length) rows.push('…')
    return rows.join('\n') || '—'
  }

  const { form, conflict, ...editing } = useVersionedForm<StoredRecipe, RecipeForm>({
    toForm: ({ lines, recipeYield }) => ({
      lines: lines.map(({ ingredientId, quantity }) => ({ ingredientId, quantity })),
      recipeYield,
    }),
    async send({ lines, recipeYield }, editVersion) {
      const body = { lines, editVersion, recipeYield }
      const reply = await put(body)
      guessedYield = reply.guessedYield
    },
    labelOf(key) {
      if (key === 'lines') return labels.INGREDIENTS_TITLE
      return owner.value?.type === 'semi' ? labels.SEMI_YIELD : labels.RECIPE_YIELD
    },
    formatOf: conflictText,
  })

  const recipePath = ({ type, id }: RecipeOwner) =>
    type === 'dish' ? `/menu/items/${id}/recipe` : `/ingredients/${id}/recipe`

  function put(body: object) {
    // A second try, with what a colleague wrote, may come after somebody else has taken over.
    if (!owner.value || !isMySession()) throw new Error('The recipe is closed')
    return write<{ guessedYield?: number }>(recipePath(owner.value), { method: 'PUT', body })
  }

  async function read(which: RecipeOwner): Promise<Recipe> {
    const reply = await apiCall<Recipe | Recipe['lines']>(`${recipePath(which)}?withVersion=1`)
    // Without a version the lines come alone.
    if (!Array.isArray(reply)) return reply
    return { lines: reply, recipeYield: yieldOf(which), editVersion: 0 }
  }

  function show(recipe: Recipe) {
    editing.open(recipe)
    readLines.value = new Map(recipe.lines.map((line) => [line.ingredientId, line]))
    stored.value = { lines: recipe.lines.map(pickLine), recipeYield: recipe.recipeYield }
    version = recipe.editVersion
    isRead.value = true
    resetScale()
  }

  async function load(next: RecipeOwner) {
    const opened = { ...next }
    owner.value = opened
    const isOpen = () => owner.value === opened
    isRead.value = false
    loading.value = true
    error.value = ''
    try {
      const recipe = await read(opened)
      if (isOpen()) show(recipe)
    } catch (failure) {
      if (!isOpen()) return
      editing.close()
      stored.value = null
      error.value = errorText(labels, failure)
    } finally {
      if (isOpen()) loading.value = false
    }
    void loadPortions(opened)
  }

  async function loadPortions(which: RecipeOwner) {
    if (which.type !== 'dish') return
    const path = `/menu/items/${which.id}/portions`
    const limit = await apiCall<RecipePortions>(path).catch(() => null)
    if (owner.value === which) portions.value = limit
  }

  /** Opens another recipe, or none; what isn't saved of the one before is dropped. */
  function open(next: RecipeOwner | null) {
    if (busy.value) return
    editing.close()
    stored.value = null
    isRead.value = false
    portions.value = null
    yieldWasGuessed.value = false
    if (next) return load(next)
    owner.value = null
    loading.value = false
    error.value = ''
  }

  /** Whatever changes the stored recipe: until it has ended and been read again, all else rests. */
  async function alone(action: (own: RecipeOwner) => Promise<boolean>) {
    const own = owner.value
    if (!own || !isRead.value || busy.value) return
    busy.value = true
    try {
      if (!(await action(own))) return
      await load(own)
      changed(own, stored.value?.recipeYield)
    } finally {
      busy.value = false
    }
  }

  function saveFailure(failure: unknown): string {
    if (failure instanceof ApiError) {
      if (failure.message === 'RECIPE_CYCLE') return labels.RECIPE_CYCLE_ERR
      const isBlocked = failure.statusCode === 403 || failure.message === 'RECIPE_EDIT_BLOCKED'
      if (isBlocked) return labels.RECIPE_EDIT_BLOCKED
    }
    return errorText(labels, failure)
  }

  const save = () =>
    alone(async () => {
      error.value = ''
      try {
        if (!(await editing.save())) return false
      } catch (failure) {
        error.value = saveFailure(failure)
        return false
      }
      yieldWasGuessed.value = typeof guessedYield === 'number'
      confirmDone(labels.RECIPE_SAVED, 3000)
      return true
    })

  /** Takes out every line at once. Fails like a request. */
  const wipe = () =>
    alone(async (own) => {
      yieldWasGuessed.value = false
      const now = await read(own)
      if (!now.lines.length) return true
      // Nobody has seen yet what a colleague has written meanwhile.
      if (now.editVersion !== version) {
        show(now)
        throw new ApiError(409, 'STALE_EDIT')
      }
      await put(own.type === 'dish' ? { lines: [], recipeYield: null } : { lines: [] })
      return true
    })

  /** Brings back an earlier version. Fails like a request. */
  const restore = (versionId: string) =>
    alone(async (own) => {
      await write(`${recipePath(own)}/restore/${versionId}`)
      yieldWasGuessed.value = false
      return true
    })

  const lines = computed(() => form.value?.lines ?? [])
  const recipeYield = computed({
    get: () => (form.value ? form.value.recipeYield : owner.value && yieldOf(owner.value)),
    set: (value) => form.value && (form.value.recipeYield = value),
  })

  const isAdded = (line: RecipeLineInput) => addedLines.has(toRaw(line))

  function setLines(next: RecipeLineInput[]) {
    if (form.value) form.value.lines = next
  }

  function addLines(added: readonly RecipeLineInput[], replaces = false) {
    const fresh = added.map(pickLine)
    for (const line of fresh) addedLines.add(line)
    setLines([...(replaces ? [] : lines.value), ...fresh])
  }

  function changeLine(old: RecipeLineInput, next: RecipeLineInput) {
    if (isAdded(old)) addedLines.add(next)
    setLines(lines.value.map((line) => (toRaw(line) === toRaw(old) ? next : line)))
  }

  function removeLine(old: RecipeLineInput) {
    setLines(lines.value.filter((line) => toRaw(line) !== toRaw(old)))
  }

  const makes = computed(() => recipeMakes(owner.value?.type ?? 'dish', recipeYield.value || null))
  /** How much is made today: it changes only what is shown. */
  const scaleTarget = ref(1)
  const resetScale = () => (scaleTarget.value = makes.value)
  watch(makes, resetScale)

  return reactive({
    owner,
    ownUnit,
    loading,
    error,
    busy,
    portions,
    yieldWasGuessed,
    /** It has been read and can be worked on. */
    isReady: computed(() => isRead.value && !busy.value),
    /** There are lines on the server. */
    hasStoredLines: computed(() => !!stored.value?.lines.length),
    isChanged: computed(() => isRead.value && !sameEditValue(form.value, stored.value)),
    conflict,
    open,
    retry: () => owner.value && load(owner.value),
    save,
    wipe,
    restore,
    lines,
    recipeYield,
    ingredientOf,
    isAdded,
    addLines,
    changeLine,
    removeLine,
    makes,
    scaleTarget,
    scale: computed(() => scaleFactor(scaleTarget.value, makes.value)),
    resetScale,
  })
}

function pickLine({ ingredientId, quantity }: RecipeLineInput): RecipeLineInput {
  return { ingredientId, quantity }
}

export type RecipeEditor = ReturnType<typeof useRecipeEditor>
