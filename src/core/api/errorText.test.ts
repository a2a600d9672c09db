/*
 * Checks what people read for a refusal, whether it comes as an ApiError or as its bare code.
 */
import { expect, test } from 'vitest'
import type { Labels } from '../i18n/labels'
import { ApiError } from './errors'
import { errorText } from './errorText'

const labels = { FORBIDDEN: 'Brak uprawnień', INVITE_INVALID: 'Złe zaproszenie' } as Labels

// The sentence about membership leads to NOT_A_MEMBER, which has no label here, so the server's
// own words are shown instead of the key.
test.each([
  ['Permission required: menu.edit', 'Brak uprawnień'],
  ['Forbidden resource', 'Brak uprawnień'],
  ['Invite not found or already used', 'Złe zaproszenie'],
  ['Not an active member of this venue', 'Not an active member of this venue'],
  ['FORBIDDEN', 'Brak uprawnień'],
  ['SOMETHING_NEW', 'SOMETHING_NEW'],
  ['OPS_VIEW_LOCKED', ''],
])('%s reads "%s"', (code, text) => {
  expect(errorText(labels, new ApiError(403, code))).toBe(text)
  expect(errorText(labels, code)).toBe(text)
})
