/*
 * Plays a venue's router, to which owners add networks for backup internet. One Router object per
 * venue holds the networks and a possible error, and stateOfRouter turns it into what the pages
 * see. Both changing endpoints first pass checkChangeable, then replace the list of networks and
 * answer with the new state. The simulation at the end sets the error that the others react to.
 */
import type {
  AddedBackupWifi,
  BackupWifiCheck,
  BackupWifiState,
} from '../../src/venue/hardware/backupInternet/records.ts'
import { Refusal, type Endpoint } from '../server/endpoint.ts'
import { sim, type Simulation } from '../server/simulation.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { owners } from './rights.ts'
import { settingsOf } from './settings.ts'
import { workingDayOf } from './workingDay.ts'

interface Router {
  networks: BackupWifiState['networks']
  /** "none": the venue has no router. */
  error?: string
}

/**
 * The list starts with the venue's own Wi-Fi, marked as main so that it can't be removed. An empty
 * name in the settings falls back to the venue's name.
 */
const routerOf = stateOf((venue: Venue): Router => ({
  networks: [{ ssid: settingsOf(venue).wifiSsid || venue.name, main: true }],
}))

/**
 * While there is an error, the networks are hidden but stay in the Router, so they show again once
 * it is cleared.
 */
function stateOfRouter(venue: Venue): BackupWifiState {
  const { networks, error } = routerOf(venue)
  if (error === 'none') return { router: false, networks: [] }
  if (error) return { router: true, error, networks: [] }
  return { router: true, networks, locked: workingDayOf(venue).open }
}

/**
 * The router has to be checked first: for "none" the state carries no error, so the second check
 * would let it pass. Any other error goes out unchanged as the refusal's code.
 */
function checkChangeable(venue: Venue) {
  const { router, error, locked } = stateOfRouter(venue)
  if (!router) throw new Refusal(409, 'ROUTER_NONE')
  if (error) throw new Refusal(409, error)
  if (locked) throw new Refusal(409, 'ROUTER_WIFI_VENUE_OPEN')
}

/** What the router hears when it tries the network; what it can't use it doesn't keep. */
function tryNetwork(ssid: string, key: string): BackupWifiCheck {
  // The outcome depends on the input alone, and the first match wins: 'Telefon' with this key
  // reports the key. At nine characters the key is long enough to get past the endpoint's length
  // check.
  if (key === 'wrong-key') return { result: 'key', ssid }
  if (ssid.endsWith('5G')) return { result: 'dfs', ssid, channel: 100 }
  if (ssid === 'Telefon') return { result: 'not-found', ssid, similar: 'Telefon Olgi' }
  return { result: 'ok', ssid }
}

export const backupWifiEndpoints: Endpoint[] = [
  owners('GET', '/venue/router/backup-wifi', ({ venue }) => stateOfRouter(venue)),

  owners<{ ssid?: unknown; key?: unknown }>('POST', '/venue/router/backup-wifi', (call) => {
    const { venue, body } = call
    checkChangeable(venue)
    const ssid = typeof body.ssid === 'string' ? body.ssid : ''
    const key = typeof body.key === 'string' ? body.key : ''
    // Input that is no string has become empty and is refused here. Trimming serves this check
    // alone; the name is kept with its spaces.
    if (!ssid.trim() || ssid.length > 32) throw new Refusal(400, 'ROUTER_WIFI_SSID_INVALID')
    if (key.length < 8 || key.length > 63) throw new Refusal(400, 'ROUTER_WIFI_KEY_INVALID')
    const check = tryNetwork(ssid, key)
    const router = routerOf(venue)
    // Adding a known name again still runs the check and reports it, but makes no second entry.
    const isNew = !router.networks.some((network) => network.ssid === ssid)
    // A network that isn't found is kept as well; one with a wrong key or a 'dfs' result is not.
    if (isNew && (check.result === 'ok' || check.result === 'not-found')) {
      router.networks = [...router.networks, { ssid }]
    }
    return { ...stateOfRouter(venue), check } satisfies AddedBackupWifi
  }),

  owners<{ ssid?: unknown }>('POST', '/venue/router/backup-wifi/remove', ({ venue, body }) => {
    checkChangeable(venue)
    const router = routerOf(venue)
    const network = router.networks.find(({ ssid }) => ssid === body.ssid)
    if (network?.main) throw new Refusal(409, 'ROUTER_WIFI_MAIN')
    // For an unknown name, network is undefined and nothing is filtered out, so removing twice
    // gives the same answer as removing once.
    router.networks = router.networks.filter((one) => one !== network)
    return stateOfRouter(venue)
  }),
]

export const routerSimulations: Simulation[] = [
  /** It can't be reached, for instance; "none": the venue has no router. */
  sim<{ error?: string }>('/router', ({ venue, body }) => {
    // A call without an error clears the last one.
    routerOf(venue).error = body.error
  }),
]
