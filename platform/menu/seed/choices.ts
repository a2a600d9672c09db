/*
 * Builds the sample menu's questions, both those of a whole category and those of a single dish.
 * categoryQuestions goes by the category name alone, while dishQuestions also reads the dish's
 * name, price, description and allergens, and hands categories without a rule of their own to
 * singleDishes. The names are matched as exact text with the cards, so a dish or category renamed
 * there silently loses its questions here.
 */
import type { OptionGroup } from '../../../src/menu/editor/records.ts'
import type { MenuItem } from '../records.ts'
import { course, leaveOut, pickOne, pickPriced, pickSeveral } from './questions.ts'

/** What is asked with every dish of a category. */
export function categoryQuestions(category: string): OptionGroup[] {
  // Binding fixes the first argument to the category's name; the dish questions pass the dish's id
  // in that place.
  const one = pickOne.bind(null, category)
  const several = pickSeveral.bind(null, category)
  switch (category) {
    case 'PIEROGI':
      return [
        one('Podanie', { 'Z wody': 0, Smażone: 2 }, { usual: 'Z wody', required: true }),
        several('Okrasa', { Cebulka: 2, Skwarki: 4, Śmietana: 3, Masło: 2.5 }, { free: 1, max: 3 }),
      ]
    case 'DANIA GŁÓWNE':
      return [
        one(
          'Dodatek',
          { Ziemniaki: 0, Frytki: 0, 'Kasza gryczana': 0, Kopytka: 3.5, 'Bez dodatku': -4 },
          { usual: 'Ziemniaki', required: true },
        ),
        several('Surówki', { Mizeria: 0, 'Kapusta zasmażana': 0, Buraczki: 0 }, { max: 2 }),
      ]
    case 'PIZZA':
      return [
        one('Ciasto', { Klasyczne: 0, Cienkie: 0, Bezglutenowe: 8 }, { usual: 'Klasyczne' }),
        several('Na wierzch', toppings, { max: 5 }),
        several('Sosy', sauces, { free: 1, max: 3 }),
      ]
    case 'BURGERY':
      return [
        several('Do środka', { Boczek: 6, Cheddar: 4.5, 'Jajko sadzone': 5, Jalapeño: 3 }),
        one('Obok', { Frytki: 9, 'Frytki z batatów': 12, Sałatka: 8 }),
      ]
    // An unlisted category such as ZUPY asks nothing and is no error.
    default:
      return []
  }
}

/**
 * Apart from Burrata, these names are also keys in extraGoods, which gives their amounts by name,
 * so rename them in both places.
 */
const toppings = { Mozzarella: 5, Szynka: 6, Pieczarki: 4, Oliwki: 4, Rukola: 4.5, Burrata: 13 }
const sauces = { Czosnkowy: 3, Pomidorowy: 3, Ostry: 3.5, 'Miodowo-musztardowy': 4 }

const teas = { Czarna: 0, Zielona: 0, Miętowa: 0, Owocowa: 0 }

/** What is asked with one dish alone. */
export function dishQuestions(category: string, dish: MenuItem, menu: MenuItem[]): OptionGroup[] {
  const { id, name, price } = dish
  // On pizzas and burgers the description is a plain list of ingredients, so splitting it gives
  // what can be left out. A missing description gives an empty list.
  const ingredients = dish.description?.split(', ') ?? []
  switch (category) {
    case 'PIZZA':
      // Sizes carry full prices, not surcharges: a pizza at 32 costs 32 small and
      // Math.round(49.6), so 50, large. The first ingredient can't be left out: of "sos
      // pomidorowy, mozzarella, bazylia" only the last two are offered.
      return [
        pickPriced(id, 'Rozmiar', { '32 cm': price, '45 cm': Math.round(price * 1.55) }, '32 cm'),
        leaveOut(id, ingredients.slice(1)),
      ]
    case 'BURGERY':
      // The chickpea burger, known by a word in its name, isn't asked how well done it should be.
      return [...(name.includes('ciecierzycy') ? [] : [doneness(id)]), leaveOut(id, ingredients)]
    case 'WINO': {
      const glass = { 'Kieliszek 150 ml': price }
      // Worked out from the glass and rounded to whole units: a wine at 19 a glass costs 59 for
      // the carafe (58.9) and 84 for the bottle (83.6).
      const more = {
        'Karafka 500 ml': Math.round(price * 3.1),
        'Butelka 750 ml': Math.round(price * 4.4),
      }
      return [pickPriced(id, 'Ile', { ...glass, ...more }, 'Kieliszek 150 ml')]
    }
    case 'KAWA I HERBATA':
      // Tea must be tested before the milk check, which would otherwise return no questions for
      // it, as its card line lists no milk.
      if (name === 'Herbata w dzbanku') return [pickOne(id, 'Rodzaj', teas, { required: true })]
      // Only drinks with milk among their allergens are asked which milk, so an espresso isn't. A
      // dish without an allergen list counts as having none.
      if (!dish.allergens?.includes('mleko')) return []
      return [pickOne(id, 'Mleko', { 'Bez laktozy': 2, Owsiane: 3.5, Migdałowe: 4 })]
    default:
      return singleDishes(dish, menu)
  }
}

