import { expect, test } from 'vitest'
import { marksProblem, remarksProblem } from './marksAndRemarks'

test.each(['', '10', '10.00', '9.5', '9.', '.5', '.'])('accepts %j of 10 marks', marks => {
  expect(marksProblem(marks, '10')).toBeUndefined()
})

test.each([
  ['9.555', 'Only Numbers with two decimal places are allowed'],
  ['9,5', 'Only Numbers with two decimal places are allowed'],
  ['-1', 'Only Numbers with two decimal places are allowed'],
  ['1e1', 'Only Numbers with two decimal places are allowed'],
  ['10.01', 'Cannot enter more than maximum marks'],
])('refuses %j of 10 marks', (marks, problem) => {
  expect(marksProblem(marks, '10')).toBe(problem)
})

test('knows no maximum while the total is missing', () => {
  expect(marksProblem('10', null)).toBeUndefined()
})

test.each([
  ['Good_work! @#$%^&*() 100', undefined],
  ['a'.repeat(250), undefined],
  ['a'.repeat(251), 'Remarks should be less than 250 characters'],
  ['Well done.', 'Please enter valid remarks'],
  ["Don't", 'Please enter valid remarks'],
  ['two\nlines', 'Please enter valid remarks'],
])('remarks %j', (remarks, problem) => {
  expect(remarksProblem(remarks)).toBe(problem)
})
