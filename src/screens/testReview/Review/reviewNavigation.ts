import { pageAddress } from '../../../base/pages'
import { store } from '../../../base/store/store'
import { LIVE_CLASS } from '../../../flows/liveClass/classPreviews'
import { returnTo } from '../../../frame/navigation/navigation'
import { showInstead } from '../../../ui/notices/showInstead'

export const isPractice = () => store.get('AssetSubTypeName') === 'RevisionTest'

export const isReviewInClass = () => store.get('isReviewInClass') === 'true'

export function goToPreviousPage(): Promise<void> {
  if (isReviewInClass()) return returnTo(pageAddress(LIVE_CLASS, { view: 'studentReport' }))
  return returnTo(isPractice() ? 'PractiseTestAttemptsDetailPage' : 'ManageTestScheduleUser')
}

// Not used by the app.

export const testrevBackClicked = () => goToPreviousPage()

/** Shows the paragraph for a student without an attempt in place of the tabs, or the tabs again. */
export const showNoScUsrTstRevExcMsg = (isShown: boolean) => showInstead('#noScheduleUserData', '#tab123', isShown)
