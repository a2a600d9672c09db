import type { MenuBoard, MenuBoardItem } from '@/menu/records'

/** Set menus are made of other dishes, whose recipes they use. */
export function dishesWithOwnRecipe(board: MenuBoard): MenuBoardItem[] {
  return board
    .flatMap(({ items }) => items)
    .filter(({ optionGroups = [] }) =>
      optionGroups.every(({ options }) => options.every(({ menuItemRefId }) => !menuItemRefId)),
    )
}
