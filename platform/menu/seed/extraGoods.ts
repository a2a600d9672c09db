/** What an extra takes from the fridge: the ingredient of its name, in that one's unit. */
export const extraGoods: Record<string, number> = {
  Mozzarella: 60,
  Szynka: 50,
  Pieczarki: 50,
  Oliwki: 25,
  Rukola: 15,
  Boczek: 40,
  Cheddar: 40,
  Jalapeño: 20,
}
