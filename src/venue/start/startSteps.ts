/*
 * Turns an onboarding step, as the server tells it, into the row that the start page shows. A
 * table by step key holds the path, the icon and the label keys of each known step; startRow looks
 * the step up there, translates the labels and also names the steps that should come before it.
 * Nothing is kept between calls, so a change of language or of the steps needs new rows. A key
 * that the table lacks still gives a row, with plain fallbacks.
 */
import {
  mdiAccountGroupOutline,
  mdiBankOutline,
  mdiBookOpenVariant,
  mdiCalendarCheckOutline,
  mdiCallSplit,
  mdiCashClock,
  mdiCircleOutline,
  mdiClipboardSearchOutline,
  mdiClockOutline,
  mdiFloorPlan,
  mdiHelpCircleOutline,
  mdiHomeGroup,
  mdiInformationOutline,
  mdiKeyChain,
  mdiMoped,
  mdiPackageVariantClosed,
  mdiPercentOutline,
  mdiPotSteamOutline,
  mdiPrinterPosOutline,
  mdiRoomServiceOutline,
  mdiScaleBalance,
  mdiSilverwareForkKnife,
  mdiStoreCogOutline,
} from '@mdi/js'
import { labelText, type LabelKey, type Labels } from '@/core/i18n/labels'
import type { OnboardingStep } from './records'

/**
 * Holds label keys, not texts, so that the table can be built once, before any language is chosen;
 * startRow puts in the words.
 */
interface StepPlace {
  /**
   * May carry a query that picks a tab, and isn't unique: menu, routing and packaging all lead to
   * /owner/menu. Rows therefore have to be told apart by the step's key.
   */
  to: string
  icon: string
  title: LabelKey
  hint: LabelKey
  /** A few questions, instead of the screen where the matter is kept. */
  wizard?: true
}

/** Where each step is taken. */
const onboardingStepRoutes: Readonly<Record<string, StepPlace | undefined>> = {
  channels: {
    to: '/owner/setup-channels',
    icon: mdiHelpCircleOutline,
    title: 'SETUP_NEXT_CHANNELS',
    hint: 'SETUP_NEXT_CHANNELS_HINT',
    wizard: true,
  },
  basics: {
    to: '/owner/setup',
    icon: mdiStoreCogOutline,
    title: 'SETUP_TITLE',
    hint: 'SETUP_CARD_HINT',
    wizard: true,
  },
  fiscal: {
    to: '/owner/fiscal-device',
    icon: mdiPrinterPosOutline,
    title: 'SETUP_NEXT_FISCAL',
    hint: 'SETUP_NEXT_FISCAL_HINT',
  },
  menu: {
    to: '/owner/menu',
    icon: mdiSilverwareForkKnife,
    title: 'SETUP_NEXT_MENU',
    hint: 'SETUP_NEXT_MENU_HINT',
  },
  routing: {
    to: '/owner/menu',
    icon: mdiCallSplit,
    title: 'SETUP_NEXT_ROUTING',
    hint: 'SETUP_NEXT_ROUTING_HINT',
  },
  vatcodes: {
    to: '/owner/menu-bulk',
    icon: mdiPercentOutline,
    title: 'SETUP_NEXT_VAT',
    hint: 'SETUP_NEXT_VAT_HINT',
  },
  stock: {
    to: '/recipes',
    icon: mdiBookOpenVariant,
    title: 'SETUP_NEXT_STOCK',
    hint: 'SETUP_NEXT_STOCK_HINT',
  },
  goods: {
    to: '/stocktake',
    icon: mdiClipboardSearchOutline,
    title: 'SETUP_NEXT_GOODS',
    hint: 'SETUP_NEXT_GOODS_HINT',
  },
  hours: {
    to: '/owner/setup-hours',
    icon: mdiClockOutline,
    title: 'SETUP_NEXT_HOURS',
    hint: 'SETUP_NEXT_HOURS_HINT',
    wizard: true,
  },
  courierHours: {
    to: '/owner/hours?tab=courier',
    icon: mdiMoped,
    title: 'SETUP_NEXT_COURIER_HOURS',
    hint: 'SETUP_NEXT_COURIER_HOURS_HINT',
  },
  rates: {
    to: '/admin/staff',
    icon: mdiCashClock,
    title: 'SETUP_NEXT_RATES',
    hint: 'SETUP_NEXT_RATES_HINT',
  },
  packaging: {
    to: '/owner/menu',
    icon: mdiPackageVariantClosed,
    title: 'SETUP_NEXT_PACKAGING',
    hint: 'SETUP_NEXT_PACKAGING_HINT',
  },
  prepTemplate: {
    to: '/prep?tab=template',
    icon: mdiPotSteamOutline,
    title: 'SETUP_NEXT_PREP',
    hint: 'SETUP_NEXT_PREP_HINT',
  },
  buffetTemplate: {
    to: '/buffet/menu',
    icon: mdiRoomServiceOutline,
    title: 'SETUP_NEXT_BUFFET',
    hint: 'SETUP_NEXT_BUFFET_HINT',
  },
  stockBulk: {
    to: '/owner/stock-bulk?tab=weight',
    icon: mdiScaleBalance,
    title: 'SETUP_NEXT_STOCKBULK',
    hint: 'SETUP_NEXT_STOCKBULK_HINT',
  },
  staff: {
    to: '/owner/setup-staff',
    icon: mdiAccountGroupOutline,
    title: 'SETUP_NEXT_STAFF',
    hint: 'SETUP_NEXT_STAFF_HINT',
    wizard: true,
  },
  opener: {
    to: '/owner/setup-openers',
    icon: mdiKeyChain,
    title: 'SETUP_NEXT_OPENER',
    hint: 'SETUP_NEXT_OPENER_HINT',
    wizard: true,
  },
  structure: {
    to: '/admin/structure',
    icon: mdiHomeGroup,
    title: 'SETUP_NEXT_STRUCTURE',
    hint: 'SETUP_NEXT_STRUCTURE_HINT',
  },
  floor: {
    to: '/admin/floor',
    icon: mdiFloorPlan,
    title: 'SETUP_NEXT_FLOOR',
    hint: 'SETUP_NEXT_FLOOR_HINT',
  },
  rules: {
    to: '/owner/setup-rules',
    icon: mdiCalendarCheckOutline,
    title: 'SETUP_NEXT_RES',
    hint: 'SETUP_NEXT_RES_HINT',
    wizard: true,
  },
  guestInfo: {
    to: '/owner/guest-info',
    icon: mdiInformationOutline,
    title: 'SETUP_NEXT_GUEST_INFO',
    hint: 'SETUP_NEXT_GUEST_INFO_HINT',
  },
  payouts: {
    to: '/owner/payments',
    icon: mdiBankOutline,
    title: 'SETUP_NEXT_PAYOUTS',
    hint: 'SETUP_NEXT_PAYOUTS_HINT',
  },
}

