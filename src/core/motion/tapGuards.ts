import { returnFromDialogs } from './dialogOpeners'
import { restPushedPage } from './pushedPage'
import { restLeftPlaces } from './restingPlaces'
import { holdSecondTaps } from './secondTaps'

/** What moves under a finger takes no second tap, and a key goes on where it was before a dialog. */
export function guardTaps() {
  restLeftPlaces()
  restPushedPage()
  holdSecondTaps()
  returnFromDialogs()
}
