/*
 * Holds example menus as text and cuts them to the size of a buffet. exampleDishes looks up the
 * text of the kind, has readBuffetDishes read it and keeps as many dishes as the size allows.
 * examplesOf does this for each size and reduces the dishes to what a preview needs. The
 * celebrations and their menu are plain data for other code to use.
 */
import type { BuffetExample, BuffetKind, ExampleSize } from '../../../src/buffet/menu/records.ts'
import type { StoredDish } from '../store.ts'
import { readBuffetDishes } from './readDishes.ts'

/**
 * Order matters in these texts: a smaller example takes its dishes from the top. The small
 * breakfast ends with the tomatoes and cucumbers, the medium one with the coffee, and the large
 * one takes all eight rows.
 */
const breakfast = `
  Jajecznica | ciepłe | kuchnia | 120 g | 60 | Jajko 2, Masło 10
  Pieczywo mieszane | pieczywo | bufet | 2 szt | 95 |
  Twarożek ze szczypiorkiem | zimne | kuchnia | 80 g | 45 | Twaróg półtłusty 75, Śmietana 18% 15
  Deska wędlin | zimne | bufet | 60 g | 55 | Szynka 60
  Pomidory i ogórki | zimne | kuchnia | 80 g | 60 | Pomidor 45, Ogórek 45
  Kawa z termosu | napoje | bar | 250 ml | 85 | Kawa ziarnista 14
  Owsianka z jabłkiem | ciepłe | kuchnia | 200 g | 30 | Mleko 150, Jabłko 50
  Naleśniki z serem | ciepłe | kuchnia | 150 g | 35 | Mąka pszenna 40, Mleko 80, Jajko 0.5, Twaróg półtłusty 60`

/**
 * The soup of the day has nothing behind its last bar, so its ingredients stay open.
 */
const lunch = `
  Zupa dnia | ciepłe | kuchnia | 300 ml | 85 |
  Kotlet schabowy | ciepłe | kuchnia | 180 g | 55 | Schab z kością 180, Panierka 35, Jajko 0.5
  Ziemniaki z koperkiem | ciepłe | kuchnia | 200 g | 75 | Ziemniaki 230, Masło 8, Koperek 2
  Surówka z kapusty | zimne | kuchnia | 120 g | 70 | Kapusta biała 100, Marchewka 25
  Kompot | napoje | bar | 300 ml | 60 | Jabłko 60, Cukier 15
  Pierogi ruskie | ciepłe | kuchnia | 200 g | 45 | Pierogi ruskie lepione 6, Cebula 20
  Gulasz wołowy | ciepłe | kuchnia | 200 g | 40 | Zrazowa wołowa 160, Cebula 40`

const dinner = `
  Bigos z kociołka | ciepłe | kuchnia | 250 g | 55 | Kapusta kiszona 180, Kiełbasa 40
  Sałatka jarzynowa | zimne | kuchnia | 150 g | 65 | Ziemniaki 60, Marchewka 40, Jajko 0.5, Majonez 20
  Deska serów | zimne | bufet | 60 g | 50 | Ser dojrzewający 60
  Pieczywo mieszane | pieczywo | bufet | 2 szt | 85 |
  Herbata | napoje | bar | 250 ml | 80 | Herbata liściasta 3
  Łosoś pieczony | ciepłe | kuchnia | 150 g | 35 | Filet z łososia 160, Cytryna 10
  Sernik | zimne | kuchnia | 120 g | 60 | Twaróg półtłusty 100, Jajko 0.8, Cukier 25`

/**
 * Partial, because not every kind has a text. For the others, such as an event, exampleDishes
 * returns an empty list.
 */
const menus: Partial<Record<BuffetKind, string>> = { breakfast, lunch, dinner }

/**
 * The number of dishes is an upper limit. Lunch and dinner have seven rows, so their large example
 * has seven dishes and not eight.
 */
const sizes: { size: ExampleSize; covers: number; dishes: number }[] = [
  { size: 'small', covers: 20, dishes: 5 },
  { size: 'medium', covers: 50, dishes: 6 },
  { size: 'large', covers: 120, dishes: 8 },
]

/** The dishes of an example; nothing where there is none. */
export function exampleDishes(kind: BuffetKind, size: unknown, serviceId = ''): StoredDish[] {
  // The size may be any value; one that matches none of the three finds no example and ends in an
  // empty list, not an error.
  const example = sizes.find((one) => one.size === size)
  const text = menus[kind]
  return example && text ? readBuffetDishes(serviceId, text).slice(0, example.dishes) : []
}

export function examplesOf(kind: BuffetKind): BuffetExample[] {
  return sizes.flatMap(({ size, covers }) => {
    const items = exampleDishes(kind, size)
    // A kind without dishes gives no entry for any size, so the caller gets an empty list rather
    // than examples with nothing in them.
    return items.length
      ? {
          size,
          covers,
          itemCount: items.length,
          items: items.map(({ name, category, portionPerCover, portionUnit, takeRate }) => {
            // Picks these five fields, so that ids and recipes of the freshly read dishes don't go
            // out with the preview.
            return { name, category, portionPerCover, portionUnit, takeRate }
          }),
        }
      : []
  })
}

/** What people celebrate, with the guests who usually come. */
export const celebrations = [
  { name: 'Wesele', covers: 80 },
  { name: 'Komunia', covers: 30 },
  { name: 'Chrzciny', covers: 25 },
  { name: 'Stypa', covers: 35 },
  { name: 'Urodziny', covers: 20 },
  { name: 'Impreza firmowa', covers: 50 },
  { name: 'Grill w ogrodzie', covers: 40 },
]

/**
 * Not part of menus, so exampleDishes doesn't find it; whoever imports it has to have the text
 * read.
 */
export const celebrationMenu = `
  Zupa dnia | ciepłe | kuchnia | 300 ml | 100 | Bulion drobiowy 280, Makaron 35
  Kotlet schabowy | ciepłe | kuchnia | 180 g | 60 | Schab z kością 180, Panierka 35, Jajko 0.5
  Deska wędlin | zimne | bufet | 80 g | 75 | Szynka 50, Salami 30
  Ciasto domowe | zimne | kuchnia | 120 g | 85 | Mąka pszenna 50, Masło 25, Jajko 0.5, Cukier 25`
