/*
 * Turns a leaflet written as text into offer records. Rows are split into cells by position,
 * numbers are read from the cells, and the discount and the picture are derived from them. Nothing
 * is kept between calls, so the last day of validity moves along with the clock.
 */
import type { RetailPromotion } from '../../../src/stock/promotions/records.ts'
import { dayLater, venueDay } from '../../venue/clock.ts'

export const chains = ['Kram', 'Spichlerz', 'Targowo', 'Zielony Koszyk']

/** A plain picture, drawn here: nothing comes from elsewhere. */
function picture(colour: string): string {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 120"><rect width="120" height="120" fill="white"/><circle cx="60" cy="60" r="38" fill="${colour}"/></svg>`
  // Encoded because the drawing is full of quotes, spaces and angle brackets, which don't belong
  // in a URL.
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}

/** chain | what it is | brand | size | price | price before | colour */
const leaflet = `
  Kram | Kaczka połówka mrożona | Wiejska | 1 szt | 21.99 | 32.99 | peru
  Spichlerz | Kaczka tuszka | | 1 kg | 14.49 | 16.99 | sienna
  Kram | Filet z sandacza ze skórą | Zalew | 1 kg | 64.9 | 89.9 | silver
  Targowo | Piwo IPA keg | Chmiel | 30 l | 389 | 419 | goldenrod
  Zielony Koszyk | Cebula żółta worek | | 5 kg | 9.99 | 14.99 | burlywood
  Spichlerz | Masło extra 82% | Łąka | 200 g | 5.49 | 7.99 | khaki
  Zielony Koszyk | Kurki świeże | | 250 g | 12.99 | | orange
  Targowo | Płyn do naczyń | Czyścioch | 5 l | 17.9 | 24.9 | skyblue
  Spichlerz | Ręczniki papierowe | | 12 szt | 19.99 | 29.99 | 
  Kram | Pomidory malinowe | | 1 kg | 8.99 | 13.99 | tomato`

export function offersOfToday(): RetailPromotion[] {
  const validTo = dayLater(venueDay({ timeZone: 'Europe/Warsaw' }), 4)
  return leaflet
    .trim()
    .split('\n')
    .map((row, index) => {
      // Position decides what a cell means, so an empty one must keep its bar: "Kaczka tuszka | |
      // 1 kg" has the brand '' and still the right size.
      const cells = row.split('|').map((cell) => cell.trim())
      const [network = '', rawName = '', brand = '', unitSize = '', price, before, colour] = cells
      const priceCurrent = Number(price)
      // An empty cell becomes 0 and then null, which makes the discount null as well. With both
      // prices, 21.99 after 32.99 gives -33.
      const priceBefore = Number(before) || null
      return {
        id: `offer-${index}`,
        rawName,
        brand,
        network,
        unitSize,
        priceCurrent,
        priceBefore,
        discountPct: priceBefore && Math.round((priceCurrent / priceBefore - 1) * 100),
        currency: 'PLN',
        validTo,
        imageUrl: colour ? picture(colour) : null,
      }
    })
}
