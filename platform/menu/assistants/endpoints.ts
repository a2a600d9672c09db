import { bulkAssistantEndpoints } from './bulk.ts'
import { descriptionAssistantEndpoints } from './descriptions.ts'
import { packagingAssistantEndpoints } from './packaging.ts'
import { preparationAssistantEndpoints } from './preparation.ts'

/** They propose what the menu lacks; nothing is stored before the owner has looked it over. */
export const menuAssistantEndpoints = [
  ...bulkAssistantEndpoints,
  ...descriptionAssistantEndpoints,
  ...packagingAssistantEndpoints,
  ...preparationAssistantEndpoints,
]
