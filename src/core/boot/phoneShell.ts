import { isNative } from '../api/device'

/** Makes room for the phone's own status bar, which lies over the page. */
export function dressForPhone() {
  if (!isNative()) return
  document.documentElement.classList.add('is-native')
  const scrim = document.createElement('div')
  scrim.className = 'native-statusbar-scrim'
  document.body.append(scrim)
  void ignoringFailure(async () => {
    const { StatusBar, Style } = await import('@capacitor/status-bar')
    await StatusBar.setStyle({ style: Style.Light })
  })
}

/** Without this word the shell takes a fresh bundle for broken and goes back to the one before. */
export function confirmUpdate() {
  if (!isNative()) return
  void ignoringFailure(async () => {
    const { CapacitorUpdater } = await import('@capgo/capacitor-updater')
    await CapacitorUpdater.notifyAppReady()
  })
}

/** Runs the handler whenever somebody comes back to the application, until the returned call. */
export function onReturn(handler: () => unknown): () => void {
  const end = new AbortController()
  const { signal } = end
  document.addEventListener('visibilitychange', () => document.hidden || handler(), { signal })
  if (isNative()) {
    void ignoringFailure(async () => {
      const { App } = await import('@capacitor/app')
      await App.addListener('appStateChange', ({ isActive }) => {
        if (isActive && !signal.aborted) handler()
      })
    })
  }
  return () => end.abort()
}

/** The application works without what the shell's plug-ins add. */
export async function ignoringFailure(call: () => Promise<unknown>) {
  try {
    await call()
  } catch {
    // An older shell lacks some of them.
  }
}
