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

/** Runs the handler whenever somebody comes back to the application. */
export function onReturn(handler: () => unknown) {
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden) handler()
  })
  if (!isNative()) return
  void ignoringFailure(async () => {
    const { App } = await import('@capacitor/app')
    await App.addListener('appStateChange', ({ isActive }) => isActive && handler())
  })
}

/** The application works without what the shell's plug-ins add. */
export async function ignoringFailure(call: () => Promise<unknown>) {
  try {
    await call()
  } catch {
    // An older shell lacks some of them.
  }
}
