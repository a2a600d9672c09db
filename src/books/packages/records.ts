/** One month for the accountant, or all that the venue has. */
export type PackageKind = 'monthly' | 'archive'

/** Who gets a package by mail: the accountant, or whoever asks for it. */
export type PackageReceiver = 'accountant' | 'me'

/** A locked file with the venue's own data. */
export interface DataExport {
  id: string
  kind: PackageKind
  /** YYYY-MM; null for the archive. */
  period: string | null
  status: 'queued' | 'running' | 'ready' | 'failed' | 'expired'
  createdAt: string
  bytes: number | null
  /** Nobody asked for it: it goes to the accountant every month. */
  auto: boolean
  /** The last time it was sent by mail. */
  sentTo: string | null
  sentAt: string | null
  /** Why it couldn't be made, in the server's words. */
  error: string | null
  /** The address that a mail with it didn't reach. */
  sendFailedTo: string | null
  fileName: string | null
}

export interface DataExportSettings {
  accountantEmail: string | null
  autoMonthly: boolean
  /** What opens the files: the company's tax number, the venue's code, or its name. */
  passwordKind: 'nip' | 'code' | 'name'
  /** The password itself. */
  passwordHint: string | null
  /** The month that the accountant got last, as YYYY-MM. */
  lastSentPeriod: string | null
}
