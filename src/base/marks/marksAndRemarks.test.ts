/*
 * Runs the rules of the different screens through the shared checkers and pins both the text left
 * in the field and the message shown. Cases pick a rule by its key in the two tables below, so one
 * test body serves several screens. Saving goes through `marksProblem` and `remarksProblem`;
 * typing goes through `applyChecks` and `checkTypedRemarks`, which also need the text before the
 * change.
 */
import { expect, test } from 'vitest'
import { applyChecks, checkTypedRemarks, marksProblem, remarksProblem } from './marksAndRemarks'
import {
  essayMarksRule,
  generalMarksRule,
  observationScoreRule,
  paperQuestionRule,
  paperTotalRule,
  reviewMarksRule,
  workInputProblem,
  workMarksRule,
} from './marksRules'
import {
  checkAlplaNumeric,
  generalRemarksRule,
  observationRemarksRule,
  rejectionRemarksRule,
  reviewRemarksRule,
  workRemarksRule,
} from './remarksRules'

/**
 * Written out instead of imported, so that a changed wording in the rules fails here.
 */
const INVALID = 'Please Enter valid marks.'
const TOO_HIGH = 'Cannot enter more than maximum marks'
const SCORE_TOO_HIGH = 'Score should not be greater than maximum marks'
const TWO_DECIMALS = 'Only Numbers with two decimal places are allowed'
const TOO_LONG = 'Remarks should be less than 250 characters'
const INVALID_REMARKS = 'Please enter valid remarks'

const marksRules = {
  work: workMarksRule,
  review: reviewMarksRule,
  observation: observationScoreRule,
  paperTotal: paperTotalRule,
  paperQuestion: paperQuestionRule,
  general: generalMarksRule,
}
const remarksRules = {
  work: workRemarksRule,
  rejection: rejectionRemarksRule,
  review: reviewRemarksRule,
  observation: observationRemarksRule,
  general: generalRemarksRule,
}

// Neither an empty text nor a lone "." is refused here, whereas the work rule below refuses both.
test.each(['', '10', '10.00', '9.5', '9.', '.5', '.'])('the general and the review rule accept %j of 10 marks', marks => {
  expect(marksProblem(generalMarksRule, marks, '10')).toBeUndefined()
  expect(marksProblem(reviewMarksRule, marks, '10')).toBeUndefined()
})

test.each([
  ['general', '9.555', TWO_DECIMALS],
  ['general', '9,5', TWO_DECIMALS],
  ['general', '-1', TWO_DECIMALS],
  ['general', '1e1', TWO_DECIMALS],
  ['general', '10.01', TOO_HIGH],
  ['work', '.5', undefined],
  ['work', '.', INVALID],
  ['work', '', 'Please Enter marks'],
  ['review', '1.234', INVALID],
  ['observation', '-1', undefined],
  ['observation', '1.2.3', INVALID],
  ['observation', '99', TOO_HIGH],
  ['observation', '', 'Enter Score'],
  ['paperTotal', '', undefined],
  ['paperTotal', 'ten', INVALID],
  ['paperQuestion', ' ', 'Enter a marks'],
  ['paperQuestion', '11', SCORE_TOO_HIGH],
] as const)('saving by the %s rule: %j of 10 marks gives %j', (rule, marks, problem) => {
  // The maximum has blanks around it, as a text may; `parseFloat` still reads 10.
  expect(marksProblem(marksRules[rule], marks, ' 10 ')).toBe(problem)
})

// `parseFloat("null")` is NaN, and no comparison with NaN holds, so the check for the maximum
// cannot fail.
test('knows no maximum while the total is missing', () => {
  expect(marksProblem(generalMarksRule, '10', null)).toBeUndefined()
})

// The first failing check decides both results. Its correction may shorten the entry ("7a" to "7")
// or empty the field ("11" of 10); without a correction the refused text stays, as "10.01" does.
test.each([
  ['work', '7a', '7', 'Please use only numbers.'],
  ['work', '7.555', '7.5', INVALID],
  ['review', '10.01', '10.01', TOO_HIGH],
  ['observation', '11', '', TOO_HIGH],
  ['observation', '-1x', '-1', 'Enter characters between 0-9'],
  ['paperTotal', '10.5', '', SCORE_TOO_HIGH],
  ['general', '7a', '7a', TWO_DECIMALS],
] as const)('typing by the %s rule: %j after "7.5" leaves %j', (rule, marks, text, problem) => {
  expect(applyChecks(marksRules[rule].whileTyping, { marks, previous: '7.5', maximum: 10 })).toEqual({ text, problem })
})

