/** A tablet on the venue's wall that shows guests the code they order by. */
export interface Kiosk {
  id: string
  /** Where it hangs. */
  name: string
  isActive: boolean
  /** Lets one tablet be this kiosk. */
  pairKey: string
  /** Null until the tablet has reached the server for the first time. */
  lastSeenAt: string | null
}
