/*
 * Checks the one-line text of a coupon with the real Polish labels, for promotions and for loyalty
 * rewards.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { couponText } from './couponText'
import type { CouponPreview } from './records'

beforeAll(async () => {
  // The store has to be active before the labels are loaded and `useLabels` is called outside a
  // component.
  setActivePinia(createPinia())
  await loadPolishLabels()
})

/**
 * "$&" stands for the matched text in a replacement string of `replace`, so a name that holds it
 * shows whether it is filled in literally.
 */
const coupon: CouponPreview = {
  name: 'Kolacja $&',
  benefit: 'percent',
  value: 10,
  sourceKind: 'promotion',
}

// Each row overrides fields of the coupon above. In the last one a promotion gives a free dish,
// which adds no text of its own, so only the name is left.
test.each<[Partial<CouponPreview>, string]>([
  [{ maxDiscount: 30 }, 'Kolacja $& · −10% · najwyżej 30,00 zł'],
  [{ benefit: 'amount', value: 15 }, 'Kolacja $& · −15,00 zł'],
  [{ sourceKind: 'stamps' }, 'Nagroda za pieczątki · −10%'],
  [{ sourceKind: 'stamps', benefit: 'free_item', giftItemName: '$& latte' }, '$& latte gratis'],
  [{ benefit: 'free_item', giftItemName: 'Latte' }, 'Kolacja $&'],
])('a coupon with %j', (more, text) => {
  const shown = couponText(useLabels(), { ...coupon, ...more }, 'zł')
  // Amounts may be formatted with non-breaking spaces; they become plain ones so that the expected
  // texts can be typed normally.
  expect(shown.replaceAll('\u00a0', ' ')).toBe(text)
})
