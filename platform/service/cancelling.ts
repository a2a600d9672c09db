/*
 * Cancels single lines or a whole session, asking the stations first when a waiter wants to stop
 * something on the stove. A question marks its lines as pending and ties them together by one
 * shared request object. Each station's approval covers its own lines, and the last one carries
 * out the cancelling; a single no drops the question for all. Both ways end in `cancelLines`,
 * which settles blame, reason, stock and history, and a write-off may follow it.
 */
import { isOpenLine, lineValue } from '../../src/waiter/orderLines.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { goodsIn } from '../stock/goods.ts'
import { stockChanged, useGoodsOf } from '../stock/stockChanges.ts'
import { fileWriteOff, goodsCost, stationName } from '../stock/writeOffs.ts'
import { checkNotBeingPaid } from './payment/blikPayments.ts'
import { dishNames, linesChanged, record, sessionChanged, type Change } from './changes.ts'
import type { CancelRequest, SessionLine, TableSession } from './records.ts'
import { findLine, linesOf, runningSession } from './service.ts'
import { placeOf } from './tables/places.ts'

/** The lines that the stations were asked about in one question. */
function askedTogether(session: TableSession, { cancelRequest }: SessionLine): SessionLine[] {
  if (!cancelRequest) return []
  // Compared by identity: two questions with equal contents stay separate.
  return linesOf(session, undefined, (line) => line.cancelRequest === cancelRequest)
}

/** The question is settled. */
function dropCancelRequest(lines: readonly SessionLine[]) {
  for (const line of lines) {
    line.cancelState = undefined
    line.cancelRequest = undefined
  }
}

/** Whoever makes a dish after all has said no: its party isn't cancelled either. */
export function refuseCancelling(session: TableSession, lines: readonly SessionLine[]) {
  // The first line clears its whole question, so later lines of the same one find no request and
  // change nothing.
  for (const line of lines) dropCancelRequest(askedTogether(session, line))
}

/** Nobody pays for it: whose doing that was, and whether there is anything left to sell. */
function giveUp(line: SessionLine, by: CancelRequest['by'], lostGoods: boolean) {
  Object.assign(line, { lostGoods, cancelledBy: by?.firstName, cancelledById: by?.id })
}

/**
 * Cancels at once, without checking payment or asking anybody; callers do that first. A line's own
 * request tells who asked and why, unless a reason is passed in.
 */
export function cancelLines(
  change: Change,
  session: TableSession,
  lines: readonly SessionLine[],
  reason?: string,
) {
  // What is on the stove or at the pass has its goods in it already.
  const begun = lines.filter(({ status }) => status === 'preparing' || status === 'ready')
  for (const line of lines) {
    // A served, preparing or ready line has lost its goods; a line in another status has not.
    // `begun` was gathered before the loop because the statuses are overwritten here.
    const isLost = line.status === 'served' || begun.includes(line)
    giveUp(line, line.cancelRequest?.by ?? change.user, isLost)
    line.status = 'cancelled'
    line.cancelReason = reason ?? line.cancelRequest?.reason
  }
  // Must follow the loop, which still reads the asker and the reason from the request.
  dropCancelRequest(lines)
  if (lines.length) record(change, session, 'item_cancelled', { detail: dishNames(lines) })
  linesChanged(change, session)
  useGoodsOf(change, begun)
  stockChanged(change)
}

/** A dish that was made for nothing: its goods are off the stock by now. */
export function writeOffLine(change: Change, line: SessionLine, stockDeducted: boolean) {
  // Call this after `cancelLines`, which sets the reason and the person used here and may set
  // `lostGoods` to true again.
  const { name, qty: quantity, stationId, cancelReason: comment = '' } = line
  line.lostGoods = false
  fileWriteOff(
    change,
    {
      type: 'waste',
      name,
      quantity,
      unit: 'szt',
      stockDeducted,
      costValue: goodsCost(change.venue, goodsIn(change.venue, [line])),
      saleValue: lineValue(line),
      comment,
      stationName: stationName(change.venue, stationId),
    },
    line.cancelledBy,
  )
}

