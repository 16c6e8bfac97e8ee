/*
 * Offers to mark lesson plans as complete and then leaves the class, unless the outcome of the
 * dialog is 'stay'.
 */
import { offerCompletion } from '../../../flows/liveClass/classCompletion'
import { isTaughtLive } from '../../../flows/liveClass/classHeading'
import { leaveClass } from '../../../flows/liveClass/leaveClass'
import { showAlert } from '../../../plugin/dialogs'
import { CustomMessage } from '../../../plugin/toast'

/** Leaves the class through the completion dialog. Not used by the app. */
export async function completeClass(): Promise<void> {
  const outcome = await offerCompletion({
    leaveLabel: 'Exit',
    hasSelectAll: true,
    canBeClosed: false,
    nothingTicked: () => CustomMessage('Please select the lesson plan(s) to mark as complete'),
  })
  if (outcome === 'stay') return
  // The alert is not awaited, so leaving begins while it may still be open.
  if (outcome === 'skipped' && isTaughtLive()) void showAlert('You are exiting out of class')
  await leaveClass()
}
