/*
 * Drives the two-list picker in a real page by its labels and buttons. The picker holds no state:
 * each change hands new lists to `show`, which renders them again, and the tests read the names
 * back from the page.
 */
import { render } from 'lit-html'
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { toasts } from '../../../testing/device'
import { field, tap } from '../../../testing/screen'
import { type TwoLists, twoListPicker } from './twoListPicker'

const student = (name: string, isFixed = false) => ({ id: name, name, isSelected: false, isFixed })
const names = () =>
  [...document.querySelectorAll('section')].map(list => [...list.querySelectorAll('li')].map(row => row.textContent.trim()))
const selectAllIn = (name: string) => page.getByRole('region', { name, exact: true }).getByLabelText('Select All').click()

beforeEach(() => {
  const root = document.createElement('main')
  document.body.replaceChildren(root)
  // `show` passes itself on as the callback, so it plays the part of the owner who keeps the
  // lists.
  const show = (lists: TwoLists) => render(twoListPicker(lists, show), root)
  show({ outside: [student('Zoya'), student('bela')], inside: [student('Kabir', true)] })
})

test('moves students in, sorted by name, and out again except for those who have to stay', async () => {
  await selectAllIn('Students')
  await tap('Add')
  // Case is ignored in sorting; by character code 'bela' would come after 'Zoya'.
  expect(names()).toEqual([[], ['bela', 'Kabir', 'Zoya']])
  await expect.element(page.getByText('No students')).toBeVisible()
  await selectAllIn('Selected students')
  // This click takes Zoya out of the selection again. Of the three, only bela then leaves: Zoya is
  // unselected and Kabir is fixed.
  await field('Zoya').click()
  await tap('Remove')
  expect(names()).toEqual([['bela'], ['Kabir', 'Zoya']])
  await expect.element(field('bela')).not.toBeChecked()
})

test.each(['Add', 'Remove'])('"%s" asks for a selection', async action => {
  await tap(action)
  await expect.poll(toasts).toEqual([`Please select atleast one student to ${action.toLowerCase()}`])
  expect(names()).toEqual([['Zoya', 'bela'], ['Kabir']])
})
