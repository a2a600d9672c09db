import { sameEditValue } from '@/components/editing/editValue'
import { createBulkView, type CategoryAnswer, type DishAnswer } from './bulkView'
import type { MenuBulkData } from './records'

/** What two people may say otherwise of the same dish; a switch has only one other side. */
const fields = ['vatCode', 'prepStationId', 'prepTimeMinutes', 'fiscalCode'] as const
export type BulkField = (typeof fields)[number]

export interface BulkConflict {
  /** A category, for the tax that its dishes follow, or a dish. */
  of: 'category' | 'dish'
  id: string
  name: string
  field: BulkField
  before: unknown
  mine: unknown
  theirs: unknown
}

/** The menu as it will be once the answers are saved. */
export function answeredMenu(
  menu: MenuBulkData,
  groups: ReadonlyMap<string, CategoryAnswer>,
  dishes: ReadonlyMap<string, DishAnswer>,
): MenuBulkData {
  const view = createBulkView()
  const categories = menu.categories.map((one) => view(one, groups, dishes, menu.basicVat))
  return { ...menu, categories }
}

type Values = Readonly<Partial<Record<BulkField, unknown>>>

function recordsOf({ categories }: MenuBulkData) {
  return categories.flatMap(({ items, id, name, vatCode }) => {
    const category: Values = { vatCode }
    return [
      { of: 'category' as const, id, name, values: category },
      ...items.map((item) => {
        const values: Values = item
        return { of: 'dish' as const, id: item.id, name: item.name, values }
      }),
    ]
  })
}

/**
 * Where what is about to be saved would replace what a colleague has said since somebody here
 * answered. What was sent from here before without an answer is no colleague's.
 */
export function bulkConflicts(menus: {
  before: MenuBulkData
  mine: MenuBulkData
  theirs: MenuBulkData
  sent?: MenuBulkData | undefined
}): BulkConflict[] {
  const valuesIn = (menu?: MenuBulkData) =>
    new Map(menu && recordsOf(menu).map(({ of, id, values }) => [`${of} ${id}`, values]))
  const [before, mine, sent] = [menus.before, menus.mine, menus.sent].map(valuesIn)
  return recordsOf(menus.theirs).flatMap(({ of, id, name, values }) => {
    const [was, own, last] = [before, mine, sent].map((known) => known?.get(`${of} ${id}`))
    if (!was || !own) return []
    return fields
      .map((field) => {
        return { of, id, name, field, before: was[field], mine: own[field], theirs: values[field] }
      })
      .filter(
        (one) =>
          !sameEditValue(one.theirs, one.before) &&
          !sameEditValue(one.theirs, one.mine) &&
          !(last && sameEditValue(one.theirs, last[one.field])),
      )
  })
}
