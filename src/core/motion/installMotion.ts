import type { App } from 'vue'
import { afterFirstScreen } from '../boot/firstScreen'
import { bump } from './bump'
import { silenceLeavingOverlays } from './leavingOverlays'
import { fadeSkeletons } from './skeletonGhosts'
import { dimStackedDialogs } from './stackedDialogs'

/** The small movements that every screen shares. */
export function installMotion(app: App) {
  app.directive('bump', bump)
  dimStackedDialogs()
  silenceLeavingOverlays()
  fadeSkeletons()
  // Nobody taps twice, or leaves a dialog, before there is anything to tap.
  afterFirstScreen(() => import('./tapGuards')).then(
    ({ guardTaps }) => guardTaps(),
    () => undefined,
  )
}
