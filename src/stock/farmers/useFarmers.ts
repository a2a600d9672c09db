import { computed, ref, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { byName } from '@/core/i18n/nameOrder'
import { onSessionReset, sameSession } from '@/core/session/sessionReset'
import type { Farmer, FarmerBuyer, FarmerInput } from '../documents/records'

type VatStatus = 'active' | 'exempt' | 'notregistered' | null

/** By name; nothing before the first answer. */
const farmers = shallowRef<readonly Farmer[]>()
const buyer = shallowRef<FarmerBuyer>()
/** Null when the server doesn't know it, nothing as long as it hasn't said so. */
const vatStatus = ref<VatStatus>()
/** Only who pays VAT may write invoices for farmers. */
const isVatExempt = computed(
  () => vatStatus.value === 'exempt' || vatStatus.value === 'notregistered',
)
const { write, writeOrLook, forget } = createRepeatableWrite()
const beginLoad = dropLateAnswers()

onSessionReset(() => {
  farmers.value = undefined
  buyer.value = undefined
  vatStatus.value = undefined
  forget()
})

function keep(all: readonly Farmer[]) {
  farmers.value = all.toSorted(byName)
}

/** What this person's venue answers; the next one's must not get it. */
async function ask<Reply>(path: string, take: (reply: Reply) => void) {
  const isSame = sameSession()
  const reply = await apiCall<Reply>(path)
  if (isSame()) take(reply)
}

const loadBuyer = () => ask<FarmerBuyer>('/farmers/buyer', (reply) => (buyer.value = reply))

/** Fails only without the farmers: the rest is good to know. */
async function load() {
  const isNewest = beginLoad()
  await Promise.all([
    ask<Farmer[]>('/farmers', (all) => isNewest() && keep(all)),
    loadBuyer().catch(() => {}),
    ask<{ vatStatus: VatStatus }>('/market-intake/vat-status', (reply) => {
      vatStatus.value = reply.vatStatus
    }).catch(() => {}),
  ])
}

/** Old documents name farmers who have left the register, and don't bring them back. */
function keepSaved(farmer: Farmer, { isNew = false, isGone = false }) {
  if (!farmers.value) return
  // A list that was read before this doesn't know of it.
  beginLoad()()
  const others = farmers.value.filter(({ id }) => id !== farmer.id)
  const belongs = isNew || others.length < farmers.value.length
  keep(belongs && !isGone ? [...others, farmer] : others)
}

/** Adds a farmer, or changes one. Fails with what the server said, for the dialog that asked. */
async function save(id: string | undefined, body: FarmerInput): Promise<Farmer> {
  const isSame = sameSession()
  const farmer = id
    ? await write<Farmer>(`/farmers/${id}`, { method: 'PATCH', body })
    : await write<Farmer>('/farmers', { body })
  if (isSame()) keepSaved(farmer, { isNew: !id, isGone: body.active === false })
  return farmer
}

/** Fails only where the register doesn't show it, though its answer may have got lost. */
async function markSigned(id: string) {
  const isSame = sameSession()
  const find = () => farmers.value?.find((one) => one.id === id)
  const wanted = { method: 'PATCH', body: { declarationSigned: true } } as const
  const isSigned = () => !!find()?.declarationSigned
  const farmer = await writeOrLook<Farmer>(`/farmers/${id}`, wanted, load, isSigned)
  if (farmer && isSame()) keepSaved(farmer, {})
  return farmer ?? find()
}

/** Whose company papers for farmers name. A missing tax number may have been entered by now. */
async function findBuyer(): Promise<FarmerBuyer | undefined> {
  if (!buyer.value?.nip) await loadBuyer()
  return buyer.value
}

/** The farmers without VAT from whom the venue buys: one register for all screens. */
export function useFarmers() {
  return { farmers, vatStatus, isVatExempt, load, save, markSigned, findBuyer }
}
