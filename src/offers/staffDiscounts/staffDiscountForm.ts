import type { DiscountGiver, StaffDiscount, StaffDiscountInput } from './records'

/** A staff discount as its dialog holds it; an emptied day is an empty text. */
export interface StaffDiscountForm extends Omit<
  StaffDiscountInput,
  'benefit' | 'value' | 'description' | 'dateFrom' | 'dateTo'
> {
  /** One answer, not two: ten percent and ten złoty have nothing but a number in common. */
  cut: { benefit: StaffDiscountInput['benefit']; value: number | null }
  description: string
  dateFrom: string
  dateTo: string
}

const usualGivers: readonly DiscountGiver[] = ['manager', 'waiter', 'bar']

export function staffDiscountForm(discount?: StaffDiscount): StaffDiscountForm {
  return {
    name: discount?.name ?? '',
    description: discount?.description ?? '',
    cut: { benefit: discount?.benefit ?? 'percent', value: discount?.value ?? 10 },
    scope: discount?.scope ?? 'item',
    categoryIds: [...(discount?.categoryIds ?? [])],
    roles: [...(discount?.roles ?? usualGivers)],
    showToGuests: discount?.showToGuests ?? false,
    notifyFavorites: discount?.notifyFavorites ?? false,
    dateFrom: discount?.dateFrom ?? '',
    dateTo: discount?.dateTo ?? '',
    isActive: discount?.isActive ?? true,
  }
}

/** The whole discount, as the server wants it with every change. */
export function staffDiscountBody(form: StaffDiscountForm): StaffDiscountInput {
  const { name, cut, scope, categoryIds, roles, dateFrom, dateTo, description } = form
  return {
    name: name.trim(),
    benefit: cut.benefit,
    value: cut.value ?? 0,
    scope,
    categoryIds: scope === 'category' ? categoryIds : [],
    roles: [...new Set(roles)],
    dateFrom: dateFrom || null,
    dateTo: dateTo || null,
    isActive: form.isActive,
    description: description.trim() || null,
    showToGuests: form.showToGuests,
    notifyFavorites: form.notifyFavorites,
  }
}
