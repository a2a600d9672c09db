import areaSupplement from './areaSupplement.json'
import { areaLabels } from './areas'
import boards from './boards.json'
import boardSupplement from './boardSupplement.json'
import entry from './entry.json'
import homes from './homes.json'
import type owner from './owner.json'

// Each text stands once, and where it stands decides when it comes: entry.json with the signed-out
// pages, boards.json with what a waiter or a cook sees first, homes.json with the home pages of the
// others, areas/ as soon as that stands. unnamed.json comes last: the platform's words that nothing here
// names. Whoever comes to need one takes it from there to the texts of its area.

export type PolishLabelKey = keyof typeof polishLabels
export type OwnerLabelKey = keyof typeof owner
export type SupplementLabelKey = keyof typeof supplementLabels

/** The texts of every screen and of the server's codes, in force wherever it sends none. */
export const polishLabels = { ...areaLabels, ...homes, ...boards, ...entry }

/** Texts of keys that belong to the server's vocabulary but that it may not have yet. */
export const supplementLabels = { ...boardSupplement, ...areaSupplement }
