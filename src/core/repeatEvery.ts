import { onScopeDispose } from 'vue'

/** Does it again and again while the component is there, for the first time after `ms`. */
export function repeatEvery(ms: number, work: () => unknown) {
  const timer = setInterval(work, ms)
  onScopeDispose(() => clearInterval(timer))
}
