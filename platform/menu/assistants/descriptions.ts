/*
 * Writes descriptions for dishes that have none, out of the ingredients in their recipes.
 * Proposing only reads; the owner's chosen texts come back in a second call, which saves them and
 * then announces the menu change. Between the two calls somebody may have described a dish by
 * hand, and that text is kept.
 */
import type {
  DescriptionAiResult,
  DescriptionInput,
  DescriptionMissingItem,
  DescriptionProposal,
} from '../../../src/menu/assistants/records.ts'
import { ingredientsOf } from '../../recipes/ingredients.ts'
import { dishRecipesOf } from '../../recipes/recipes.ts'
import { type Endpoint, type StaffCall } from '../../server/endpoint.ts'
import { textOf } from '../../server/inputs.ts'
import { nextEdit } from '../../server/staleEdit.ts'
import type { Venue } from '../../server/world.ts'
import { owners } from '../../venue/rights.ts'
import { changeItem, findItem, menuOf } from '../menu.ts'
import { menuChanged } from '../menuChanges.ts'
import type { MenuItem } from '../records.ts'

/** "Mleko, kawa i cukier": what is in the dish, as its recipe says. */
function describe(venue: Venue, { id }: MenuItem): string {
  // A dish without a recipe ends as an empty text, which puts it among the missing ones.
  // Ingredients that can't be found are skipped.
  const lines = dishRecipesOf(venue).get(id)?.lines ?? []
  const names = lines.flatMap((line) => ingredientsOf(venue).get(line.ingredientId)?.name ?? [])
  // Only the last comma has no other after it, so that one becomes "i": "Mleko, Kawa, Cukier"
  // turns into "mleko, kawa i cukier", and the first letter is raised again below.
  const text = names
    .join(', ')
    .toLowerCase()
    .replace(/, (?=[^,]*$)/, ' i ')
  return text.charAt(0).toUpperCase() + text.slice(1)
}

function propose(venue: Venue): DescriptionAiResult {
  const proposals: DescriptionProposal[] = []
  const missing: DescriptionMissingItem[] = []
  for (const { name: category, items } of menuOf(venue)) {
    for (const item of items.filter(({ description }) => !description)) {
      const { id: itemId, name } = item
      const description = describe(venue, item)
      if (description) proposals.push({ itemId, name, category, description })
      else missing.push({ itemId, name, category, why: item.productId ? 'RESALE' : 'NO_RECIPE' })
    }
  }
  return { proposals, missing, checked: proposals.length + missing.length, note: '' }
}

function save({ venue, user, body }: StaffCall<{ items?: DescriptionInput[] }>) {
  // Every dish is looked up and every text read before the first write, so an entry refused here
  // leaves the whole menu as it was.
  const described = (body.items ?? []).map(({ itemId, description }) => {
    return { item: findItem(venue, itemId), description: textOf(description) }
  })
  // What somebody has written meanwhile stays.
  const open = described.filter(({ item }) => !item.description)
  for (const { item, description } of open) {
    changeItem(venue, item.id, { description, ...nextEdit(item, user) })
  }
  // Counts what was written, not what was sent: 0 when all the dishes had a text by then.
  return { updated: open.length }
}

export const descriptionAssistantEndpoints: Endpoint[] = [
  owners('POST', '/menu/bulk/ai/descriptions', ({ venue }) => propose(venue)),

  owners<{ items?: DescriptionInput[] }>('POST', '/menu/bulk/descriptions', (call) => {
    const reply = save(call)
    menuChanged(call)
    return reply
  }),
]
