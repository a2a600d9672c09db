import { channelEndpoints } from './channels.ts'

export const venueEndpoints = [...channelEndpoints]
