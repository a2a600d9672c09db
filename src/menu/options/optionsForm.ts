import type { MenuOption, OptionGroup, OptionGroupInput } from '../editor/records'

/** A question as its editor holds it. What the other kind of question needs is kept for a change of mind. */
export interface GroupForm {
  /** Tells the rows of the screen apart: stored ones by their place, so that equal questions fill equal forms. */
  key: string
  name: string
  kind: 'choice' | 'composition'
  selectionType: 'single' | 'multi'
  required: boolean
  minSelect: number | null
  maxSelect: number | null
  freeCount: number | null
  /** What the amounts of its answers are: added to the dish's price, or the whole price. */
  priceMode: 'delta' | 'price'
  answers: AnswerForm[]
  /** In a composition: the ingredients that guests may leave out. */
  removable: string[]
  /** What they are called in this question, where that isn't new. */
  removableNames: Readonly<Record<string, string>>
}

export interface AnswerForm {
  key: string
  name: string
  amount: number | null
  isDefault: boolean
  isActive: boolean
  photoId: string | null
  photoThumb: string | null
  /** It stands for a whole dish of the menu. */
  isDish: boolean
  ingredients: StockEffect[]
}

/** What an answer takes from stock besides the recipe, or leaves there. */
export interface StockEffect {
  key: string
  ingredientId: string | null
  quantity: number | null
}

let lastKey = 0
const newKey = () => `new${++lastKey}`

export function newGroup(): GroupForm {
  return {
    key: newKey(),
    name: '',
    kind: 'choice',
    selectionType: 'single',
    required: false,
    minSelect: null,
    maxSelect: null,
    freeCount: null,
    priceMode: 'delta',
    answers: [newAnswer()],
    removable: [],
    removableNames: {},
  }
}

export function newAnswer(): AnswerForm {
  return {
    key: newKey(),
    name: '',
    amount: 0,
    isDefault: false,
    isActive: true,
    photoId: null,
    photoThumb: null,
    isDish: false,
    ingredients: [],
  }
}

export function newStockEffect(): StockEffect {
  return { key: newKey(), ingredientId: null, quantity: 0 }
}

export function groupForm(group: OptionGroup, place = 0): GroupForm {
  const removals = group.options.flatMap(({ name, removesIngredientId: id }) =>
    id ? [{ id, name }] : [],
  )
  return {
    key: String(place),
    name: group.name,
    kind: group.kind === 'composition' ? 'composition' : 'choice',
    selectionType: group.selectionType,
    required: group.required ?? false,
    minSelect: group.minSelect ?? null,
    maxSelect: group.maxSelect ?? null,
    freeCount: group.freeCount ?? null,
    priceMode: group.options.some(({ price }) => typeof price === 'number') ? 'price' : 'delta',
    answers: group.options.map((option, index) => answerForm(option, `${place}.${index}`)),
    removable: removals.map(({ id }) => id),
    removableNames: Object.fromEntries(removals.map(({ id, name }) => [id, name])),
  }
}

function answerForm(option: MenuOption, key: string): AnswerForm {
  return {
    key,
    name: option.name,
    amount: option.price ?? option.priceDelta,
    isDefault: option.isDefault,
    isActive: option.isActive !== false,
    photoId: option.photoId ?? null,
    photoThumb: option.photoThumb ?? null,
    isDish: !!option.menuItemRefId,
    ingredients: (option.ingredients ?? []).map((line, index) => ({
      key: `${key}.${index}`,
      ...line,
    })),
  }
}

/** One answer at most can be the usual one where only one can be given. */
export function setDefault({ selectionType, answers }: GroupForm, answer: AnswerForm, on: boolean) {
  if (on && selectionType === 'single') for (const other of answers) other.isDefault = false
  answer.isDefault = on
}

export function setSelectionType(group: GroupForm, type: GroupForm['selectionType']) {
  group.selectionType = type
  const first = group.answers.find(({ isDefault }) => isDefault)
  if (first) setDefault(group, first, true)
}

/** Only where one answer is given can it bring a price of its own. */
export function hasFullPrices({ selectionType, priceMode }: GroupForm): boolean {
  return selectionType === 'single' && priceMode === 'price'
}

/** A question beside somebody else's version of it. */
export function groupText(
  { name, kind, removable, removableNames, answers }: GroupForm,
  ingredientName: (id: string) => string,
  money: (amount: number) => string,
): string {
  const texts =
    kind === 'composition'
      ? removable.map((id) => removableNames[id] ?? ingredientName(id))
      : answers.map((answer) =>
          answer.amount ? `${answer.name} ${money(answer.amount)}` : answer.name,
        )
  return `${name}: ${texts.join(', ')}`
}

/** The questions as they are saved; what has no name or no answers isn't. */
export function groupsInput(
  groups: readonly GroupForm[],
  ingredientName: (id: string) => string,
): OptionGroupInput[] {
  return groups
    .map((group) =>
      group.kind === 'composition' ? compositionInput(group, ingredientName) : choiceInput(group),
    )
    .filter(({ name, options }) => name && options.length)
}

function compositionInput(
  { name, removable, removableNames }: GroupForm,
  ingredientName: (id: string) => string,
): OptionGroupInput {
  return {
    name: name.trim(),
    selectionType: 'multi',
    kind: 'composition',
    options: removable.map((id) => ({
      name: removableNames[id] ?? withoutRemark(ingredientName(id)),
      removesIngredientId: id,
      priceDelta: 0,
      isActive: true,
    })),
  }
}

/** Guests leave out the cheese, however the kitchen cuts it: "Ser (tarty)". */
function withoutRemark(name: string): string {
  return name.replace(/\s*\([^()]*\)\s*$/, '').trim()
}

function choiceInput(group: GroupForm): OptionGroupInput {
  const { name, selectionType, required, minSelect, maxSelect, freeCount, answers } = group
  const isMulti = selectionType === 'multi'
  return {
    name: name.trim(),
    selectionType,
    kind: 'choice',
    required: !isMulti && required,
    ...(isMulti && {
      ...(maxSelect && { maxSelect }),
      ...(minSelect && { minSelect }),
      ...(freeCount && { freeCount }),
    }),
    options: answers
      .filter((answer) => answer.name.trim())
      .map((answer) => answerInput(answer, hasFullPrices(group))),
  }
}

function answerInput(answer: AnswerForm, fullPrice: boolean): OptionGroupInput['options'][number] {
  const amount = answer.amount ?? 0
  return {
    name: answer.name.trim(),
    priceDelta: fullPrice ? 0 : amount,
    ...(fullPrice && { price: Math.max(0, amount) }),
    isDefault: answer.isDefault,
    isActive: answer.isActive,
    photoId: answer.photoId,
    ingredients: answer.ingredients.flatMap(({ ingredientId, quantity }) =>
      ingredientId && quantity ? [{ ingredientId, quantity }] : [],
    ),
  }
}
