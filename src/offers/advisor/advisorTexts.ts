import { labelText, type LabelKey, type Labels } from '@/core/i18n/labels'

const noteLabels: Record<string, LabelKey | undefined> = {
  NO_SALES_DATA: 'ADV_NO_DATA',
  NOTHING_EXPIRING: 'ADV_NOTHING_EXPIRING',
  NO_DISH_FOR_EXPIRING: 'ADV_NOTHING_EXPIRING',
  NO_GIFT_CANDIDATE: 'ADV_NO_GIFT',
  MENU_EMPTY: 'ADV_EMPTY',
  ALCOHOL_NOT_PROMOTABLE: 'PROMO_ALCOHOL',
  CUT_TO_MARGIN: 'ADV_W_MARGIN',
  DISCOUNTING_STAR: 'ADV_W_STAR',
}

/** What the advisor remarks, by its code; a code that nobody here knows says itself. */
export function remarkText(labels: Labels, code: string): string {
  const key = noteLabels[code]
  return key ? labels[key] : labelText(labels, code)
}
