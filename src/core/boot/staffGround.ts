import { loadBoardLabels, loadPolishLabels } from '../i18n/labels'

/**
 * What every signed-in screen leans on and the sign-in page does without: the texts of the
 * boards and the control kit's utility classes.
 */
export async function loadStaffGround() {
  await Promise.allSettled([loadBoardLabels(), import('../../styles/utilities.css')])
  // The other texts come when the first board has had its turn; until then the server's are in force.
  setTimeout(() => loadPolishLabels().catch(() => undefined), 1500)
}
