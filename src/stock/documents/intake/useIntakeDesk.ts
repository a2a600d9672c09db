import { ref, shallowRef, watch } from 'vue'
import { useRoute } from 'vue-router'
import { useLabels } from '@/core/i18n/labels'
import { documentName, kindOfMode } from '../documentKinds'
import type { PurchaseDocument } from '../records'

type NamedDocument = Pick<PurchaseDocument, 'kind' | 'number'>

/**
 * Which kind of document is taken in, the form that lies on the desk, and what became of the one
 * before. Every document gets a new form: what was typed or asked for one never meets the next.
 */
export function useIntakeDesk(reload: () => unknown) {
  const labels = useLabels()
  const route = useRoute()
  const ownPath = route.path
  const kind = ref(kindOfMode(route.query.mode))
  const form = shallowRef<{ number: number; amended?: PurchaseDocument }>({ number: 0 })
  /** What was done last. */
  const done = ref('')
  /** The document booked last, if any of its goods went on stock. */
  const bookedId = ref<string>()
  const error = ref('')

  function openForm(amended?: PurchaseDocument) {
    form.value = { number: form.value.number + 1, amended }
  }

  function say(text: string, document?: PurchaseDocument) {
    done.value = text
    bookedId.value = document?.id
    error.value = ''
  }

  watch(
    () => kindOfMode(route.query.mode),
    (asked) => {
      // While the page leaves, the address is the next one's already.
      if (route.path !== ownPath) return
      kind.value = asked
      openForm()
      say('')
    },
  )

  function takeBooked(document: PurchaseDocument) {
    const hasGoods = document.lines.some(({ productId }) => productId)
    say(documentName(labels, document), hasGoods ? document : undefined)
    openForm()
    void reload()
  }

  function takeSettled(delivery: NamedDocument) {
    say(`${labels.WZ_SETTLED_OK} — ${documentName(labels, delivery)}`)
    openForm()
    void reload()
  }

  /** A document was taken back with its goods. */
  function takeWithdrawn(document: NamedDocument) {
    say(`${labels.INTAKE_WITHDRAWN_DONE} — ${documentName(labels, document)}`)
    void reload()
  }

  /** It was taken back to be put right: its form is filled in with what it said. */
  function amend(document: PurchaseDocument) {
    say(`${labels.INTAKE_AMEND_READY} — ${documentName(labels, document)}`)
    openForm(document)
    void reload()
  }

  return { kind, form, done, bookedId, error, say, takeBooked, takeSettled, takeWithdrawn, amend }
}
