import { loadBoardLabels, loadPolishLabels, loadUnnamedLabels } from '../i18n/labels'
import { afterFirstScreen } from './firstScreen'

/**
 * What every signed-in screen leans on and the sign-in page does without: the texts of the
 * boards and the control kit's utility classes.
 */
export async function loadStaffGround() {
  await Promise.allSettled([loadBoardLabels(), import('../../styles/utilities.css')])
  // Until the other texts are there, the server's are in force.
  afterFirstScreen(loadPolishLabels)
    .then(loadUnnamedLabels)
    .catch(() => undefined)
}
