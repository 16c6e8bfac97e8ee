/*
 * Checks the demo world's questions as data: the media that they name must exist, and the marks in
 * their answer keys must add up to the maximum.
 */
import { expect, test } from 'vitest'
import { demoWorld } from '../world/demo'
import { testsOf } from '../world/testCatalogue'
import { choicesOf, maximumOf } from './choices'
import { packedQuestions } from './questionElements'

const tests = testsOf(demoWorld)
const questions = tests.flatMap(each => each.questions)

test('every file that a question names is there', () => {
  const files = tests.flatMap(each => Object.values(packedQuestions(each).files))
  expect(files).not.toEqual([])
  expect(files.filter(({ length }) => length === 0)).toEqual([])
})

test('every question has a key that gives its maximum', () => {
  const marksInKey = (marks: number | string) => String(marks).split('//').map(Number)
  for (const question of questions) {
    const choices = choicesOf(question)
    // Items to be ordered carry 0 marks each and repeat the question's marks in questionMarks, so
    // one of them is enough. For blanks, a key such as "1//1" is split and counts as 2.
    const marks = question.kind === 'sequence' ? [choices[0]?.questionMarks ?? 0] : choices.flatMap(choice => marksInKey(choice.marks))
    const total = marks.reduce((sum, next) => sum + next, 0)
    expect(total, question.text).toBe(maximumOf(question))
    if (question.kind === 'blanks') expect(question.text.split('___'), question.text).toHaveLength(question.accepted.length + 1)
  }
})
