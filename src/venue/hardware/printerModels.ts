import type { VenueHardwareSettings } from '../records'

type Brand = VenueHardwareSettings['fiscalPrinterModel']

interface PrinterModel {
  value: string
  title: string
}

/** The printers that receipts can come from, as their owners choose them. */
export const fiscalPrinterModels = {
  novitus: [
    { value: 'bono', title: 'Bono Online' },
    { value: 'hd2', title: 'HD II Online' },
    { value: 'point', title: 'POINT' },
  ],
  posnet: [
    { value: 'xl2', title: 'Thermal XL2 Online' },
    { value: 'hd', title: 'Thermal HD Online' },
    { value: 'hx', title: 'Thermal HX Online' },
    { value: 'temo', title: 'Temo Online' },
    { value: 'trio', title: 'Trio Online' },
  ],
} as const satisfies Record<string, readonly PrinterModel[]>

export function modelsOfBrand(brand: Brand): readonly PrinterModel[] {
  return fiscalPrinterModels[brand === 'posnet' ? 'posnet' : 'novitus']
}

/** The model that goes with a brand: the one chosen before, if the brand has it. */
export function printerDeviceForBrand(brand: Brand, before: string): string {
  const models = modelsOfBrand(brand).map(({ value }) => value)
  return models.includes(before) ? before : (models[0] ?? before)
}
