import { ref, shallowRef } from 'vue'
import { beforeHandover } from '../session/handover'
import { countPendingWrites, drainOutbox, type RefusedWrite, type ReplayResult } from './outbox'

const retryEvery = 30_000
const refusalsKept = 10

const syncQueueWaiting = ref(0)
const syncQueueRunning = ref(false)
export const syncQueueRejected = shallowRef<RefusedWrite[]>([])

let timer: ReturnType<typeof setInterval> | undefined
let replay: Promise<ReplayResult> | undefined
let stopHandovers = () => {}

async function refreshCount() {
  syncQueueWaiting.value = await countPendingWrites()
}

async function drain(): Promise<ReplayResult | undefined> {
  if (replay) return undefined
  replay = sendWaiting()
  return replay
}

async function sendWaiting(): Promise<ReplayResult> {
  syncQueueRunning.value = true
  try {
    const result = await drainOutbox()
    // Screens look again at what was refused: each new list costs them a read.
    if (result.rejected.length) {
      const refused = [...syncQueueRejected.value, ...result.rejected]
      syncQueueRejected.value = refused.slice(-refusalsKept)
    }
    await refreshCount()
    return result
  } finally {
    syncQueueRunning.value = false
    replay = undefined
  }
}

/** Nobody else may send it, so it would wait until whoever did it works on this device again. */
async function drainBeforeHandover() {
  await replay
  if (syncQueueWaiting.value > 0) await drain()
}

function drainNow() {
  void drain()
}

function start() {
  stop()
  drainNow()
  addEventListener('online', drainNow)
  stopHandovers = beforeHandover(drainBeforeHandover)
  timer = setInterval(() => {
    if (syncQueueWaiting.value > 0) drainNow()
  }, retryEvery)
}

function stop() {
  clearInterval(timer)
  removeEventListener('online', drainNow)
  stopHandovers()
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
