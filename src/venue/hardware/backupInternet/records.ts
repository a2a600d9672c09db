/** What the venue's router falls back on when its own internet fails. */
export interface BackupWifiState {
  /** The venue has a router of the platform's. */
  router?: boolean
  /** Why the networks can't be read now. */
  error?: string
  networks: {
    ssid: string
    /** The venue's own, which stays. */
    main?: boolean
  }[]
  /** Guests are served: a break in the network would hold up their receipts. */
  locked?: boolean
}

/** What came of it when the router tried a new network. */
export interface BackupWifiCheck {
  /** Kept for "ok" and "not-found" only. "dfs": it sends on a channel that the router can't use. */
  result: 'ok' | 'key' | 'dfs' | 'not-found' | 'failed'
  ssid: string
  channel?: number
  /** A network in reach with nearly this name. */
  similar?: string
}

export interface AddedBackupWifi extends BackupWifiState {
  check?: BackupWifiCheck
}
