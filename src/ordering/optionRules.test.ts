/*
 * Checks how a dish's option groups turn into default ids, into ids after somebody's picks, and
 * into the answer whether the dish has to be composed. The tables name entries of the shared
 * `dishes`, which `item` wraps for the rule under test. Ids are joined with spaces before they are
 * compared, so their order counts as well.
 */
import { expect, test } from 'vitest'
import type { MenuOption, OptionGroup } from '@/menu/records'
import { defaultOptionIds, isSetItem, needsComposer, withOptionIds } from './optionRules'

/** A group of options a, b, c… of which some are marked as usual: `group('single', 'a b* c')`. */
function group(
  selectionType: OptionGroup['selectionType'],
  options: string,
  rules: Partial<OptionGroup> = {},
  option: Partial<MenuOption> = {},
): OptionGroup {
  // The star leaves the id but stays in the name, so the tables ask for plain `b`. `rules` come
  // last and may replace anything above them.
  return {
    id: options,
    name: options,
    selectionType,
    required: false,
    options: options.split(' ').map((name) => ({
      id: name.replace('*', ''),
      name,
      priceDelta: 0,
      isDefault: name.endsWith('*'),
      ...option,
    })),
    ...rules,
  }
}

const dishes = {
  plain: [],
  optional: [group('single', 'a b')],
  optionalWithUsual: [group('single', 'a b*')],
  required: [group('single', 'a b', { required: true })],
  requiredWithUsual: [group('single', 'a b*', { required: true })],
  onlyOne: [group('single', 'a', { required: true })],
  set: [group('single', 'a b', {}, { menuItemRefId: 'dish' })],
  extras: [group('multi', 'a* b* c', { maxSelect: 2 })],
  tooManyUsual: [group('multi', 'a* b* c', { maxSelect: 1 })],
  requiredExtras: [group('multi', 'a b', { required: true })],
  twoAtLeast: [group('multi', 'a b c', { minSelect: 2 })],
  removals: [group('multi', 'a* b', { kind: 'composition', required: true })],
  sizes: [group('single', 'a* b', { isPortion: true, required: true })],
  burger: [
    group('single', 'rare done', { required: true }),
    group('multi', 'onion pickle', { kind: 'composition' }),
  ],
} satisfies Record<string, OptionGroup[]>

const item = (dish: keyof typeof dishes) => ({ optionGroups: dishes[dish] })

// A minimum alone gives no default, so `twoAtLeast` stays empty, while `required` falls back on
// its first option. In `tooManyUsual` a and b are both marked, and the cut at `maxSelect` 1 leaves
// a.
test.each<[dish: keyof typeof dishes, ids: string]>([
  ['plain', ''],
  ['optional', ''],
  ['optionalWithUsual', 'b'],
  ['required', 'a'],
  ['requiredWithUsual', 'b'],
  ['set', 'a'],
  ['extras', 'a b'],
  ['tooManyUsual', 'a'],
  ['requiredExtras', 'a'],
  ['twoAtLeast', ''],
  ['removals', ''],
  ['sizes', ''],
])('a dish with %s options is served with "%s"', (dish, ids) => {
  expect(defaultOptionIds(item(dish)).join(' ')).toBe(ids)
})

// `burger` starts with rare, the first option of a required group; pickle joins it, then done
// pushes rare out. In `extras` a and b already fill both places, so c is passed over.
test.each<[dish: keyof typeof dishes, picked: string, ids: string]>([
  ['requiredWithUsual', 'a', 'a'],
  ['required', 'a b', 'b'],
  ['optional', 'b', 'b'],
  ['extras', 'c', 'a b'],
  ['twoAtLeast', 'c a', 'c a'],
  ['plain', 'a', ''],
  ['removals', 'a b', 'a b'],
  ['burger', 'pickle done', 'pickle done'],
])('in a dish with %s options, asking for "%s" gives "%s"', (dish, picked, ids) => {
  expect(withOptionIds(item(dish), picked.split(' ')).join(' ')).toBe(ids)
})

// A first option that is served only for want of a marked one doesn't settle a required choice, so
// `required` without picks is still open. `onlyOne` has nothing to choose between.
test.each<[dish: keyof typeof dishes, picked: string[], needed: boolean]>([
  ['plain', [], false],
  ['optional', [], false],
  ['required', [], true],
  ['required', ['b'], false],
  ['requiredWithUsual', [], false],
  ['onlyOne', [], false],
  ['set', [], true],
  ['set', ['a'], false],
  ['twoAtLeast', ['a'], true],
  ['twoAtLeast', ['a', 'c'], false],
  ['removals', [], false],
  ['sizes', [], false],
])('a dish with %s options and %j picked has to be composed: %s', (dish, picked, needed) => {
  expect(needsComposer(item(dish), false, picked)).toBe(needed)
  // A configurable category decides before the groups are looked at, even for a dish without
  // options.
  expect(needsComposer(item(dish), true, picked)).toBe(true)
})

test('a dish that is not on the menu has no options and is never composed', () => {
  expect(defaultOptionIds(undefined)).toEqual([])
  expect(withOptionIds(null, ['a'])).toEqual([])
  expect(needsComposer(undefined, true)).toBe(false)
  expect(isSetItem(undefined)).toBe(false)
})
