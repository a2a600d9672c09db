/*
 * Translates promotions between the record the server keeps and the form an owner edits.
 * `newPromotionForm` holds the starting values, and `openPromotion` and `proposalToForm` lay a
 * stored promotion or a proposal over them. `promotionInput` goes the other way and clears
 * whatever the chosen scope, benefit or coupon mode makes meaningless. The form may thus hold
 * leftovers of an earlier choice, and only its output is fit to be sent.
 */
import { promotionScopes } from './promotionScopes'
import { touchesAlcohol, type AlcoholIds } from './promotionMenu'
import type { Promotion, PromotionInput, PromotionScope } from './records'

/**
 * The fields a form holds in another shape than a request does; the others are taken over as they
 * are.
 */
type Rewritten =
  | 'codes'
  | 'eligibility'
  | 'receiptMode'
  | 'weekdays'
  | 'value'
  | 'dateFrom'
  | 'dateTo'
  | 'hourFrom'
  | 'hourTo'
  | 'description'

/** A promotion while it is being written. */
export interface PromotionForm extends Omit<PromotionInput, Rewritten> {
  /**
   * Null while the field is empty; it is sent as 0.
   */
  value: number | null
  /** Between commas. */
  codesText: string
  /** A personal coupon is for nobody else, whatever stands here. */
  eligibility: 'all' | 'code'
  receiptMode: 'coupon' | 'none'
  /** 0 is Monday; none is every day. */
  weekdays: number[]
  /**
   * For the dates and hours, an empty text means no limit and is sent as null.
   */
  dateFrom: string
  dateTo: string
  hourFrom: string
  hourTo: string
  description: string
}

/**
 * Each call makes new arrays, so no two forms share a list. The keys matter as well: a stored or
 * proposed field that is missing here is dropped when a form is filled.
 */
export function newPromotionForm(): PromotionForm {
  return {
    name: '',
    scope: 'item',
    scopeIds: [],
    benefit: 'percent',
    value: 10,
    eligibility: 'all',
    codesText: '',
    receiptMode: 'none',
    appOnly: false,
    receiptValidDays: 14,
    receiptDailyCap: null,
    receiptMinTotal: null,
    receiptNonAppOnly: true,
    codesSingleUse: false,
    channels: [],
    minTotal: null,
    minQty: null,
    giftItemId: null,
    giftCategoryId: null,
    giftMaxPrice: null,
    giftQty: 1,
    giftRepeat: false,
    dateFrom: '',
    dateTo: '',
    weekdays: [],
    hourFrom: '',
    hourTo: '',
    maxUses: null,
    maxAmount: null,
    maxDiscountPerUse: null,
    excludeItemIds: [],
    isActive: true,
    description: '',
    notifyFavorites: false,
  }
}

/** Alcohol is left out of the form; it leaves the promotion when the owner saves. */
export function openPromotion(stored: Promotion, alcohol: AlcoholIds): PromotionForm {
  const fields = newPromotionForm()
  // The order counts: the lines after the spreads replace raw values that `filledFields` copied
  // under the same name, such as weekdays as text. The lists are copied, so editing the form
  // leaves the stored record alone. A coupon's 'receipt' eligibility becomes 'all' here, and
  // `promotionInput` restores it from `receiptMode`.
  const form: PromotionForm = {
    ...fields,
    ...filledFields(stored, fields),
    scopeIds: [...stored.scopeIds],
    channels: [...stored.channels],
    excludeItemIds: [...stored.excludeItemIds],
    codesText: stored.codes.map(({ code }) => code).join(', '),
    eligibility: stored.eligibility === 'code' ? 'code' : 'all',
    receiptMode: stored.receiptMode === 'coupon' ? 'coupon' : 'none',
    weekdays: readWeekdays(stored.weekdays),
  }
  return touchesAlcohol(stored, alcohol) ? withoutAlcohol(form, alcohol) : form
}

/** What has no value keeps that of a new promotion. */
function filledFields(stored: Promotion, fields: PromotionForm): Partial<PromotionForm> {
  // Drops fields the form doesn't have, such as `id`, and nulls: a stored `receiptValidDays` of
  // null leaves the 14 days of a new form.
  const filled = Object.entries(stored).filter(([key, entry]) => key in fields && entry !== null)
  return Object.fromEntries(filled)
}

function readWeekdays(weekdays: string | null | undefined): number[] {
  // Empty parts must go before the conversion: splitting '' gives one empty text, which `Number`
  // would turn into 0, and every day would become Monday.
  return (weekdays ?? '').split(',').filter(Boolean).map(Number)
}

function withoutAlcohol(form: PromotionForm, { items, categories }: AlcoholIds): PromotionForm {
  // The ids in `scopeIds` are dishes or categories depending on the scope, so they are held
  // against the matching set. A category that also holds other dishes isn't in it and stays.
  const barred = form.scope === 'item' ? items : categories
  return {
    ...form,
    scopeIds: form.scopeIds.filter((id) => !barred.has(id)),
    giftItemId: items.has(form.giftItemId ?? '') ? null : form.giftItemId,
    giftCategoryId: categories.has(form.giftCategoryId ?? '') ? null : form.giftCategoryId,
  }
}

