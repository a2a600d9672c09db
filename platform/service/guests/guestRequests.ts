/*
 * Lists the venue's guest requests and drops one when it is done; an unknown id removes nothing
 * and is still announced as a change.
 */
import { staff, type Endpoint } from '../../server/endpoint.ts'
import { serviceOf } from '../service.ts'

/** What guests ask for beside food. */
export const guestRequestEndpoints: Endpoint[] = [
  staff('GET', '/guest-requests', ({ venue }) => serviceOf(venue).requests),

  staff('PATCH', '/guest-requests/:id/done', ({ venue, params, publish }) => {
    const service = serviceOf(venue)
    service.requests = service.requests.filter(({ id }) => id !== params.id)
    publish('request.changed')
  }),
]