// In binary, 1.005 lies slightly below its decimal value, so a plain `toFixed(2)` would give
// "1.00". An empty or refused entry brings back the previous "3", the empty one without a message.
test.each([
  ['7.456', '7.46', undefined],
  ['1.005', '1.01', undefined],
  ['7.50', '7.5', undefined],
  ['', '3', undefined],
  ['12', '3', TOO_HIGH],
  ['-1', '3', 'Numbers with two decimal places are allowed'],
  ['x', '3', 'Numbers with two decimal places are allowed'],
])('leaving the marks of an essay with %j after "3" leaves %j', (marks, text, problem) => {
  // A rule without `onBlur` would yield undefined and fail. `toEqual` ignores undefined keys, so a
  // result that lacks `problem` matches too.
  expect(essayMarksRule.onBlur?.({ marks, previous: '3', maximum: 10 })).toEqual({ text, problem })
})

// Marks are judged before remarks: "11" hides the overlong remarks, while empty marks are no
// problem here and let the remarks decide.
test.each([
  ['11', TOO_HIGH],
  ['', TOO_LONG],
  ['5', TOO_LONG],
])('an assignment with marks %j and overlong remarks is refused with %j', (marks, problem) => {
  expect(workInputProblem(marks, 'a'.repeat(251), 10)).toBe(problem)
})

// 125 times "a\r\n" is 375 characters, but 250 once each line break counts as one, which is just
// allowed.
test.each([
  ['general', 'Good_work! @#$%^&*() 100', undefined],
  ['general', 'a'.repeat(250), undefined],
  ['general', 'a'.repeat(251), TOO_LONG],
  ['general', 'Well done.', INVALID_REMARKS],
  ['general', "Don't", INVALID_REMARKS],
  ['general', 'two\nlines', INVALID_REMARKS],
  ['work', 'शाबाश', undefined],
  ['review', 'a\r\n'.repeat(125), undefined],
  ['observation', '', 'Enter Remarks'],
] as const)('saving by the %s rule: remarks %j', (rule, remarks, problem) => {
  expect(remarksProblem(remarksRules[rule], remarks)).toBe(problem)
  // This check looks at characters alone, so 251 letters pass it although saving refuses them.
  if (rule === 'general') expect(checkAlplaNumeric(remarks)).toBe(problem !== INVALID_REMARKS)
})

// Only inserted text is filtered: " ok#" loses its "#" while the line break and apostrophe around
// it survive, and shortening "Ravi's" inserts nothing. Both emoji begin with the same surrogate,
// so a comparison by code units would cut a pair.
test.each([
  ['work', '', 'Good, 9/10 = 90%. Re-do @home? Yes!', 'Good, 9/10 = 90%. Re-do @home? Yes!', undefined],
  ['work', 'Good', 'Good <"#>', 'Good ', INVALID_REMARKS],
  ['work', "शाबाश\nRavi's", "शाबाश ok#\nRavi's", "शाबाश ok\nRavi's", INVALID_REMARKS],
  ['work', "Ravi's", "Ravi'", "Ravi'", undefined],
  ['work', '😀', '😁😀', '😀', INVALID_REMARKS],
  ['work', '', 'हिन्दी में ९/१०। ಶಹಬ್ಬಾಸ್ ರ\u200D್ಯಾಂಕ್, é', 'हिन्दी में ९/१०। ಶಹಬ್ಬಾಸ್ ರ\u200D್ಯಾಂಕ್, é', undefined],
  ['rejection', '', 'फिर से लिखो।', 'फिर से लिखो।', undefined],
  ['rejection', '', 'Again, please;!', 'Again, please', 'Please enter these characters only: 0-9 A-Z a-z . , '],
  ['review', '', '<शाबाश>', '<शाबाश>', undefined],
  ['review', '', 'a'.repeat(251), 'a'.repeat(251), TOO_LONG],
  ['general', 'Good', 'Good.', 'Good.', INVALID_REMARKS],
] as const)('typing by the %s rule: %j changed to %j', (rule, previous, typed, text, problem) => {
  expect(checkTypedRemarks(remarksRules[rule], typed, previous)).toEqual({ text, problem })
})
