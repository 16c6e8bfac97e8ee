import { expect, test } from 'vitest'
import { emptyFields } from '../../../base/time/fieldTimes'
import { tap, tapAgain } from '../../../testing/screen'
import '../../../ui/theme/base.css'
import { openRejectPopup } from './rejectPopup'

test('a double tap on "Next" does not reject', async () => {
  const answer = openRejectPopup({ remarks: '', end: emptyFields }, { step: 'remarks', hasWaitingMarks: false, onProblem: () => {} })
  await tap('Next')
  await tapAgain('footer .main')
  await tap('Reject And Reassign')
  expect(await answer).toBe(true)
})