/** The guests leave without paying anything, and the table is free at once. */
export function cancelSession(change: Change, session: TableSession, reason?: string) {
  // Read first, since `cancelLines` drops the requests. After an approval, this names whoever
  // asked rather than the cook who agreed.
  const asker = session.lines.find(({ cancelRequest }) => cancelRequest)?.cancelRequest?.by
  // What they have had stays served.
  for (const line of linesOf(session, undefined, ({ status }) => status === 'served')) {
    giveUp(line, asker ?? change.user, true)
  }
  // Served lines are not cancelled here, only marked as given up above.
  cancelLines(change, session, linesOf(session, undefined, isOpenLine), reason)
  session.satAt = placeOf(change.venue, session)
  session.status = 'cancelled'
  session.callsWaiter = false
  session.asksForBill = false
  record(change, session, 'guest_left', { detail: reason })
  sessionChanged(change, session)
}

/** Asks the cooks: what is on the stove is theirs to give up. */
function askStations(
  change: Change,
  session: TableSession,
  lines: readonly SessionLine[],
  request: Omit<CancelRequest, 'by'>,
) {
  const { user } = change
  const by = user && { id: user.id, firstName: user.firstName }
  // One object for all lines, not a copy for each: `askedTogether` finds the party by it.
  const cancelRequest = { ...request, by }
  for (const line of lines) {
    line.cancelState = 'pending'
    line.cancelRequest = cancelRequest
  }
  linesChanged(change, session)
  return { pending: true }
}

interface CancelBody {
  reason?: string
  asWaste?: boolean
}

export const cancellingEndpoints: Endpoint[] = [
  staff<CancelBody>('PATCH', '/station/items/:id/cancel', (call) => {
    const { session, line } = findLine(call.venue, call.params.id)
    const { reason, asWaste } = call.body
    if (line.paidAt) throw new Refusal(409, 'ORDER_LINE_PAID')
    // Repeating the request changes nothing and records nothing twice.
    if (line.status === 'cancelled') return { pending: false }
    checkNotBeingPaid(call.venue, [line])
    // Only a waiter says whether it is waste; a station that cancels has nobody to ask.
    const byStation = asWaste === undefined
    // A preparing line with `asWaste` false still asks the station; with it left out, the line is
    // cancelled at once.
    if (line.status === 'preparing' && !byStation) {
      return askStations(call, session, [line], { scope: 'item', reason, asWaste })
    }
    // Taken before `cancelLines` makes the status 'cancelled', which would turn this true for a
    // served line too.
    const stockDeducted = line.status !== 'served'
    cancelLines(call, session, [line], reason)
    if (asWaste) writeOffLine(call, line, stockDeducted)
    return { pending: false }
  }),

  staff<{ approve?: boolean }>('PATCH', '/station/items/:id/cancel-decision', (call) => {
    const { session, line } = findLine(call.venue, call.params.id)
    const { cancelRequest } = line
    if (!cancelRequest) return { waiting: 0 }
    // Kept in a variable because the cancelling below removes the requests by which these lines
    // are found.
    const request = askedTogether(session, line)
    if (!call.body.approve) {
      refuseCancelling(session, [line])
      linesChanged(call, session)
      return { waiting: 0 }
    }
    // One answer speaks for the whole station. With two lines at one station and one at another,
    // approving either of the two leaves one line open and returns `waiting: 1`.
    for (const one of request) {
      if (one.stationId === line.stationId) one.cancelState = 'approved'
    }
    const open = request.filter(({ cancelState }) => cancelState === 'pending')
    if (open.length) linesChanged(call, session)
    else if (cancelRequest.scope === 'session') cancelSession(call, session, cancelRequest.reason)
    else {
      cancelLines(call, session, request)
      if (cancelRequest.asWaste) for (const one of request) writeOffLine(call, one, true)
    }
    // Counts stations, not lines: three open lines at one station make 1.
    return { waiting: new Set(open.map(({ stationId }) => stationId)).size }
  }),

  staff<CancelBody>('PATCH', '/sessions/:id/cancel', (call) => {
    const session = runningSession(call.venue, call.params.id)
    // A reason of blanks counts as none, and is then refused if anything was ordered.
    const reason = call.body.reason?.trim() || undefined
    // A single paid line blocks cancelling the whole session.
    if (session.lines.some(({ paidAt }) => paidAt)) throw new Refusal(409, 'ORDER_LINE_PAID')
    if (session.lines.length && !reason) throw new Refusal(400, 'CANCEL_REASON_REQUIRED')
    checkNotBeingPaid(call.venue, session.lines)
    const cooking = linesOf(session, undefined, ({ status }) => status === 'preparing')
    // Nothing is cancelled yet, not even lines that no cook has begun; they go once each asked
    // station has approved.
    if (cooking.length) return askStations(call, session, cooking, { scope: 'session', reason })
    cancelSession(call, session, reason)
    return { pending: false }
  }),
]
