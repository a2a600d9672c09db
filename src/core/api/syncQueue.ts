import { ref, shallowRef } from 'vue'
import { countPendingWrites, drainOutbox, type RefusedWrite, type ReplayResult } from './outbox'

const retryEvery = 30_000
const refusalsKept = 10

const syncQueueWaiting = ref(0)
const syncQueueRunning = ref(false)
export const syncQueueRejected = shallowRef<RefusedWrite[]>([])

let timer: ReturnType<typeof setInterval> | undefined

async function refreshCount() {
  syncQueueWaiting.value = await countPendingWrites()
}

async function drain(): Promise<ReplayResult | undefined> {
  if (syncQueueRunning.value) return undefined
  syncQueueRunning.value = true
  try {
    const result = await drainOutbox()
    const refused = [...syncQueueRejected.value, ...result.rejected]
    syncQueueRejected.value = refused.slice(-refusalsKept)
    await refreshCount()
    return result
  } finally {
    syncQueueRunning.value = false
  }
}

function drainNow() {
  void drain()
}

function start() {
  stop()
  drainNow()
  addEventListener('online', drainNow)
  timer = setInterval(() => {
    if (syncQueueWaiting.value > 0) drainNow()
  }, retryEvery)
}

function stop() {
  clearInterval(timer)
  removeEventListener('online', drainNow)
}

/** The writes that wait on this device, and their replay. One queue serves the whole page. */
export function useSyncQueue() {
  return {
    waiting: syncQueueWaiting,
    running: syncQueueRunning,
    rejected: syncQueueRejected,
    drain,
    refreshCount,
    start,
    stop,
  }
}
