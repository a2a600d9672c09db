import type { App } from 'vue'
import { bump } from './bump'
import { restLeftPlaces } from './restingPlaces'
import { holdSecondTaps } from './secondTaps'
import { fadeSkeletons } from './skeletonGhosts'
import { dimStackedDialogs } from './stackedDialogs'

/** The small movements that every screen shares. */
export function installMotion(app: App) {
  app.directive('bump', bump)
  dimStackedDialogs()
  fadeSkeletons()
  restLeftPlaces()
  holdSecondTaps()
}
