import { computed, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { loadVenueChannels, venueChannels } from '@/core/session/channels'
import type { Station } from '@/station/records'
import type { StockProduct } from '@/stock/records'
import type { VenueSettings } from '@/venue/records'
import type { VatRate } from './records'
import { fiscalNameLimit } from '../names/receiptName'

/** What the venue has that dishes refer to. */
export function useMenuVenue() {
  const stations = shallowRef<readonly Station[]>([])
  const products = shallowRef<readonly StockProduct[]>([])
  const vatRates = shallowRef<readonly VatRate[]>([])
  const venue = shallowRef<Partial<VenueSettings>>({})

  /** Only goods sold from stock need them: the menu does without. */
  async function loadProducts() {
    products.value = await apiCall<StockProduct[]>('/products').catch(() => products.value)
  }

  async function loadVenue() {
    const [theStations, theVenue] = await Promise.all([
      apiCall<Station[]>('/stations'),
      apiCall<VenueSettings>('/venue'),
      loadProducts(),
    ])
    stations.value = theStations
    venue.value = theVenue
  }

  /** What never changes while people edit; the menu is shown without it. */
  async function loadRest() {
    void loadVenueChannels()
    await loadVatRates()
  }

  async function loadVatRates() {
    vatRates.value = await apiCall<VatRate[]>('/vat-rates').catch(() => vatRates.value)
  }

  return {
    stations,
    products,
    vatRates,
    loadProducts,
    /** For a form that offers them: nobody was told that they couldn't be read. */
    needVatRates: () => vatRates.value.length || loadVatRates(),
    loadVenue,
    loadRest,
    currencySymbol: computed(() => venue.value.currencySymbol || 'zł'),
    country: computed(() => venue.value.country),
    hasPortionSizes: computed(() => venue.value.portionSizesEnabled ?? true),
    fiscalNameLimit: computed(() => fiscalNameLimit(venue.value.fiscalPrinterModel)),
    /** In how many ways the venue sells decides whether anybody is asked about them. */
    channels: computed(() => venueChannels.value.salesChannels),
  }
}
