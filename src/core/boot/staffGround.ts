import { loadPolishLabels } from '../i18n/labels'

/**
 * What every signed-in screen leans on and the sign-in page does without: the texts of all screens
 * and the control kit's utility classes.
 */
export async function loadStaffGround() {
  await Promise.allSettled([loadPolishLabels(), import('../../styles/utilities.css')])
}
