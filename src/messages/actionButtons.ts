/*
 * Turns the action of a message into the buttons that answer it. The kind picks a builder from a
 * table, and the builder puts the id, and sometimes sub, into request paths, pages or a phone
 * number. Nothing is sent from here: useMessageAnswer carries out a pressed button, first its
 * request, then the confirmation, then the page.
 */
import type { LabelKey } from '@/core/i18n/labels'
import type { MessageAction } from './records'

/** A button that answers a message: by a request, on another screen or by telephone. */
export interface MessageActionButton {
  /**
   * Held in running by useMessageAnswer while the button works. An empty running means idle there,
   * so a key must not be empty.
   */
  key: string
  label: LabelKey
  /** Path of the request that it sends. */
  api?: string
  /** Page that it opens. */
  go?: string
  tel?: string
  /** The message is read as soon as the request has succeeded. */
  ack?: boolean
  /** What is said once it is done. */
  done?: LabelKey
  primary?: boolean
}

export function actionButtons(action: MessageAction | null): MessageActionButton[] {
  // No action, or a kind without a builder, gives an empty list, so a message of a new kind can
  // still be shown, just without answers.
  return (action && buttonsOf[action.kind]?.(action)) ?? []
}

/**
 * Anchored at both ends: 2027-01-08 passes, while week-2 or a day with a time behind it does not.
 */
const isDay = /^\d{4}-\d{2}-\d{2}$/

const buttonsOf: Partial<Record<string, (action: MessageAction) => MessageActionButton[]>> = {
  offer: ({ id, sub }) => {
    const decline = `/schedule/me/offers/${id}/decline`
    const take = `/schedule/me/offers/${id}/take`
    if (sub === 'swap') {
      return [
        { key: 'no', label: 'MSG_ACT_NO', api: decline },
        {
          key: 'yes',
          label: 'MSG_ACT_AGREE',
          api: take,
          done: 'MSG_ACT_TO_MANAGER',
          primary: true,
        },
      ]
    }
    // Somebody's cover needs no manager any more.
    const done = sub === 'cover' ? 'ME_TAKEN_OK' : 'MSG_ACT_TO_MANAGER'
    // The same two requests as for a swap, under other labels. With sub "cover" the closing text
    // is ME_TAKEN_OK, with any other value or none it is MSG_ACT_TO_MANAGER.
    return [
      { key: 'no', label: 'ME_DECLINE', api: decline },
      { key: 'yes', label: 'ME_TAKE', api: take, done, primary: true },
    ]
  },

  absence: ({ id }) => [
    { key: 'find', label: 'SCHED_FIND_SUB', go: `/schedule?absence=${id}` },
    { key: 'ack', label: 'SCHED_ABS_ACK_BTN', api: `/schedule/absences/${id}/ack`, primary: true },
  ],

  approve: ({ id }) => [
    {
      key: 'reject',
      label: 'SCHED_REJECT',
      api: `/schedule/offers/${id}/reject`,
      done: 'SCHED_REJECTED_OK',
    },
    {
      key: 'approve',
      label: 'SCHED_APPROVE',
      api: `/schedule/offers/${id}/approve`,
      done: 'SCHED_APPROVED_OK',
      primary: true,
    },
  ],

  avail: () => [{ key: 'fill', label: 'MSG_ACT_FILL', go: '/me?avail=1', primary: true }],

  pub: () => [{ key: 'see', label: 'MSG_ACT_SEE', go: '/me', primary: true }],

  reserve: ({ id }) => [
    {
      key: 'reserve',
      label: 'ME_TAKE',
      api: `/schedule/shifts/${id}/reserve`,
      done: 'ME_TAKEN_OK',
      primary: true,
    },
  ],

  // An id that is no day must not reach the query, so the schedule then opens without one.
  sched: ({ id }) => [
    {
      key: 'sched',
      label: 'MSG_ACT_SCHEDULE',
      go: isDay.test(id) ? `/schedule?day=${id}` : '/schedule',
      primary: true,
    },
  ],

  // With sub "600100200" there are three buttons; null or an empty sub spreads an empty list and
  // leaves two, so no call button lacks a number.
  late: ({ id, sub }) => [
    { key: 'nocome', label: 'MSG_ACT_NOT_COMING', go: `/manager/roster?notHere=${id}` },
    ...(sub ? [{ key: 'call', label: 'MSG_ACT_CALL', tel: sub } as const] : []),
    {
      key: 'here',
      label: 'MSG_ACT_ARRIVED',
      api: `/worktime/arrived/${id}`,
      ack: true,
      done: 'WD_ARRIVED_OK',
      primary: true,
    },
  ],

  noshow: ({ id }) => [
    {
      key: 'absent',
      label: 'MSG_ACT_MARK_ABSENT',
      api: `/schedule/no-show/${id}/absent`,
      ack: true,
      done: 'SCHED_NOSHOW_MARKED',
    },
  ],

  staff: () => [{ key: 'staff', label: 'STAFF_TITLE', go: '/admin/staff', primary: true }],
}
