import type { MaximumMarks } from './marksAndRemarks'
import { applyChecks, type MarksCheck, type MarksRule, marksProblem, remarksProblem } from './marksAndRemarks'
import { workRemarksRule } from './remarksRules'

const INVALID_MARKS = 'Please Enter valid marks.'

const restored = (check: MarksCheck): MarksCheck => ({ ...check, correct: (_, previous) => previous })
const emptied = (check: MarksCheck): MarksCheck => ({ ...check, correct: () => '' })
const required = (message: string): MarksCheck => ({ fails: marks => marks.trim() === '', message })

const without = (characters: RegExp, message: string): MarksCheck => ({
  fails: marks => marks.match(characters) !== null,
  message,
  correct: marks => marks.replace(characters, ''),
})

const twoDecimals: MarksCheck = { fails: marks => !/^\d*\.?\d{0,2}$/.test(marks), message: INVALID_MARKS }

/** Passes an empty text and a decimal number, also a negative one. */
const numeric: MarksCheck = { fails: marks => !/^(-?(\d+\.?\d*|\.\d+))?$/.test(marks.trim()), message: INVALID_MARKS }

const withinMaximum: MarksCheck = {
  fails: (marks, maximum) => Number.parseFloat(marks) > maximum,
  message: 'Cannot enter more than maximum marks',
}

const scoreWithinMaximum: MarksCheck = { ...withinMaximum, message: 'Score should not be greater than maximum marks' }

const typingTwoDecimals = [without(/[^\d.]/g, 'Please use only numbers.'), restored(twoDecimals), withinMaximum]

/** Assignments and lab activities. */
export const workMarksRule: MarksRule = {
  whileTyping: typingTwoDecimals,
  onSave: [twoDecimals, numeric, withinMaximum, required('Please Enter marks')],
}

/**
 * Why an assignment's or lab activity's input cannot be saved. A value that the teacher has not changed is left out. Missing marks
 * are reported last, after remarks that are too long.
 */
export function workInputProblem(marks: string | undefined, remarks: string | undefined, maximum: MaximumMarks): string | undefined {
  const ofMarks = marks === undefined ? undefined : marksProblem(workMarksRule, marks, maximum)
  const ofRemarks = remarks === undefined ? undefined : remarksProblem(workRemarksRule, remarks)
  return marks === '' ? (ofRemarks ?? ofMarks) : (ofMarks ?? ofRemarks)
}

/** A teacher-marked question in the review of a test. An empty field and a lone point pass. */
export const reviewMarksRule: MarksRule = { whileTyping: typingTwoDecimals, onSave: [twoDecimals, withinMaximum], maxLength: 6 }

const essayChecks = [{ ...twoDecimals, message: 'Numbers with two decimal places are allowed' }, withinMaximum]

/** The page that lists all essay answers of a test: marks are rounded and checked when the field is left. Not used by the app. */
export const essayMarksRule: MarksRule = {
  whileTyping: [],
  onBlur: entry =>
    entry.marks.trim() === ''
      ? { text: entry.previous || '0' }
      : applyChecks(essayChecks.map(restored), { ...entry, marks: roundedToHundredths(entry.marks) }),
  onSave: essayChecks,
}

// Shifts by the exponent, since 1.005 * 100 is 100.49999999999999.
const roundedToHundredths = (marks: string) => String(Math.round(Number(`${Number(marks)}e2`)) / 100)

/** Observations. Negative scores are allowed. */
export const observationScoreRule: MarksRule = {
  whileTyping: [emptied(withinMaximum), without(/[^\d.-]/g, 'Enter characters between 0-9')],
  onSave: [required('Enter Score'), numeric, withinMaximum],
}

/** A student's total in a pen-and-paper test. An empty field passes. */
export const paperTotalRule: MarksRule = { whileTyping: [emptied(scoreWithinMaximum)], onSave: [numeric, scoreWithinMaximum], maxLength: 5 }

/** One question of a pen-and-paper test. */
export const paperQuestionRule: MarksRule = { ...paperTotalRule, onSave: [required('Enter a marks'), ...paperTotalRule.onSave] }

const generalChecks = [{ ...twoDecimals, message: 'Only Numbers with two decimal places are allowed' }, withinMaximum]

/** For forms without a rule of their own. It reports and never changes the text. Not used by the app. */
export const generalMarksRule: MarksRule = { whileTyping: generalChecks, onSave: generalChecks }