/** Steps whose number says how far they are. */
const countedStepKeys = ['menu', 'staff', 'floor', 'guestInfo', 'opener']

/** A step as its row shows it. */
export interface StartRow extends OnboardingStep {
  /**
   * For a step outside the table this is /owner/start, so that a row has somewhere to lead in any
   * case.
   */
  to: string
  icon: string
  /**
   * Already translated, unlike the title in StepPlace, which is a key.
   */
  title: string
  /**
   * Empty for a step outside the table.
   */
  hint: string
  wizard: boolean
  /** What has to come first, by name. A step that nobody here knows holds nothing up. */
  blockers: string[]
  /** What had better come first. */
  better: string[]
  /** The number after its name; 0 shows none. */
  counted: number
}

/**
 * The step's own fields are spread first and the derived ones added after them, so blockedBy and
 * bestAfter stay on the row as keys beside their translated names. A step outside the table is
 * named by its labelKey, or by its key if it has none.
 */
export function startRow(labels: Labels, step: OnboardingStep): StartRow {
  const { key, labelKey, count = 0 } = step
  const place = onboardingStepRoutes[key]
  // Leaves out keys that the table lacks and keeps the order of the rest: ['menu', 'unheard']
  // gives the title of menu alone.
  const namesOf = (keys: readonly string[]) =>
    keys.flatMap((one) => {
      const known = onboardingStepRoutes[one]
      return known ? [labels[known.title]] : []
    })
  // Worked out before the row because better depends on it: while a named step blocks this one,
  // the softer advice is left out. If all the blocking keys are unknown, this list is empty and
  // the advice shows.
  const blockers = namesOf(step.blockedBy)
  return {
    ...step,
    to: place?.to ?? '/owner/start',
    icon: place?.icon ?? mdiCircleOutline,
    title: place ? labels[place.title] : labelText(labels, labelKey ?? key),
    hint: place ? labels[place.hint] : '',
    wizard: place?.wizard ?? false,
    blockers,
    better: blockers.length ? [] : namesOf(step.bestAfter),
    counted: countedStepKeys.includes(key) ? count : 0,
  }
}
