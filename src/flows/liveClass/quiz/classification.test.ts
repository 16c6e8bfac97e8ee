/*
 * Checks the verdict on a single answer, and the totals over a whole quiz. The first table runs
 * one student's answer to one question through `classifyStudents` and looks for the student's name
 * under the expected verdict. A further test mixes students who cannot be judged or gave no answer
 * with one who can, and the last table feeds compact result rows to `quizTotals`.
 */
import { expect, test } from 'vitest'
import { question, sampleQuestions } from '../../../testing/questions'
import type { Question } from '../../../ui/questions/question'
import { classifyStudents, type GivenAnswer } from './classification'
import { quizTotals } from './quizTotals'

/**
 * Keys count from 1, so `options(1, 0, 1)` makes the options 1, 2 and 3, of which the second earns
 * nothing.
 */
const options = (...marks: number[]) => marks.map((each, index) => ({ key: String(index + 1), marks: String(each) }))
/**
 * "//" separates the blanks and "||" the texts accepted for one blank: Paris or paris city, then
 * Rome.
 */
const blanks = question(20, [{ key: 'a//b', text: 'Paris||paris city//Rome', marks: '1//1' }])
/**
 * There is one blank here, so the slashes inside the address must not be taken for a second one.
 */
const address = question(20, [{ text: 'a.in||http://a.in' }], { text: 'StringDashline_4' })
const many = question(12, options(1, 0, 1), { maxChoices: 2 })
const one = question(11, options(0.5, 1))
const essay = question(10, [])
const { match, listsOnPicture, labelsOnPicture } = sampleQuestions
/**
 * The default marks are '0' because empty marks mean "not attempted" before anything else is
 * looked at.
 */
const answer = (given: Partial<GivenAnswer>) => ({ marks: '0', responseText: '', choiceKeys: '', isMarked: true, ...given })

// For `many`, the options 1 and 3 add up to the maximum of 2, option 3 alone gives 1 of 2, and the
// unknown key 9 voids the whole answer. For blanks, '//' is wrong rather than not attempted,
// because some text was submitted although no blank matches.
test.each<[string, Question, Partial<GivenAnswer>, string]>([
  ['both blanks, in any case', blanks, { responseText: 'paris city// rome' }, 'correct'],
  ['blanks with slashes', question(20, [{ text: '1/2//3/4' }]), { responseText: '1//2//3//4' }, 'correct'],
  ['one blank whose key has slashes', address, { responseText: 'a.in' }, 'correct'],
  ['one of two blanks', blanks, { responseText: ' PARIS //milan' }, 'partial'],
  ['the first blank alone', blanks, { responseText: 'Paris' }, 'partial'],
  ['two empty blanks', blanks, { responseText: '//' }, 'wrong'],
  ['thousands of slashes', blanks, { responseText: '//'.repeat(100_000) }, 'wrong'],
  ['no text for the blanks', blanks, {}, 'notAttempted'],
  ['both right options', many, { choiceKeys: '1/3' }, 'correct'],
  ['one right option', many, { choiceKeys: '3' }, 'partial'],
  ['a worthless option', many, { choiceKeys: '2' }, 'wrong'],
  ['an unknown option', many, { choiceKeys: '1/9' }, 'notAttempted'],
  ['the best choice', one, { marks: '1' }, 'correct'],
  ['half the marks', one, { marks: '0.5' }, 'partial'],
  ['a choice without marks', one, { choiceKeys: '3' }, 'wrong'],
  ['no choice', one, {}, 'notAttempted'],
  ['empty marks', one, { marks: '', choiceKeys: '1' }, 'notAttempted'],
  ['one of two lists', listsOnPicture, { marks: '2' }, 'partial'],
  ['both lists', listsOnPicture, { marks: '3' }, 'correct'],
  ['one of two labels', labelsOnPicture, { marks: '1' }, 'partial'],
  ['one pair', match, { marks: '1' }, 'partial'],
  ["an essay, by the package's maximum", { ...essay, essayMark: '5' }, { marks: '4' }, 'partial'],
  ['an essay that earned nothing', essay, { responseText: 'No idea' }, 'wrong'],
  ['an essay that nobody has marked', essay, { responseText: 'No idea', isMarked: false }, 'unmarked'],
  ['a wrong choice in a test that waits for marks', one, { choiceKeys: '3', isMarked: false }, 'wrong'],
])('%s', (_, question, given, verdict) => {
  expect(classifyStudents(question, [{ name: 'Asha', answer: answer(given) }]).names).toMatchObject({ [verdict]: ['Asha'] })
})

// Marks above zero need a maximum to tell partial from correct, so Asha is only counted. Dev
// earned nothing, which is wrong under any maximum, and Ira has no answer at all.
test('without a maximum the other students are still classified', () => {
  const students = [
    { name: 'Asha', answer: answer({ marks: '2' }) },
    { name: 'Dev', answer: answer({ responseText: 'No idea' }) },
    { name: 'Ira' },
  ]
  expect(classifyStudents(essay, students)).toMatchObject({ names: { wrong: ['Dev'] }, students: 3, absent: 1, unjudged: 1 })
})

// A row holds the result, the marks secured, the total marks and optionally a status. The first
// average is 50 of 162 marks, or 30.86 percent; without any total marks there is no average.
test.each([
  [['P 40 54', 'F 10 54', 'NA 0 54 1'], { students: 3, passed: 1, failed: 1, notAttempted: 1, unmarked: 0, average: 30.86 }],
  [['NA 7 10', 'NA 0 10 0'], { notAttempted: 1, unmarked: 1, average: 35 }],
  [['P 7.5 10', 'X 10 10'], { students: 2, passed: 1, failed: 0, average: 87.5 }],
  [['NA 0 0'], { average: undefined }],
])('totals of %s', (rows, totals) => {
  // A row without a fourth part gets status 2.
  const students = rows
    .map(row => row.split(' '))
    .map(([ResultStat = '', MarksSecured = '', TotMarks = '', status = 2]) => ({
      ResultStat,
      MarksSecured,
      TotMarks,
      status: Number(status),
    }))
  expect(quizTotals(students)).toMatchObject(totals)
})
