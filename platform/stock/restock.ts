import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf } from '../server/inputs.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { checkRunsVenue } from '../venue/access.ts'

interface MissingGoods {
  ingredientId: string
  name: string
  needRaw: number
  unit: 'g' | 'ml' | 'pcs'
}

type Choice = 'urgent' | 'tomorrow'

/** A dish runs out: are its goods bought today or ordered for tomorrow? */
interface RestockDecision {
  id: string
  name: string
  portionsLeft: number
  missing: MissingGoods[]
  choice: Choice | null
}

const restockDecisionsOf = stateOf((_venue: Venue): RestockDecision[] => [
  {
    id: newId(),
    name: 'Pierogi ruskie',
    portionsLeft: 3,
    missing: [
      { ingredientId: 'flour', name: 'Mąka pszenna', needRaw: 2500, unit: 'g' },
      { ingredientId: 'curd', name: 'Twaróg półtłusty', needRaw: 1800, unit: 'g' },
    ],
    choice: null,
  },
  { id: newId(), name: 'Bulion drobiowy', portionsLeft: 5, missing: [], choice: null },
])

interface ShoppingNote extends MissingGoods {
  urgent: boolean
}

/** What the answers have put on the shopping list. */
export const restockNotesOf = stateOf((_venue: Venue): ShoppingNote[] => [])

function open(venue: Venue): RestockDecision[] {
  return restockDecisionsOf(venue).filter(({ choice }) => choice === null)
}

function decide(call: StaffCall, decisions: RestockDecision[], choice: Choice) {
  if (!call.user.isPlatformAdmin) checkRunsVenue(call)
  const { venue, publish } = call
  for (const decision of decisions) {
    decision.choice = choice
    const urgent = choice === 'urgent'
    restockNotesOf(venue).push(...decision.missing.map((goods) => ({ ...goods, urgent })))
  }
  publish('restock.decided')
  publish('shopping.changed')
}

export const restockEndpoints: Endpoint[] = [
  staff('GET', '/restock/decisions', ({ venue }) => ({ decisions: open(venue) })),

  staff<{ choice: string }>('POST', '/restock/decisions/all', (call) =>
    decide(call, open(call.venue), choiceOf(call.body.choice, ['tomorrow'])),
  ),

  staff<{ choice: string }>('POST', '/restock/decisions/:id', (call) => {
    const choice = choiceOf(call.body.choice, ['urgent', 'tomorrow'])
    const decision = restockDecisionsOf(call.venue).find(({ id }) => id === call.params.id)
    if (!decision) throw new Refusal(404, 'RESTOCK_DECISION_NOT_FOUND')
    if (decision.choice) return { alreadyDecided: true }
    decide(call, [decision], choice)
    return { alreadyDecided: false }
  }),
]
