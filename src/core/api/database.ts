import { openDB, type DBSchema, type IDBPDatabase } from 'idb'
import type { LabelMap } from '../i18n/labelMap'
import { demoDbName } from '../session/demo/demoSession'
import { withTimeout } from '../withTimeout'
import type { OutboxOp } from './outbox'

interface AppDb extends DBSchema {
  /** The last known texts, under "lang:" and the language code. */
  translations: { key: string; value: LabelMap }
  pending_ops: {
    key: string
    value: OutboxOp
    indexes: { venueId: string; createdAt: number }
  }
  /** Kept for devices on which the guests' application shares this database. */
  guest_cache: { key: string; value: unknown }
}

const version = 2

/** Some browsers never say that they can't open a database (ms). */
const patience = 5000
let connection: Promise<IDBPDatabase<AppDb>> | null = null

/** The device's own database. One connection serves the whole page. */
export async function openAppDb(): Promise<IDBPDatabase<AppDb>> {
  connection ??= connect()
  const opening = connection
  try {
    const db = await withTimeout(opening, patience)
    if (!db) throw new Error("The device's database doesn't open")
    return db
  } catch (error) {
    forget(opening)
    throw error
  }
}

function connect() {
  const opening: Promise<IDBPDatabase<AppDb>> = openDB<AppDb>(demoDbName('morenta'), version, {
    upgrade(db, oldVersion) {
      if (oldVersion < 1) {
        db.createObjectStore('translations')
        const writes = db.createObjectStore('pending_ops')
        writes.createIndex('venueId', 'venueId')
        writes.createIndex('createdAt', 'createdAt')
      }
      if (oldVersion < 2) db.createObjectStore('guest_cache')
    },
    blocked(current, wanted) {
      console.warn(`[db] version ${wanted} waits for ${current}: close the other tabs`)
    },
    blocking(_current, _wanted, event) {
      console.warn('[db] another page changes the database: closing this connection')
      ;(event.target as IDBDatabase).close()
      forget(opening)
    },
    terminated: () => forget(opening),
  })
  return opening
}

function forget(closed: typeof connection) {
  if (connection === closed) connection = null
}
