import { apiCall } from './client'
import { readStored } from '../deviceStorage'
import { openAppDb } from './database'
import { ApiError, outcomeUnknown } from './errors'
import { newIdempotencyKey } from './idempotency'
import { currentServerBase } from './server'

/** A write that waits until the server can be reached. */
export interface OutboxOp {
  /** Its idempotency key: the server performs it once, however often it is sent. */
  key: string
  method: string
  path: string
  body?: unknown
  /** What people read when the server refuses it later. */
  label: string
  /** Where it was done: in another venue it would count for that one. Older writes don't say. */
  venueId: string | null
  /** When the person did it, which is the order in which it is sent again. */
  createdAt: number
  tries: number
  /** The server it is meant for: a practice mark must never reach the real venue. */
  base: string
  /** Who did it: the session of another person must not answer for it. Older writes don't say. */
  userId?: string | null
}

interface QueuedWrite {
  method: string
  body?: unknown
  label: string
  venueId?: string | null
}

export interface EnqueuedWrite extends QueuedWrite {
  path: string
  key?: string
  base?: string
  createdAt?: number
}

export interface RefusedWrite {
  label: string
  error: string
}

export interface ReplayResult {
  sent: number
  rejected: RefusedWrite[]
  /** The replay stopped because the server could not take the next write now. */
  offline: boolean
}

/** The writes of this page that wait for their first answer; a replay leaves them alone. */
const underWay = new Set<string>()

/**
 * Sends a write that must not be lost. True when the server took it, false when it waits on the
 * device; a refusal is thrown.
 */
export function sendOrQueue(path: string, write: QueuedWrite): Promise<boolean> {
  const op = newOp({ ...write, path })
  return keepUntilAnswered([op], () => send(op))
}

/** The same for something that other writes say better once it is late. */
export async function keepUntilAnswered(
  writes: readonly EnqueuedWrite[],
  ask: () => Promise<unknown>,
): Promise<boolean> {
  const ops = writes.map(newOp)
  for (const { key } of ops) underWay.add(key)
  // Not only once no answer has come: the page may be loaded anew before that.
  const stored = Promise.all(ops.map(store))
  // A failure to store matters only to writes that have to wait.
  stored.catch(() => undefined)
  try {
    await ask()
  } catch (error) {
    if (!comesTooSoon(error)) {
      void forget(ops, stored)
      throw error
    }
    for (const { key } of ops) underWay.delete(key)
    // What the device can't keep is not done, and the reason that helps people is the server's.
    await stored.catch(() => Promise.reject(error))
    return false
  }
  void forget(ops, stored)
  return true
}

/** What the server has answered needs no keeping. */
async function forget(ops: readonly OutboxOp[], stored: Promise<unknown>) {
  await stored.catch(() => undefined)
  for (const { key } of ops) {
    await removePendingWrite(key)
    underWay.delete(key)
  }
}

export async function enqueueWrite(write: EnqueuedWrite): Promise<OutboxOp> {
  const op = newOp(write)
  await store(op)
  return op
}

function newOp(write: EnqueuedWrite): OutboxOp {
  const {
    key = newIdempotencyKey(),
    base = currentServerBase(),
    venueId = readStored('activeVenueId'),
    createdAt = Date.now(),
  } = write
  const userId = readStored('userID')
  const op: OutboxOp = { ...write, key, base, userId, venueId, createdAt, tries: 0 }
  // As it will travel: the database takes no reactive objects.
  if (op.body !== undefined) op.body = JSON.parse(JSON.stringify(op.body)) as unknown
  return op
}

async function store(op: OutboxOp) {
  const db = await openAppDb()
  await db.put('pending_ops', op, op.key)
}

/** What whoever is signed in did in this venue and waits for the server in use, oldest first. */
export async function listPendingWrites(): Promise<OutboxOp[]> {
  try {
    const db = await openAppDb()
    const all = await db.getAllFromIndex('pending_ops', 'createdAt')
    return all.filter((op) => mayGoNow(op) && !underWay.has(op.key))
  } catch {
    return []
  }
}

function mayGoNow({ base, userId, venueId }: OutboxOp): boolean {
  return (
    base === currentServerBase() &&
    (!userId || userId === readStored('userID')) &&
    (!venueId || venueId === readStored('activeVenueId'))
  )
}

export async function countPendingWrites(): Promise<number> {
  return (await listPendingWrites()).length
}

export async function removePendingWrite(key: string): Promise<void> {
  try {
    const db = await openAppDb()
    await db.delete('pending_ops', key)
  } catch {
    // It is sent once more under the same key, which changes nothing.
  }
}

/** Sends the waiting writes again in their order, until one cannot be taken now. */
export async function drainOutbox(): Promise<ReplayResult> {
  const result: ReplayResult = { sent: 0, rejected: [], offline: false }
  for (const op of await listPendingWrites()) {
    // Training may have begun meanwhile, or somebody else have taken over.
    if (!mayGoNow(op)) break
    try {
      await send(op)
      result.sent++
    } catch (error) {
      const isRefusal = error instanceof ApiError && !comesTooSoon(error)
      // Nor is it one that nobody is signed in now.
      if (!isRefusal || error.statusCode === 401) return { ...result, offline: true }
      result.rejected.push({ label: op.label, error: error.message })
    }
    await removePendingWrite(op.key)
  }
  return result
}

function send({ key, method, path, body }: OutboxOp) {
  return apiCall(path, { method, body, headers: { 'Idempotency-Key': key } })
}

/** The server may take it later: now it is silent, still at work on it, or asked too much at once. */
function comesTooSoon(error: unknown): boolean {
  return outcomeUnknown(error) || (error instanceof ApiError && error.statusCode === 429)
}
