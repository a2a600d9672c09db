import { computed, ref, watch } from 'vue'
import { useDisplay } from 'vuetify'

/** So many rows of a card are in sight on a phone, where the tables come after all cards. */
const inSight = 3

/** The first rows of a card, and on a phone the others once somebody asks for them. */
export function useFirstRows<Row>(rows: () => readonly Row[]) {
  const { xs: phone } = useDisplay()
  const unfolded = ref(false)
  // One more row takes no more room than the button for it.
  const isLong = computed(() => rows().length > inSight + 1)
  watch(isLong, () => (unfolded.value = false))

  const shown = computed(() =>
    phone.value && isLong.value && !unfolded.value ? rows().slice(0, inSight) : rows(),
  )
  return {
    shown,
    /** How many are folded away. */
    more: computed(() => rows().length - shown.value.length),
    unfold: () => (unfolded.value = true),
  }
}
