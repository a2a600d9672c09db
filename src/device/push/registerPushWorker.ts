/** The worker that shows notices while the application is closed; a browser needs it only once. */
export async function registerPushWorker(): Promise<ServiceWorkerRegistration> {
  const scope = '/'
  const existing = await navigator.serviceWorker.getRegistration(scope)
  return existing ?? (await navigator.serviceWorker.register('/sw-push.js', { scope }))
}
