/** What the server announces on the live stream, and the client's own `reconnected`. */
export type LiveEventType =
  /** The stream is open again, or a new working day has begun: what is shown may be old. */
  | 'reconnected'
  /** An order line changed. */
  | 'order.changed'
  /** A table session changed. */
  | 'session.changed'
  /** Takeout or delivery orders changed. */
  | 'takeout.changed'
  /** A takeout order is ready. */
  | 'takeout.ready'
  /** A takeout order was cancelled. */
  | 'takeout.cancelled'
  /** A dish is ready to carry. */
  | 'food.ready'
  /** A guest calls the waiter. */
  | 'guest.call'
  /** A guest asks for the bill. */
  | 'guest.bill'
  /** A guest paid in the guest app. */
  | 'guest.paid'
  /** A guest arrived at a table. */
  | 'guest.arrived'
  /** A guest joined a table session by the guest app. */
  | 'guest.joined'
  /** A guest ordered far more than the table seats. */
  | 'order.bulk'
  /** Guests' requests to the waiter changed. */
  | 'request.changed'
  /** Table states changed. */
  | 'table.state.changed'
  /** A message was added to a line's chat. */
  | 'chat.changed'
  /** A guest's chat message needs staff. */
  | 'chat.escalated'
  /** A new booking. */
  | 'reservation.created'
  /** A last-minute booking holds a table. */
  | 'reservation.held'
  /** A booking starts soon: put the sign on its table. */
  | 'reservation.sign'
  /** A booking was cancelled. */
  | 'reservation.cancelled'
  /** A booking changed (moved to another table). */
  | 'reservation.changed'
  /** A booking is near and its table is occupied. */
  | 'reservation.conflict'
  /** A booked guest has not arrived. */
  | 'reservation.noshow'
  /** A guest sits at a reserved table unconfirmed. */
  | 'reservation.unverified'
  /** The day was opened or closed, or staff presence changed. */
  | 'presence.changed'
  /** The day's roster changed. */
  | 'roster.changed'
  /** The roster still needs attention. */
  | 'roster.reminder'
  /** The schedule changed. */
  | 'schedule.changed'
  /** A staff message was sent. */
  | 'staff.message'
  /** A staff message was read. */
  | 'staff.message.ack'
  /** A staff message was withdrawn. */
  | 'staff.message.retract'
  /** A wake alert for some users. */
  | 'staff.wake'
  /** A manager asks devices for their position. */
  | 'staff.locate'
  /** The menu changed. */
  | 'menu.changed'
  /** Stock quantities changed. */
  | 'stock.changed'
  /** A write-off was saved. */
  | 'writeoff.created'
  /** Supplier purchase orders changed. */
  | 'orders.changed'
  /** The shopping list changed. */
  | 'shopping.changed'
  /** Stock transfers changed. */
  | 'transfers.changed'
  /** An approved stocktake showed a large shortage. */
  | 'stocktake.variance.alert'
  /** Menu items fell to critical portions. */
  | 'restock.critical'
  /** A restock decision is waiting. */
  | 'restock.decide'
  /** A restock decision was taken. */
  | 'restock.decided'
  /** The preparation plan changed. */
  | 'prep.changed'
  /** The buffet board changed. */
  | 'buffet.changed'
  /** A buffet plan was released or changed. */
  | 'buffet.plan'
  /** Guests or time of a released service changed. */
  | 'buffet.plan.changed'
  /** A service's plan still needs action. */
  | 'buffet.plan.reminder'
  /** Buffet dishes are ready to carry. */
  | 'buffet.ready'
  /** A buffet refill was asked for or handled. */
  | 'buffet.refill'
  /** Stock is short for buffet production. */
  | 'buffet.shortfall'
  /** A delivery has no courier. */
  | 'delivery.unclaimed'
  /** A receipt did not print. */
  | 'fiscal.receipt_failed'
  /** A failed receipt printed after all. */
  | 'fiscal.receipt_recovered'
  /** The count of receipts waiting to print changed. */
  | 'fiscal.pending_changed'
  /** Emergency mode (backup till) was switched. */
  | 'fiscal.emergency'
  /** E-invoices changed. */
  | 'invoice.changed'
  /** The opening hours changed. */
  | 'hours.changed'
  /** A support session for the venue started. */
  | 'support.started'
  /** A support session's following of the screen changed. */
  | 'support.follow'
  /** A support session ended. */
  | 'support.ended'
  /** The venue's support request changed. */
  | 'support.request'
