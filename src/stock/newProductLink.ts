interface NewProduct {
  ingredientId?: string | null
  name?: string | null
  unit?: string | null
}

/** Where a new stock card is made, with what is known of it filled in. */
export function newProductLink({ ingredientId, name, unit }: NewProduct = {}): string {
  const query = new URLSearchParams({ new: '1' })
  for (const [field, value] of Object.entries({ ingredientId, name, unit })) {
    if (value) query.set(field, value)
  }
  return `/products?${query}`
}
