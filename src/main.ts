import 'vuetify/styles/core'
import './styles/index.css'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { loadRouteLocation } from 'vue-router'
import App from './App.vue'
import { isNative } from './core/api/device'
import { followKitLanguage } from './core/boot/kitLanguage'
import { installMotion } from './core/motion/installMotion'
import { afterFirstScreen, beginFirstScreen } from './core/boot/firstScreen'
import { catchPageErrors } from './core/boot/pageError'
import { installPageTransitions } from './core/motion/pageMove'
import { confirmUpdate, dressForPhone } from './core/boot/phoneShell'
import { replaceOnTap } from './core/boot/replaceOnTap'
import { restoreSession } from './core/boot/restoreSession'
import { guardStalePages } from './core/boot/stalePages'
import { loadStaffGround } from './core/boot/staffGround'
import { uiKit } from './core/look/uiKit'
import { followNewDay } from './core/live/followNewDay'
import { installLiveStream } from './core/live/installLiveStream'
import { installServerMonitor } from './core/live/serverMonitor'
import { useAuthStore } from './core/session/auth'
import { startDemoActivityPings } from './core/session/demo/demoParent'
import { isFramedByParent } from './core/session/demo/demoSession'
import { watchSessionResets } from './core/session/sessionReset'
import { createAppRouter } from './router'

/**
 * Step by step, each to its end before the next. A function of its own: the pages' files wait for
 * this one, so it must not wait for them.
 */
async function start() {
  // A demonstration has a storage of its own, so nothing may read any before this.
  const demo = isFramedByParent() ? await import('./core/session/demo/framed') : undefined
  await demo?.takeDemoHandoff()
  startDemoActivityPings()

  const app = createApp(App).use(createPinia())
  const router = createAppRouter(demo?.demoRouterHistory())
  // The first page's own files come while the session is restored. The router reports a failure.
  loadRouteLocation(router.resolve(location.pathname)).catch(() => undefined)

  const restored = restoreSession()
  void installLiveStream()
  // So do those of the frame.
  if (useAuthStore().isLoggedIn) import('./shell/ShellFrame.vue').catch(() => undefined)
  await restored
  watchSessionResets()
  guardStalePages()

  dressForPhone()
  installMotion(app)
  replaceOnTap()
  if (isNative()) {
    void import('./core/boot/backButton').then((button) => button.installBackButton(router))
  }
  confirmUpdate()
  installPageTransitions(router)
  catchPageErrors(router)
  installServerMonitor()
  app.use(uiKit)
  followKitLanguage()

  app.use(router)
  // Drawn in one go, the first page comes sooner. The error page tells of one that can't be loaded.
  await router.isReady().catch(() => undefined)
  app.mount('#app')
}

// The sign-in page does without the rest.
beginFirstScreen(start())
void afterFirstScreen(loadStaffGround)
void afterFirstScreen(followNewDay)
