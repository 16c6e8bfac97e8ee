/*
 * Tests the selection, label and navigation helpers as plain functions, without device or store. A
 * list is written as a short string, which `students` expands, so each selection case reads as the
 * list before, the tap and the list after.
 */
import { expect, test } from 'vitest'
import { enableDisableUserNavigationLinks, submittedStatus, toggleAllSelections, toggleSelection } from './students'

/** "A" is chosen, "a" is not; "!" marks a choice that holds. */
const students = (names: string) =>
  names.split(' ').map(name => ({ id: name.slice(0, 1).toLowerCase(), isSelected: /[A-Z]/.test(name), isFixed: name.endsWith('!') }))

/**
 * Binds the id, so that a tap on one student has the same shape as `toggleAllSelections` and both
 * fit one table.
 */
const tapOn = (id: string) => (list: ReturnType<typeof students>) => toggleSelection(list, id)

test.each([
  ['a tap chooses one student', 'a b C', tapOn('b'), 'a B C'],
  ['another tap takes the choice back', 'a B C', tapOn('b'), 'a b C'],
  ['a choice that holds takes no tap', 'a B! C', tapOn('b'), 'a B! C'],
  ['"Select All" chooses the rest', 'a B c', toggleAllSelections, 'A B C'],
  ['"Select All" takes all choices back but those that hold', 'A B! C', toggleAllSelections, 'a B! c'],
])('%s', (_, before, tap, after) => {
  // The expected string is expanded too, so the comparison also covers ids, order and the mark of
  // a fixed choice.
  expect(tap(students(before))).toEqual(students(after))
})

// 3 and 4 have no label of their own and show the fallback.
test.each([
  [1, 'Evaluated'],
  [2, 'Evaluate'],
  [3, 'Not Attempted'],
  [4, 'Not Attempted'],
])('work of the state %i reads "%s"', (status, label) => {
  expect(submittedStatus(status).label).toBe(label)
})

test.each([
  ['the only student', 0, 1, false, false],
  ['the first', 0, 3, false, true],
  ['one in between', 1, 3, true, true],
  ['the last', 2, 3, true, false],
])('from %s, only the buttons that lead to another student are enabled', (_, index, count, isPreviousEnabled, isNextEnabled) => {
  expect(enableDisableUserNavigationLinks(index, count)).toEqual({ isPreviousEnabled, isNextEnabled })
})
