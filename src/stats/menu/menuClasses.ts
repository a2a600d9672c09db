import type { LabelKey } from '@/core/i18n/labels'
import type { MenuClass } from '../records'

interface ClassLook {
  label: LabelKey
  colour: 'success' | 'info' | 'warning' | 'error'
}

/** In the order in which they are counted. */
export const menuClasses: Record<MenuClass, ClassLook> = {
  star: { label: 'STATS_CLASS_STAR', colour: 'success' },
  plow: { label: 'STATS_CLASS_PLOW', colour: 'info' },
  puzzle: { label: 'STATS_CLASS_PUZZLE', colour: 'warning' },
  dog: { label: 'STATS_CLASS_DOG', colour: 'error' },
}

/** What has no class neither sells nor pays. */
export function classLook(klass: string | undefined): ClassLook {
  return Object.entries(menuClasses).find(([name]) => name === klass)?.[1] ?? menuClasses.dog
}
