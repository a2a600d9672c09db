import {
  mdiAlertCircle,
  mdiCheck,
  mdiCheckboxBlankOutline,
  mdiCheckboxMarked,
  mdiCheckCircleOutline,
  mdiChevronDown,
  mdiChevronLeft,
  mdiChevronRight,
  mdiChevronUp,
  mdiClockOutline,
  mdiClose,
  mdiCloseCircle,
  mdiInformation,
  mdiMenuDown,
  mdiMinusBox,
  mdiRadioboxBlank,
  mdiRadioboxMarked,
} from '@mdi/js'

/**
 * The icons that the control kit draws by itself. It has three times as many, for widgets that don't
 * stand in this house, and all of them would come with the first screen.
 */
export const kitIcons = {
  checkboxIndeterminate: mdiMinusBox,
  checkboxOff: mdiCheckboxBlankOutline,
  checkboxOn: mdiCheckboxMarked,
  clear: mdiCloseCircle,
  clock: mdiClockOutline,
  close: mdiClose,
  collapse: mdiChevronUp,
  complete: mdiCheck,
  delete: mdiCloseCircle,
  dropdown: mdiMenuDown,
  error: mdiCloseCircle,
  expand: mdiChevronDown,
  info: mdiInformation,
  next: mdiChevronRight,
  prev: mdiChevronLeft,
  radioOff: mdiRadioboxBlank,
  radioOn: mdiRadioboxMarked,
  success: mdiCheckCircleOutline,
  warning: mdiAlertCircle,
}
