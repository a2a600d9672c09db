import type { LabelKey } from '@/core/i18n/labels'
import type { VenueRole } from '@/core/session/roles'

/** What people in each role might ask, for whoever doesn't know where to begin. */
export const assistantExamples: Record<VenueRole, LabelKey[]> = {
  kitchen: ['ASK_EX_KITCHEN_1', 'ASK_EX_KITCHEN_2', 'ASK_EX_KITCHEN_3'],
  bar: ['ASK_EX_BAR_1', 'ASK_EX_BAR_2', 'ASK_EX_BAR_3'],
  waiter: ['ASK_EX_WAITER_1', 'ASK_EX_WAITER_2', 'ASK_EX_WAITER_3'],
  supply: ['ASK_EX_SUPPLY_1', 'ASK_EX_SUPPLY_2', 'ASK_EX_SUPPLY_3'],
  manager: ['ASK_EX_MANAGER_1', 'ASK_EX_MANAGER_2', 'ASK_EX_MANAGER_3'],
  owner: ['ASK_EX_OWNER_1', 'ASK_EX_OWNER_2', 'ASK_EX_OWNER_3', 'ASK_EX_OWNER_4'],
  courier: ['ASK_EX_COURIER_1', 'ASK_EX_COURIER_2', 'ASK_EX_COURIER_3'],
}
