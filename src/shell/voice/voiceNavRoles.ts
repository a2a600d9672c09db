import type { VenueRole } from '@/core/session/roles'

/** Who gets about by voice; everybody else has a handful of screens. */
export const voiceNavRoles: readonly (VenueRole | null)[] = ['owner', 'manager', 'supply']
