/*
 * Checks that a model survives a change of brand only where the new brand has it; otherwise the
 * brand's first one steps in.
 */
import { expect, test } from 'vitest'
import { printerDeviceForBrand } from './printerModels'

test.each([
  ['novitus', 'hx', 'bono'],
  ['posnet', 'bono', 'xl2'],
  ['posnet_emu', 'point', 'point'],
  ['posnet', 'trio', 'trio'],
  ['novitus', 'unheard-of', 'bono'],
] as const)('with %s, a printer that was "%s" is "%s"', (brand, before, model) => {
  expect(printerDeviceForBrand(brand, before)).toBe(model)
})
