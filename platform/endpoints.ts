import { accountEndpoints } from './account/endpoints.ts'
import { avatarEndpoints } from './avatar/photos.ts'
import type { Endpoint } from './server/endpoint.ts'
import { translationEndpoints } from './texts/translations.ts'
import { venueEndpoints } from './venue/endpoints.ts'

export const endpoints: Endpoint[] = [
  ...accountEndpoints,
  ...avatarEndpoints,
  ...translationEndpoints,
  ...venueEndpoints,
]
