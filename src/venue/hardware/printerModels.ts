import type { VenueHardwareSettings } from '../records'

type Brand = VenueHardwareSettings['fiscalPrinterModel']

interface PrinterModel {
  value: string
  title: string
}

const novitus: readonly PrinterModel[] = [
  { value: 'bono', title: 'Bono Online' },
  { value: 'hd2', title: 'HD II Online' },
  { value: 'point', title: 'POINT' },
]
const posnet: readonly PrinterModel[] = [
  { value: 'xl2', title: 'Thermal XL2 Online' },
  { value: 'hd', title: 'Thermal HD Online' },
  { value: 'hx', title: 'Thermal HX Online' },
  { value: 'temo', title: 'Temo Online' },
  { value: 'trio', title: 'Trio Online' },
]

export function printerModels(brand: Brand): readonly PrinterModel[] {
  return brand === 'posnet' ? posnet : novitus
}

/** The model that goes with a brand: the one chosen before, if the brand has it. */
export function modelForBrand(brand: Brand, before: string): string {
  const models = printerModels(brand).map(({ value }) => value)
  return models.includes(before) ? before : (models[0] ?? before)
}
