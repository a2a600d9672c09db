/*
 * Gives the printer and device settings their defaults on reading, and sends them back under the
 * same names and unchanged.
 */
import type { VenueHardwareSettings } from '../../records'
import { isOn } from './entries'
import type { SettingsGroup } from '.'

export const hardware: SettingsGroup<VenueHardwareSettings, VenueHardwareSettings> = {
  read: (venue) => {
    // Settled first because the default device depends on it: 'xl2' for 'posnet', 'bono' for the
    // other models and for a record without one.
    const fiscalPrinterModel = venue.fiscalPrinterModel ?? 'posnet_emu'
    return {
      fiscalPrinterModel,
      fiscalPrinterDevice:
        venue.fiscalPrinterDevice ?? (fiscalPrinterModel === 'posnet' ? 'xl2' : 'bono'),
      fiscalGeoLog: venue.fiscalGeoLog === true,
      staffGeofenceEnabled: isOn(venue.staffGeofenceEnabled),
      deliveryBon: venue.deliveryBon === true,
    }
  },
  body: (fields) => ({
    fiscalPrinterModel: fields.fiscalPrinterModel,
    fiscalPrinterDevice: fields.fiscalPrinterDevice,
    fiscalGeoLog: fields.fiscalGeoLog,
    staffGeofenceEnabled: fields.staffGeofenceEnabled,
    deliveryBon: fields.deliveryBon,
  }),
}
