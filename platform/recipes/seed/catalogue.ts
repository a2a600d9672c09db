/*
 * Holds the ready ingredients a venue can pick from and tells which categories belong to the
 * kitchen, the bar or both. The compact texts are parsed once, when the module loads, into entries
 * with a slug, two names, a unit and a category. The category list itself comes from the larder's
 * keys.
 */
import type { BaseUnit, CatalogueIngredient, StationDomain } from '../../../src/recipes/records.ts'
import { idOf } from '../../seed/idOf.ts'
import { larder } from './larder.ts'

/** Ready ingredients: name, English name, and the unit where it isn't grams. */
const entries: Record<string, string> = {
  vegetables: `Bakłażan / Aubergine, Brokuły / Broccoli, Por / Leek, Dynia / Pumpkin,
    Kalafior / Cauliflower, Cebula czerwona / Red onion, Cebula / Onion, Pomidor / Tomato`,
  fruit: `Truskawki / Strawberries, Borówki / Blueberries, Banan / Banana, Cytryna / Lemon,
    Wiśnie / Sour cherries`,
  'fresh-herbs': `Kolendra / Coriander, Rozmaryn / Rosemary, Szczypiorek / Chives, Bazylia / Basil`,
  meat: `Karkówka / Pork neck, Wątróbka drobiowa / Chicken liver, Jagnięcina / Lamb,
    Mięso mielone / Minced meat`,
  'fish-seafood': `Dorsz / Cod, Tuńczyk / Tuna, Małże / Mussels, Krewetki / Prawns`,
  dairy: `Parmezan / Parmesan, Jogurt naturalny / Yoghurt ml, Ricotta / Ricotta, Masło / Butter,
    Mleko / Milk ml, Burrata / Burrata pcs`,
  bakery: `Tortilla / Tortilla pcs, Chałka / Challah, Bułka kajzerka / Kaiser roll pcs`,
  'rice-grains': `Kuskus / Couscous, Pęczak / Pearl barley, Komosa ryżowa / Quinoa, Ryż / Rice`,
  'spices-herbs': `Pieprz czarny / Black pepper, Papryka wędzona / Smoked paprika, Cynamon / Cinnamon,
    Kurkuma / Turmeric, Liść laurowy / Bay leaf, Sól / Salt`,
  'oils-vinegars': `Ocet jabłkowy / Cider vinegar ml, Ocet balsamiczny / Balsamic vinegar ml,
    Olej sezamowy / Sesame oil ml, Oliwa / Olive oil ml`,
  'bar-mixers': `Sok z limonki / Lime juice ml, Syrop z czarnego bzu / Elderflower syrup ml,
    Piwo imbirowe / Ginger beer ml, Mleko kokosowe / Coconut milk ml`,
  spirits: `Tequila / Tequila ml, Wermut czerwony / Red vermouth ml, Likier kawowy / Coffee liqueur ml,
    Rum ciemny / Dark rum ml, Gin / Gin ml`,
}

interface Entry extends CatalogueIngredient {
  englishName: string
}

/**
 * Splits at a comma followed by white space, so line breaks inside the texts don't matter. A name
 * must not contain that pair itself.
 */
export const catalogueEntries: Entry[] = Object.entries(entries).flatMap(([categorySlug, text]) =>
  text.split(/,\s+/).map((entry) => {
    const [name = '', english = ''] = entry.split(' / ')
    // The group is optional, so the pattern matches every text: "Yoghurt ml" gives ml, while
    // "Leek" gives undefined and falls back to grams below.
    const unit = /(?: (ml|pcs))?$/.exec(english)?.[1] as BaseUnit | undefined
    // Cuts off the unit and the space before it: "Burrata pcs" loses four characters and becomes
    // "Burrata".
    const englishName = unit ? english.slice(0, -unit.length - 1) : english
    return { slug: idOf(name), name, englishName, unit: unit ?? 'g', categorySlug }
  }),
)

export const ingredientCategories = Object.keys(larder)

const atBar = ['bar-mixers', 'beer', 'wine', 'spirits', 'coffee-tea']
const atBoth = ['fruit', 'fresh-herbs', 'dairy', 'sugar-sweeteners']

/**
 * A category in neither list belongs to the kitchen, so a new one lands there unless it is added
 * above.
 */
export const categoryDomains: Record<string, StationDomain> = Object.fromEntries(
  ingredientCategories.map((slug) => {
    if (atBoth.includes(slug)) return [slug, 'both']
    return [slug, atBar.includes(slug) ? 'bar' : 'kitchen']
  }),
)
