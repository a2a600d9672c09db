import { restPushedPage } from './pushedPage'
import { restLeftPlaces } from './restingPlaces'
import { holdSecondTaps } from './secondTaps'

/** What moves under a finger takes no second tap. */
export function guardTaps() {
  restLeftPlaces()
  restPushedPage()
  holdSecondTaps()
}
