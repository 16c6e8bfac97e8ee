import { CONFIRM_APP_EXIT, SLIDEMENU_HEADING_TEXT } from '../../../base/text/messages'

const enrolments = [
  'All Courses',
  'Manager Enrolled',
  'Training Policy',
  'Admin Enrolled',
  'Self Enrolled',
  'Competency Development',
  'ClassRoom Training',
]

const labelsBySelector = {
  '.span_menu_id': SLIDEMENU_HEADING_TEXT,
  '.slide_logout': CONFIRM_APP_EXIT,
  '#header_title_view_page': 'Subjects',
  ...Object.fromEntries(enrolments.map((label, index) => [`#select_course_title_${index}`, label])),
  '.PercentageCompletedLbl1': '% Complete',
  '.StartDateTxt': 'Start : ',
  '.EndDateTxt': 'End : ',
  '.StartToEnd': '-',
  '.RemainingDays': 'Days Left:',
}

/** Fills the labels of an older course dashboard, where the document has them. Not used by the app. */
export function localize(): void {
  for (const [selector, label] of Object.entries(labelsBySelector))
    for (const element of document.querySelectorAll(selector)) element.textContent = label
}
