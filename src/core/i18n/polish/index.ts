import builtin from './builtin.json'
import entry from './entry.json'
import type owner from './owner.json'
import supplement from './supplement.json'

export type PolishLabelKey = keyof typeof builtin | keyof typeof entry
export type OwnerLabelKey = keyof typeof owner
export type SupplementLabelKey = keyof typeof supplement

/** The texts of every screen and of the server's codes, in force wherever it sends none. */
export const polishLabels: Readonly<Record<PolishLabelKey, string>> = { ...builtin, ...entry }

/** Texts of keys that belong to the server's vocabulary but that it may not have yet. */
export const supplementLabels: Readonly<Record<SupplementLabelKey, string>> = supplement
