/*
 * Judges whether the fiscal printer that an owner names is supported, and answers with the verdict
 * without storing anything here. Brand and model are trimmed and lowercased before the comparison.
 */
import type { FiscalIntent, PrinterVerdict } from '../../src/fiscal/printer/intent/records.ts'
import { fiscalPrinterModels } from '../../src/venue/hardware/printerModels.ts'
import type { Endpoint } from '../server/endpoint.ts'
import { choiceOf } from '../server/inputs.ts'
import { owners } from '../venue/rights.ts'

const folded = (name: unknown) => (typeof name === 'string' ? name.trim().toLowerCase() : '')

/** Nobody writes a model's whole name: "XL2" is the Thermal XL2 Online. */
function verdictOn(brand: string, model: string): PrinterVerdict | null {
  if (!brand) return null
  // Searched among the entries, not looked up by key, so a brand like "constructor" doesn't hit an
  // inherited property.
  const models = Object.entries(fiscalPrinterModels).find(([name]) => name === brand)?.[1]
  if (!models) return 'other_brand'
  // Every title includes an empty text, so a missing model has to be ruled out first. "xl2" is
  // found within "thermal xl2 online".
  const isKnown = models.some(
    ({ value, title }) => model && (value === model || title.toLowerCase().includes(model)),
  )
  return isKnown ? 'supported' : 'unknown_model'
}

export const intentEndpoints: Endpoint[] = [
  owners<Partial<FiscalIntent>>('PATCH', '/venue/fiscal-intent', ({ body }) => {
    // Called for the check alone; its result isn't used.
    choiceOf(body.intent, ['partner', 'own', 'register', 'unknown'])
    return { verdict: verdictOn(folded(body.brand), folded(body.model)) }
  }),
]
