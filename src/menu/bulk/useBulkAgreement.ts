/*
 * Puts the conflicts of a bulk edit to the user as one question and turns the answer back into a
 * list of conflicts. settle spreads them over three records, before, mine and theirs, with the
 * same key for the same conflict, and compares what resolve returns with mine. The caller also
 * gets conflict, the state behind the question.
 */
import { useEditConflict } from '@/components/editing/useEditConflict'
import { useLabels, type LabelKey } from '@/core/i18n/labels'
import { vatRateTitle } from '../vatRates'
import type { BulkConflict, BulkField } from './bulkConflicts'
import type { MenuBulkData } from './records'

const fieldLabels: Readonly<Record<BulkField, LabelKey>> = {
  vatCode: 'MBULK_TAB_VAT',
  prepStationId: 'MBULK_TAB_STATION',
  prepTimeMinutes: 'MBULK_MINUTES',
  fiscalCode: 'MBULK_PLU_CODE',
}

/**
 * One dish can be in conflict over several fields, so with the id alone one entry would overwrite
 * another.
 */
const keyOf = ({ of, id, field }: BulkConflict) => `${of} ${id} ${field}`

/** Asks whose word counts where two people have answered for the same dishes. */
export function useBulkAgreement() {
  const labels = useLabels()
  const conflict = useEditConflict()

  function textOf({ field }: BulkConflict, value: unknown, menu: MenuBulkData): string | undefined {
    // An empty code reads as inheriting, not as a missing value.
    if (field === 'vatCode')
      return value ? vatRateTitle(menu.vatOptions, String(value)) : labels.MBULK_INHERIT
    if (field === 'prepStationId') return menu.stations.find(({ id }) => id === value)?.name
    return undefined
  }

  /** Those in which the colleague's word stands; null when somebody would rather go on answering. */
  async function settle(
    conflicts: readonly BulkConflict[],
    menu: MenuBulkData,
  ): Promise<readonly BulkConflict[] | null> {
    const byKey = new Map(conflicts.map((one) => [keyOf(one), one]))
    const values = (whose: 'before' | 'mine' | 'theirs') =>
      Object.fromEntries(conflicts.map((one) => [keyOf(one), one[whose]]))
    const mine = values('mine')
    const agreed = await conflict.resolve(
      {},
      values('before'),
      mine,
      values('theirs'),
      (key) => {
        const one = byKey.get(key)
        return one ? `${one.name}: ${labels[fieldLabels[one.field]]}` : key
      },
      (key, value) => {
        const one = byKey.get(key)
        return one && textOf(one, value, menu)
      },
    )
    // A null from resolve is passed on. Otherwise mine 'B' and agreed 'A' puts the conflict in the
    // list, while agreed 'B' leaves it out.
    return agreed && conflicts.filter((one) => agreed[keyOf(one)] !== mine[keyOf(one)])
  }

  return { conflict, settle }
}
