// Browsers that still hold a worker under this address fetch this one in its place: it takes the old
// registration and every cache away, so that they get the application as it is now.

self.addEventListener('install', () => self.skipWaiting())

self.addEventListener('activate', (event) => event.waitUntil(removeItself()))

async function removeItself() {
  const windows = await self.clients.matchAll({ type: 'window' })
  await self.registration.unregister()
  await Promise.all(windows.map((client) => client.navigate(client.url).catch(() => undefined)))
  const names = await caches.keys()
  await Promise.all(names.map((name) => caches.delete(name)))
}
