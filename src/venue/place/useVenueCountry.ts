import { computed, shallowRef, toValue, watch, type MaybeRefOrGetter, type Ref } from 'vue'
import { runtimeConfig } from '@/core/config'
import { findCountry, loadCountries, type Country } from '@/core/i18n/countries'
import type { PlaceFields } from '../settings/groups/place'

type CountryFields = Pick<
  PlaceFields,
  'country' | 'defaultLanguage' | 'currencySymbol' | 'currencyCode'
>

/** The venue's country, and with it the language of its guests and the money they pay with. */
export function useVenueCountry(
  form: MaybeRefOrGetter<CountryFields>,
  loaded: Ref<boolean>,
  fillIn: (proposal: CountryFields) => unknown,
) {
  const countries = shallowRef<readonly Country[]>([])
  // Without the list the country stays what it is.
  loadCountries().then(
    (list) => (countries.value = list),
    () => undefined,
  )

  function withCountry(code: string): CountryFields {
    const fields = toValue(form)
    const { languages = [], currencySymbol, currency } = findCountry(countries.value, code) ?? {}
    return {
      country: code,
      defaultLanguage: languages[0]?.toLowerCase() || fields.defaultLanguage,
      currencySymbol: currencySymbol || fields.currencySymbol,
      currencyCode: currency?.toUpperCase() || fields.currencyCode,
    }
  }

  watch([loaded, countries], () => {
    if (loaded.value) fillIn(withCountry(toValue(form).country || defaultCountry()))
  })

  return {
    countries,
    country: computed({
      get: () => toValue(form).country.toUpperCase(),
      // While somebody types another name, none is chosen.
      set: (code: string | null) => code && Object.assign(toValue(form), withCountry(code)),
    }),
  }
}

function defaultCountry(): string {
  return runtimeConfig().languageCountry.split('-')[1]?.toUpperCase() || 'PL'
}
