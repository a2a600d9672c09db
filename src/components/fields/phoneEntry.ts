import { computed, nextTick, onMounted, ref, shallowRef, watch } from 'vue'
import {
  countryPhoneCode,
  findCountry,
  isPhoneLengthOk,
  loadCountries,
  type Country,
} from '@/core/i18n/countries'
import { detectPhoneCountry, isComplete, isInternational, nationalDigits } from './phoneNumber'

interface PhoneOwner {
  /** The owner's number: "+", calling code and digits, or nothing. */
  value: () => string
  defaultCountry: () => string
  onValue: (value: string) => void
  onValid: (valid: boolean) => void
}

/** A telephone number being typed: its country, its national digits and what the box shows. */
export function usePhoneEntry(owner: PhoneOwner) {
  const countries = shallowRef<readonly Country[]>()
  const country = shallowRef<Country | null>(null)
  const digits = ref('')
  const shown = ref('')

  const value = computed(() =>
    country.value && digits.value ? `+${countryPhoneCode(country.value)}${digits.value}` : '',
  )
  const isValid = computed(() => !!value.value && isPhoneLengthOk(country.value, digits.value))

  onMounted(async () => {
    countries.value = await loadCountries().catch(() => [])
    country.value = defaultCountry()
    // Somebody may have been faster than the list.
    if (shown.value) type(shown.value)
    else take(owner.value())
  })

  watch(owner.value, (text) => {
    if (countries.value && text !== value.value) take(text)
  })

  function take(text: string) {
    if (text && !isInternational(text)) {
      country.value = defaultCountry()
      digits.value = nationalDigits(text)
    } else {
      read(text)
    }
    showDigits()
    owner.onValid(isValid.value)
  }

  function type(text: string) {
    const isPasted = text.length > shown.value.length + 1
    shown.value = text
    if (!countries.value) return
    const isWhole = read(text)
    report()
    // "+44 20…" has to stay as it grows, or its "+" would be gone before the 4 comes.
    if (isPasted || isWhole || !isInternational(text)) void nextTick(showDigits)
  }

  /** Takes country and digits from a text; says whether it held a whole international number. */
  function read(text: string): boolean {
    const found = detectPhoneCountry(countries.value ?? [], isInternational(text) ? text : '')
    if (found.country) {
      country.value = found.country
      digits.value = found.national
      return isComplete(found)
    }
    // A 0 that came with an international number belongs to it, as in Italy.
    digits.value = digits.value.startsWith('0') ? text.replace(/\D/g, '') : nationalDigits(text)
    return false
  }

  function choose(chosen: Country) {
    country.value = chosen
    report()
  }

  function report() {
    owner.onValue(value.value)
    owner.onValid(isValid.value)
  }

  function showDigits() {
    shown.value = digits.value
  }

  function defaultCountry() {
    return findCountry(countries.value ?? [], owner.defaultCountry())
  }

  return { countries, country, digits, shown, type, choose, showDigits }
}
