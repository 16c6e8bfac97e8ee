import type { RemarksRule } from './marksAndRemarks'

const INVALID_REMARKS = 'Please enter valid remarks'

/** What writes words and numbers in any script: also joiners, which shape letters in Hindi and Kannada, and the Hindi full stop. */
const WRITING = String.raw`\p{L}\p{M}\p{Nd}\u200C\u200D।`

/** Assignments and lab activities. */
export const workRemarksRule: RemarksRule = {
  forbidden: { characters: new RegExp(`[^${WRITING} @!=/%.,?\\-]`, 'gu'), message: INVALID_REMARKS },
}

/** The reason for rejecting an assignment. */
export const rejectionRemarksRule: RemarksRule = {
  forbidden: { characters: new RegExp(`[^${WRITING} .,]`, 'gu'), message: 'Please enter these characters only: 0-9 A-Z a-z . , ' },
  stopsAtMaximum: true,
}

/** The review of a test: any characters. */
export const reviewRemarksRule: RemarksRule = {}

/** Observations: any characters, and not empty. */
export const observationRemarksRule: RemarksRule = { stopsAtMaximum: true, emptyMessage: 'Enter Remarks' }

const OUTSIDE_GENERAL_SET = /[^A-Za-z0-9 _!@#$%^&*()]/g

/** For forms without a rule of their own. It reports and never changes the text. Not used by the app. */
export const generalRemarksRule: RemarksRule = {
  forbidden: { characters: OUTSIDE_GENERAL_SET, message: INVALID_REMARKS, staysInField: true },
  stopsAtMaximum: true,
}

/** Whether a text holds only characters of the general rule. An empty text does. Not used by the app. */
export const checkAlplaNumeric = (text: string) => !text.match(OUTSIDE_GENERAL_SET)
