/*
 * Derives from the menu's categories what the quick order needs to understand words: dishes by id,
 * the set of those that have to be composed, and the voice menu. All are computed, so they follow
 * the categories, and the voice menu follows the language too.
 */
import { computed } from 'vue'
import { useAuthStore } from '@/core/session/auth'
import type { MenuBoardCategory, MenuBoardItem } from '@/menu/records'
import { isConfigurable } from '../menu/isConfigurable'
import { useMenuI18n } from '../menuTexts'
import { buildVoiceMenu, type SpokenMenuItem } from '../spokenOrder/voiceMenu'

/** The menu as people say and type it, in the language of whoever takes the order. */
export function useSpokenMenu(categories: () => readonly MenuBoardCategory[]) {
  const auth = useAuthStore()
  const language = computed(() => (auth.language || 'pl').toLowerCase())
  const { trName } = useMenuI18n(() =>
    language.value !== 'pl' && auth.activeVenueId ? `/public/v/${auth.activeVenueId}` : '',
  )

  // A dish that stands in several categories keeps its last entry here.
  const items = computed(() => new Map(categories().flatMap(({ items }) => items.map(byId))))
  const composed = computed(() => {
    const dishes = categories().flatMap((category) =>
      category.items.filter((item) => isConfigurable(category, item)),
    )
    // Being configurable in one category is enough: the id then counts as composed wherever the
    // dish stands.
    return new Set(dishes.map(({ id }) => id))
  })

  /** Made only when somebody speaks or types. */
  const voiceMenu = computed(() => {
    const spoken = categories().flatMap((category) =>
      category.items.map((item) => spokenItem(item, category, trName(item.id, item.name))),
    )
    return buildVoiceMenu(spoken, language.value)
  })

  return { language, items, isComposed: (id: string) => composed.value.has(id), voiceMenu }
}

function byId(item: MenuBoardItem): [string, MenuBoardItem] {
  return [item.id, item]
}

function spokenItem(
  { id, name, shortName = '', optionGroups = [] }: MenuBoardItem,
  { name: category }: MenuBoardCategory,
  translated: string | null,
): SpokenMenuItem {
  // Portion groups are left out, so a size can't be matched as an option. `removes` marks options
  // that take something away: all of a composition group, elsewhere those that name an ingredient
  // to remove.
  const options = optionGroups.flatMap((group) =>
    group.isPortion
      ? []
      : group.options.map((option) => ({
          id: option.id,
          name: option.name,
          group: group.name,
          removes: group.kind === 'composition' || !!option.removesIngredientId,
        })),
  )
  return { id, names: [name, shortName, translated ?? ''], category, options }
}
