/*
 * Checks in a browser that the second tap of a double tap on "Next" does not land on the
 * confirming button, which takes the same place in the footer.
 */
import { expect, test } from 'vitest'
import { emptyFields } from '../../../base/time/fieldTimes'
import { button, doubleTap, tap } from '../../../testing/screen'
import '../../../ui/theme/base.css'
import { openRejectPopup } from './rejectPopup'

test('a double tap on "Next" does not reject', async () => {
  const answer = openRejectPopup({ remarks: '', end: emptyFields }, { step: 'remarks', hasWaitingMarks: false, onProblem: () => {} })
  await doubleTap('footer .main', () => expect.element(button('Reject And Reassign')).toBeVisible())
  await tap('Reject And Reassign')
  expect(await answer).toBe(true)
})