/** What was chosen for another scope means nothing in this one. */
export function chooseScope(form: PromotionForm, scope: PromotionScope) {
  form.scope = scope
  form.scopeIds = []
  // A benefit the new scope also offers is kept; otherwise its first one is taken. The default
  // covers a scope that lists none. `value` isn't touched, so a 10 stays 10 under another benefit.
  const [first = form.benefit] = promotionScopes[scope]
  if (!promotionScopes[scope].includes(form.benefit)) form.benefit = first
}

/** The whole record as it is sent: what has no value is null, never left out. */
export function promotionInput(form: PromotionForm): PromotionInput {
  const { scope, benefit } = form
  const isCoupon = form.receiptMode === 'coupon'
  const isGift = benefit === 'free_item'
  // A named dish wins over a category: only without one are `giftCategoryId` and `giftMaxPrice`
  // sent.
  const hasAnyGift = isGift && !form.giftItemId
  const isOrderPercent = scope === 'order' && benefit === 'percent'
  // A coupon overrules the form: eligibility 'receipt', no codes, and only in the app. Limits of 0
  // for `receiptDailyCap`, `maxUses` and `maxDiscountPerUse` become null, while `minTotal` and
  // `maxAmount` keep a 0. Weekdays are sorted in a copy, so 3, 0, 1 is sent as '0,1,3', and no
  // days as an empty text.
  return {
    name: form.name.trim(),
    scope,
    scopeIds: scope === 'item' || scope === 'category' ? form.scopeIds : [],
    benefit,
    value: form.value ?? 0,
    eligibility: isCoupon ? 'receipt' : form.eligibility,
    codes: form.eligibility === 'code' && !isCoupon ? readCodes(form.codesText) : [],
    receiptMode: isCoupon ? 'coupon' : null,
    appOnly: isCoupon || form.appOnly,
    receiptValidDays: isCoupon ? form.receiptValidDays || 14 : null,
    receiptDailyCap: (isCoupon && form.receiptDailyCap) || null,
    receiptMinTotal: isCoupon ? parseAmount(form.receiptMinTotal) : null,
    receiptNonAppOnly: form.receiptNonAppOnly,
    codesSingleUse: form.codesSingleUse,
    channels: form.channels,
    minTotal: parseAmount(form.minTotal),
    minQty: form.minQty,
    giftItemId: isGift ? form.giftItemId : null,
    giftCategoryId: hasAnyGift ? form.giftCategoryId : null,
    giftMaxPrice: hasAnyGift ? parseAmount(form.giftMaxPrice) : null,
    giftQty: isGift ? form.giftQty || 1 : 1,
    giftRepeat: isGift && form.giftRepeat,
    dateFrom: form.dateFrom || null,
    dateTo: form.dateTo || null,
    weekdays: form.weekdays.toSorted((a, b) => a - b).join(','),
    hourFrom: form.hourFrom || null,
    hourTo: form.hourTo || null,
    maxUses: form.maxUses || null,
    maxAmount: parseAmount(form.maxAmount),
    maxDiscountPerUse: (isOrderPercent && parseAmount(form.maxDiscountPerUse)) || null,
    excludeItemIds: form.excludeItemIds,
    isActive: form.isActive,
    description: form.description.trim() || null,
    notifyFavorites: form.notifyFavorites,
  }
}

function readCodes(text: string): string[] {
  // 'A, ,B ' gives A and B; a code written twice stays twice.
  return text
    .split(',')
    .map((code) => code.trim())
    .filter(Boolean)
}

/** An amount of money that can stand in a promotion; anything else is none. */
function parseAmount(entry: number | string | null): number | null {
  // '0,5' becomes 0.5. An empty entry is caught first, since `Number('')` is 0 and would pass for
  // an amount. Negative numbers and texts that are no number end as null, but 0 is accepted.
  const amount = entry === null || entry === '' ? NaN : Number(String(entry).replace(',', '.'))
  return Number.isFinite(amount) && amount >= 0 ? amount : null
}

/** What an advisor proposes, laid over a new promotion. It gives no coupons and notifies nobody. */
export function proposalToForm(campaign: ProposedCampaign): PromotionForm {
  // These four are taken out because they need converting or a default of their own: a proposal
  // without a value gets 0, not the 10 of a new promotion.
  const { codes = [], weekdays, eligibility, value = 0, ...proposed } = campaign
  // Nulls, unknown keys and the fields in `notProposed` are left out, so those keep a new form's
  // values even when the proposal names them.
  const taken = Object.entries(proposed).filter(
    ([key, entry]) => key in newPromotionForm() && entry !== null && !notProposed.includes(key),
  )
  return {
    ...newPromotionForm(),
    ...Object.fromEntries(taken),
    value,
    eligibility: eligibility === 'code' ? 'code' : 'all',
    codesText: codes.join(', '),
    weekdays: readWeekdays(weekdays),
  }
}

const notProposed = [
  'maxDiscountPerUse',
  'notifyFavorites',
  'appOnly',
  'receiptMode',
  'receiptValidDays',
  'receiptDailyCap',
  'receiptMinTotal',
  'receiptNonAppOnly',
]

/** A promotion of which an advisor names only what matters. */
type ProposedCampaign = Partial<PromotionInput>