/**
 * Shared by the burgers and the steak, so both offer the same answers.
 */
const doneness = (dishId: string) =>
  pickOne(
    dishId,
    'Wysmażenie',
    { Krwisty: 0, Średni: 0, 'Dobrze wysmażony': 0 },
    { required: true },
  )

function singleDishes({ id, name }: MenuItem, menu: MenuItem[]): OptionGroup[] {
  // Names missing from the menu are dropped without an error, and the dishes come in menu order,
  // not in the order named here.
  const dishes = (...names: string[]) => menu.filter((dish) => names.includes(dish.name))
  switch (name) {
    case 'Stek z antrykotu':
      return [doneness(id), pickOne(id, 'Sos', { Pieprzowy: 6, Borowikowy: 9, Chimichurri: 5 })]
    // The leave-outs are written by hand because this description tells how the soup is made and
    // isn't a list of ingredients.
    case 'Rosół z kury':
      return [leaveOut(id, ['makaron', 'natka pietruszki', 'marchewka'])]
    case 'Sałatka cezar z kurczakiem':
      return [leaveOut(id, ['anchois', 'grzanki', 'kurczak'])]
    case 'Lody domowe':
      return [
        pickSeveral(
          id,
          'Smaki',
          { Wanilia: 0, Truskawka: 0, Czekolada: 0, Pistacja: 2, 'Słony karmel': 1.5 },
          { min: 1, max: 3 },
        ),
        pickSeveral(id, 'Do lodów', { 'Bita śmietana': 4, Owoce: 6, Orzechy: 4 }, { free: 1 }),
      ]
    case 'Lunch dnia':
      // The last argument is keyed by dish name, so its key must be spelled like the dish in the
      // list before it.
      return [
        course(id, 'Zupa', dishes('Krem z pomidorów', 'Rosół z kury', 'Żurek na zakwasie'), {
          'Żurek na zakwasie': 4,
        }),
        course(id, 'Danie', dishes('Kotlet schabowy', 'Pierogi ruskie', 'Penne arrabbiata')),
        course(id, 'Napój', dishes('Kompot z rabarbaru')),
      ]
    case 'Kolacja dla dwojga':
      return [
        course(id, 'Przystawka', dishes('Deska serów i wędlin', 'Tatar wołowy')),
        course(
          id,
          'Pierwsze danie',
          dishes('Kaczka z jabłkami', 'Łosoś z grilla', 'Kotlet z selera'),
        ),
        course(id, 'Drugie danie', dishes('Zrazy wołowe', 'Pstrąg z patelni', 'Stek z antrykotu'), {
          'Stek z antrykotu': 25,
        }),
        course(id, 'Deser', dishes('Sernik krakowski', 'Beza z owocami')),
      ]
    case 'Zestaw małego głodomora':
      return [
        course(id, 'Zupa', dishes('Rosołek z literkami')),
        course(id, 'Danie', dishes('Kurczak w chrupkach', 'Naleśniki z serem', 'Makaron z masłem')),
      ]
    // Such a dish has no questions of its own, but questionsOf still adds those of its category.
    default:
      return []
  }
}
