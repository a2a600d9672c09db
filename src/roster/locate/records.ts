/** Where the devices of a colleague are is asked of the devices themselves. */
export interface StaffLocateRequest {
  requestId: string
  /** The venue's own place. */
  venue: { lat: number; lng: number } | null
  /** So long the devices may take. */
  waitSec: number
}

export interface StaffLocateProgress {
  /** More answers may come. */
  open: boolean
  replies: DeviceLocateReply[]
}

/** One device's answer; without a position it says why. */
export interface DeviceLocateReply {
  /** In the phone shell; a browser never tells its position. */
  native: boolean
  model?: string
  /** "windows", "mac", "android", "ios" or another word. */
  platform?: string
  lat?: number
  lng?: number
  /** In metres, from the venue. */
  distanceM?: number
  accuracyM?: number
  error?: 'unsupported' | 'denied' | 'off'
}
