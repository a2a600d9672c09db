/*
 * Looks up what goes into a dish and scales it to the number ordered. The table is keyed by menu
 * item id and holds amounts for one portion.
 */
import type { TicketRecipe } from '../../src/station/records.ts'

type Portion = [name: string, quantity: number, unit: string][]

/** What goes into one portion. Most dishes are still to be written down. */
const recipes: Record<string, Portion> = {
  'zurek-na-zakwasie': [
    ['Zakwas żytni', 180, 'ml'],
    ['Biała kiełbasa', 90, 'g'],
    ['Jajko', 1, 'pcs'],
    ['Śmietana 18%', 30, 'ml'],
  ],
  'pierogi-ruskie': [
    ['Pierogi ruskie', 8, 'pcs'],
    ['Cebula', 40, 'g'],
    ['Masło', 15, 'g'],
  ],
  'kotlet-schabowy': [
    ['Schab z kością', 220, 'g'],
    ['Panierka', 45, 'g'],
    ['Jajko', 1, 'pcs'],
    ['Smalec', 60, 'g'],
  ],
  'lemoniada-cytrynowa': [
    ['Sok z cytryny', 50, 'ml'],
    ['Syrop cukrowy', 30, 'ml'],
    ['Mięta', 3, 'g'],
    ['Woda gazowana', 250, 'ml'],
  ],
}

/**
 * Two `pierogi-ruskie` give 16 pcs of pierogi, 80 g of onion and 30 g of butter. A dish that isn't
 * in the table gets `hasRecipe: false` and no lines, so callers needn't handle a missing result.
 */
export function recipeOf({ menuItemId, qty }: { menuItemId: string; qty: number }): TicketRecipe {
  const portion = recipes[menuItemId]
  return {
    hasRecipe: portion !== undefined,
    lines: (portion ?? []).map(([name, quantity, unit]) => ({
      name,
      quantity: quantity * qty,
      unit,
    })),
  }
}
