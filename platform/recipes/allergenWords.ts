/*
 * Guesses allergens from an ingredient's name by comparing its words with a table of word
 * beginnings. A guess needs no stored data and changes none.
 */
import { idOf } from '../seed/idOf.ts'

/** Beginnings of words that tell of an allergen. */
const words: Record<string, string> = {
  gluten:
    'maka makaron spaghetti tagliatelle penne pieczywo bulka chleb grzanki panierka kuskus peczak tortilla chalka kajzerka zakwas piwo',
  skorupiaki: 'krewetk krab',
  jaja: 'jajk jaj majonez',
  ryby: 'losos pstrag sandacz dorsz tunczyk sledz anchois',
  soja: 'soj tofu',
  mleko:
    'mleko maslo ser smietan kefir jogurt twarog mascarpone mozzarella feta gorgonzola oscypek cheddar parmezan ricotta burrata',
  orzechy: 'orzech migdal',
  seler: 'seler',
  gorczyca: 'musztard gorczyc',
  sezam: 'sezam',
  siarczyny: 'wino riesling',
  mieczaki: 'malz kalmar',
}

/** What the name of an ingredient says about it. */
export function allergensByName(name: string): string[] {
  // Names are compared in the form that idOf gives them, so new beginnings in the table must be
  // written in that form too.
  const said = idOf(name).split('-')
  return Object.entries(words).flatMap(([allergen, beginnings]) => {
    // Only the start of a word counts: "jajko" begins with "jajk" and gives "jaja", while "deser"
    // doesn't match "ser". However many words match, an allergen is listed once.
    return beginnings.split(' ').some((one) => said.some((word) => word.startsWith(one)))
      ? allergen
      : []
  })
}
