import type { PortionSize } from './records'

/** In force until the owner sets up sizes of their own. */
export const automaticSizes: PortionSize[] = [
  { name: '½', factor: 0.5, isDefault: false },
  { name: '1×', factor: 1, isDefault: true },
  { name: '1½', factor: 1.5, isDefault: false },
  { name: '2×', factor: 2, isDefault: false },
]
