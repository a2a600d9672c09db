import { reactive, ref } from 'vue'
import type { VenueRole } from '@/core/session/roles'
import { navCatalogue, type NavEntry, type NavNeed } from './navCatalogue'

/** What the venue has. Everything counts as there until its configuration says otherwise. */
export const navNeeds = reactive<Record<NavNeed, boolean>>({
  stock: true,
  network: true,
  buffet: true,
  events: true,
  tableQr: true,
  selfService: true,
  printer: true,
})

const onboardingDone = ref(false)

export function setNavNeeds(values: Partial<Record<NavNeed, boolean>>) {
  Object.assign(navNeeds, values)
}

export function setOnboardingDone(done: boolean) {
  onboardingDone.value = done
}

export function needsMet(entry: NavEntry | null | undefined): boolean {
  return (entry?.needs ?? []).every((need) => navNeeds[need])
}

/** The screens that are of use to this role in this venue as it is now. */
export function navEntriesForRole(role: VenueRole | null | undefined): NavEntry[] {
  if (!role) return []
  return navCatalogue.filter(
    (entry) =>
      entry.roles.includes(role) && !(entry.onboarding && onboardingDone.value) && needsMet(entry),
  )
}

/** The screen behind a route, which may carry a query that the catalogue doesn't know. */
export function findNavEntry(to: string): NavEntry | null {
  const path = pathOf(to)
  return (
    navCatalogue.find((entry) => entry.to === to) ??
    navCatalogue.find((entry) => entry.to === path) ??
    navCatalogue.find((entry) => pathOf(entry.to) === path) ??
    null
  )
}

function pathOf(to: string): string {
  return to.split('?')[0] ?? to
}
