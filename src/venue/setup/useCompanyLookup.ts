/*
 * Asks the register of companies about a tax number and writes the reply straight into the
 * caller's answers. A lookup checks the number, sends the request and hands the reply to fillIn,
 * which fills in the names and the address. ownAddress is both the venue's kept address and the
 * switch behind sameAddress, so it also decides how a new lookup treats the address fields.
 */
import { computed, ref, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { useTask } from '@/core/api/useTask'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import type { CompanyLookup } from '../place/lookups'
import { parseCompanyAddress, type CompanyAddress } from './companyAddress'
import type { VenueAnswers } from './venueAnswers'

/** Fills in what the register of companies knows by the tax number. */
export function useCompanyLookup(answers: Ref<VenueAnswers>) {
  const labels = useLabels()
  const isFound = ref(false)
  const { running, error, run } = useTask((_, failure) =>
    failure instanceof ApiError && failure.statusCode === 404
      ? labels.SETUP_NIP_NOTFOUND
      : errorText(labels, failure),
  )

  async function lookup() {
    // Dashes and spaces go first: 123-456-78-90 becomes ten digits and is asked for, while nine
    // digits or none set SETUP_NIP_BAD and send nothing.
    const nip = answers.value.nip.replaceAll(/\D/g, '')
    if (running.value) return
    isFound.value = false
    error.value = nip.length === 10 ? '' : labels.SETUP_NIP_BAD
    if (error.value) return
    isFound.value = await run(async () =>
      fillIn(await apiCall<CompanyLookup>(`/companies/lookup/${nip}`)),
    )
  }

  function fillIn({ name, regon, krs, vatStatus, address }: CompanyLookup) {
    const form = answers.value
    form.legalName = name || form.legalName
    form.name ||= name
    form.company = { regon, krs, vatStatus }
    if (!address) return
    const found = parseCompanyAddress(address)
    form.companyAddress = found
    // While ownAddress is kept, these fields hold the company's address, so a new one replaces
    // them whole. Otherwise what was typed wins field by field: a street without a city keeps the
    // street and takes the found city.
    const { street, postalCode, city } = form
    move(
      form.ownAddress
        ? found
        : {
            street: street || found.street,
            postalCode: postalCode || found.postalCode,
            city: city || found.city,
          },
    )
  }

  function move(address: CompanyAddress) {
    Object.assign(answers.value, address)
    answers.value.country ||= 'PL'
  }

  /** The venue is where its company is registered. */
  const sameAddress = computed({
    get: () => answers.value.ownAddress !== null,
    set(isSame) {
      // Taken out before move overwrites them; otherwise ownAddress would hold the company's
      // address and switching back would restore nothing.
      const { street, postalCode, city, companyAddress, ownAddress } = answers.value
      if (isSame && companyAddress) {
        answers.value.ownAddress = { street, postalCode, city }
        move(companyAddress)
      } else if (ownAddress) {
        Object.assign(answers.value, ownAddress)
        answers.value.ownAddress = null
      }
    },
  })

  return { lookup, isLookingUp: running, isFound, lookupError: error, sameAddress }
}
