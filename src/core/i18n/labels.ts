import { shallowRef } from 'vue'
import type { LabelMap } from './labelMap'
import type { OwnerLabelKey, PolishLabelKey, SupplementLabelKey } from './polish'
import entryLabels from './polish/entry.json'
import { useTranslationsStore } from './translations'

/** Every text of the application by its key; a misspelt key doesn't compile. */
export type LabelKey = PolishLabelKey | OwnerLabelKey | SupplementLabelKey

/**
 * The label view: `labels.LOGIN` is the text in the current language, and redraws when the
 * language or its texts change. Never empty-handed: an unknown key comes back as itself.
 */
export type Labels = Readonly<Record<LabelKey, string>>

/** The signed-out pages bring their own texts; the rest of the dictionary follows them. */
const polish = shallowRef<LabelMap>(entryLabels)

/** Fetches the Polish texts of the boards, which no signed-in screen can do without. */
export async function loadBoardLabels() {
  const files = await Promise.all([
    import('./polish/boards.json'),
    import('./polish/boardSupplement.json'),
  ])
  addLabels(...files.map((file) => file.default))
}

let whole: Promise<void> | undefined

/** Fetches the whole Polish dictionary: for every page but those that people see first. */
export function loadPolishLabels(): Promise<void> {
  whole ??= loadWhole().catch((error: unknown) => {
    whole = undefined
    throw error
  })
  return whole
}

async function loadWhole() {
  const { polishLabels, supplementLabels } = await import('./polish')
  addLabels(polishLabels, supplementLabels)
}

/** What the platform may say though nothing here names it. Nothing waits for it, or redraws for it. */
let unnamed: LabelMap = {}

export async function loadUnnamedLabels() {
  unnamed = (await import('./polish/unnamed.json')).default
}

/** For what people see before the whole dictionary is there, and that brings its texts along. */
export function addLabels(...more: LabelMap[]) {
  polish.value = Object.assign({}, polish.value, ...more)
}

export function useLabels(): Labels {
  return view
}

/** The text of a key that is known only at run time, such as an error code of the server. */
export function labelText(labels: Labels, key: string): string {
  return (labels as LabelMap)[key] ?? key
}

/** For what is printed for guests in Poland, whatever language the page has. */
export function polishText(key: LabelKey): string {
  return polish.value[key] ?? key
}

const view = new Proxy({} as Labels, {
  get: (_, key) => (typeof key === 'string' && isLabelKey(key) ? lookUp(key) : undefined),
})

/** Templates also ask the view for properties that Vue keeps on its own objects. */
function isLabelKey(key: string) {
  return !key.startsWith('__')
}

let translations: ReturnType<typeof useTranslationsStore> | undefined

function lookUp(key: string): string {
  translations ??= useTranslationsStore()
  return (
    translations.t[key] ||
    translations.ownerFallback[key] ||
    (polish.value[key] ?? unnamed[key] ?? key)
  )
}
