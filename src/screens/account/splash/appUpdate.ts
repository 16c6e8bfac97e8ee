import { TARGET_MOBILE_PLATFORM } from '../../../base/settings/configuration'
import { store } from '../../../base/store/store'
import { checkForUpdatedVersion } from '../../../plugin/appVersion'
import { askToConfirm, showAlert } from '../../../plugin/dialogs'
import { openWebPage } from '../../../plugin/webPages'

/** Offers an available update, and returns whether this version may still be used. */
export async function checkIsAppUpdateAvailable(): Promise<boolean> {
  if (!(await checkForUpdatedVersion(publishedVersionCode()))) return true
  const isOptional = store.get('isMobileAppUpdateMandatory') !== '1'
  const address = store.get('APP_UPDATE_URL')
  if (!address) {
    // There is nothing to offer, but the app must not close without a word.
    if (!isOptional) await showAlert('New version of app is available in the server. Please ask your school how to update the app.')
    return isOptional
  }
  if (await askToConfirm('New version of app is available in the server, Do you wish to update the app')) {
    await openWebPage({ address }).catch(error => console.warn('The address of the update cannot be opened:', error))
  }
  return isOptional
}

/** NaN if no version is published, which never compares as newer. */
function publishedVersionCode(): number {
  try {
    return Number.parseInt(JSON.parse(store.get('avialableMobileAppVersionCode'))[TARGET_MOBILE_PLATFORM], 10)
  } catch {
    return Number.NaN
  }
}
