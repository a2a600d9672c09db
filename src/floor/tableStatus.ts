import {
  mdiAccountClock,
  mdiAccountGroup,
  mdiAccountQuestion,
  mdiBookmark,
  mdiBroom,
  mdiCashClock,
  mdiClockOutline,
  mdiCreditCardOff,
  mdiHandWave,
  mdiReceiptText,
} from '@mdi/js'
import type { LabelKey } from '@/core/i18n/labels'
import type { TableStatus } from './records'

interface TableStatusLook {
  label: LabelKey
  /** Tells the state where its colour can't: in the sun, or to eyes that see few colours. */
  icon?: string
}

/** How a table's state is named and marked; its colours stand in tableStatus.css. */
export const tableStatusLooks: Record<TableStatus, TableStatusLook> = {
  free: { label: 'STATUS_FREE' },
  soon: { label: 'STATUS_SOON', icon: mdiClockOutline },
  reserved: { label: 'STATUS_RESERVED', icon: mdiBookmark },
  seated: { label: 'STATUS_SEATED', icon: mdiAccountGroup },
  seated_soon: { label: 'STATUS_SEATED_SOON', icon: mdiAccountClock },
  call: { label: 'STATUS_CALL', icon: mdiHandWave },
  payment: { label: 'STATUS_PAYMENT', icon: mdiCashClock },
  receipt_out: { label: 'BILL_RECEIPT_OUT', icon: mdiReceiptText },
  pay_failed: { label: 'STATUS_PAY_FAILED', icon: mdiCreditCardOff },
  pending: { label: 'STATUS_UNVERIFIED', icon: mdiAccountQuestion },
  cleanup: { label: 'STATUS_CLEANUP', icon: mdiBroom },
}
