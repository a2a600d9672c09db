import { runsVenue } from '../../src/core/session/roles.ts'
import { staffWho } from '../server/endpoint.ts'

/** Corrections, reports and the drawer's cash: owners, managers, and the platform's own people. */
export const fiscalManagers = staffWho(({ role, user }) => runsVenue(role) || user.isPlatformAdmin)
