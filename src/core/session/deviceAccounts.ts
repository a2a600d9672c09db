/*
 * Lists the accounts signed in on this device. A browser gets them from the server in one request;
 * the phone shell asks once for each token it holds, then drops those the server refused.
 */
import { apiCall } from '../api/client'
import { isNative } from '../api/device'
import { isAuthError } from '../api/errors'
import { changeAccountTokens, deviceTokens, nativeToken, tokenUserId } from '../api/tokens'
import type { DeviceAccount, MeReply } from './records'

interface DeviceAccountsReply {
  accounts: DeviceAccount[]
  activeUserId: string
}

/** Everybody who is signed in on this device. */
export function listDeviceAccounts(): Promise<DeviceAccountsReply> {
  return isNative() ? accountsOfTokens() : apiCall<DeviceAccountsReply>('/auth/accounts')
}

/** In the phone shell each account is a token, and the server says whose it is. */
async function accountsOfTokens(): Promise<DeviceAccountsReply> {
  const accounts: DeviceAccount[] = []
  const refused: string[] = []
  for (const token of await deviceTokens()) {
    try {
      const me = await apiCall<MeReply>('/auth/me', {
        headers: { Authorization: `Bearer ${token}` },
      })
      const { user, venueRole, venueName } = me
      accounts.push({ userId: user.id, firstName: user.firstName, venueRole, venueName })
    } catch (error) {
      // Only a refusal condemns a token. After any other failure the account is missing from this
      // list, but its token is kept for the next time.
      if (isAuthError(error)) refused.push(token)
    }
  }
  await changeAccountTokens((tokens) => tokens.filter((token) => !refused.includes(token)))
  const active = nativeToken()
  // Without an active token, or a user to be read from it, this is an empty text.
  return { accounts, activeUserId: (active && tokenUserId(active)) ?? '' }
}
