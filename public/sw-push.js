// Shows the notices that the venue sends to a phone or browser, also while the application is closed.

// Only pages of its own can be moved when somebody taps a notice.
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()))

self.addEventListener('push', (event) => {
  let notice = {}
  try {
    notice = event.data?.json() ?? {}
  } catch {
    // A push without readable content still has to show something.
  }
  const { title, body, tag, sticky, url, lang } = notice
  event.waitUntil(
    self.registration.showNotification(title || 'morentaQesh', {
      body: body || '',
      ...(tag ? { tag, renotify: true } : {}),
      ...(sticky ? { requireInteraction: true, vibrate: [220, 90, 220, 90, 420] } : {}),
      icon: '/icons/icon-192.png',
      data: { url: url || '/me' },
      lang: lang || 'pl',
    }),
  )
})

self.addEventListener('notificationclick', (event) => {
  event.notification.close()
  event.waitUntil(openPage(event.notification.data?.url || '/me'))
})

/** Brings the application to the front at this page, or opens it. */
async function openPage(url) {
  const windows = await self.clients.matchAll({ type: 'window', includeUncontrolled: true })
  const open = windows.find((client) => 'focus' in client)
  if (!open) return self.clients.openWindow(url)
  // A window that may not be moved is still the one to look at.
  await open.navigate(url).catch(() => undefined)
  return open.focus()
}
