import type { MenuBoardCategory, MenuBoardItem } from '@/menu/records'

/** Whether the dish is put together in the configurator instead of being counted by taps. */
export function isConfigurable(
  { configurable }: Pick<MenuBoardCategory, 'configurable'>,
  { optionGroups }: Pick<MenuBoardItem, 'optionGroups'>,
): boolean {
  return configurable && !!optionGroups?.length
}
