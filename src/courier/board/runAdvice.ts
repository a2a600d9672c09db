/*
 * Turns a planned run into what the courier is told: whether to go, an icon, a short text and a
 * line with the plan. A courier who is riding already comes first; otherwise the advice depends on
 * the departure plan and the kitchen, and whatever isn't a go ends in waitText.
 */
import { mdiMoped, mdiSilverwareForkKnife, mdiTimerSand } from '@mdi/js'
import { joined } from '@/core/i18n/joined'
import { durationText } from '@/core/i18n/durationText'
import type { Labels } from '@/core/i18n/labels'
import { minutesText } from '../deliveryTexts'
import type { CourierRun } from '../records'

interface RunAdvice {
  /** It is time to be on the road. */
  go: boolean
  icon: string
  what: string
  plan: string
}

/** When to set off, and how long the way will be. */
export function runAdvice(labels: Labels, run: CourierRun): RunAdvice {
  const { depart, kitchenHasReady, stops, returnMinutes, approachMinutes } = run
  const riding = depart.reason === 'riding'
  // Only an explicit false from the kitchen holds the courier back; where it is missing,
  // depart.now decides alone.
  const go = !riding && depart.now && kitchenHasReady !== false
  // Falsy while riding and for a missing, zero or negative approach, so that no approach text is
  // built then.
  const way = !riding && approachMinutes && approachMinutes > 0
  return {
    go: riding || go,
    icon: riding || go ? mdiMoped : kitchenHasReady ? mdiTimerSand : mdiSilverwareForkKnife,
    what: riding ? labels.COURIER_RUN_RIDING : go ? labels.COURIER_RUN_GO : waitText(labels, run),
    plan: joined(
      `${labels.COURIER_RUN_STOPS}: ${stops}`,
      `${labels.COURIER_RUN_BACK} ${minutesText(labels, returnMinutes)}`,
      way && `${labels.COURIER_RUN_APPROACH}: ~${minutesText(labels, approachMinutes)}`,
    ),
  }
}

function waitText(labels: Labels, run: CourierRun): string {
  const { depart, kitchenHasReady, kitchenReadyInMinutes } = run
  if (kitchenHasReady)
    return `${labels.COURIER_RUN_WAIT} ${minutesText(labels, depart.waitMinutes)}`
  // The negated comparison also catches a missing number, which a plain check for zero or less
  // would let through.
  if (!(kitchenReadyInMinutes > 0)) return labels.COURIER_RUN_KITCHEN
  // An hour and a half is more easily waited for in minutes.
  const time =
    kitchenReadyInMinutes < 120
      ? minutesText(labels, kitchenReadyInMinutes)
      : durationText(kitchenReadyInMinutes, labels)
  // 119 minutes are still given in minutes; 120 is the first that durationText words.
  return `${labels.COURIER_RUN_KITCHEN} — ${labels.COURIER_READY_IN} ${time}`
}
