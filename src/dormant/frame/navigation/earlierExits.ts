import { isIos } from '../../../base/settings/settings'
import { CONFIRM_APP_EXIT } from '../../../base/text/messages'
import { goTo } from '../../../frame/navigation/destinations'
import { confirmLeaving } from '../../../frame/navigation/unsavedInput'
import { closeApplication } from '../../../plugin/app'
import { askToConfirm } from '../../../plugin/dialogs'

/** Asks whether to exit and closes the app. On iOS it only asks. */
export async function exitApp(): Promise<void> {
  if (!(await askToConfirm(CONFIRM_APP_EXIT)) || isIos()) return
  await confirmLeaving()
  await closeApplication()
}

/** Opens the web reports, as the menu does. */
export const loadPage = () => goTo('reports')
