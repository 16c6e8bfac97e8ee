import { TARGET_MOBILE_PLATFORM } from '../../../base/settings/configuration'
import { store } from '../../../base/store/store'
import { checkForUpdatedVersion } from '../../../plugin/appVersion'
import { askToConfirm } from '../../../plugin/dialogs'
import { openWebPage } from '../../../plugin/webPages'

/** Offers a newer version where there is one, and answers whether this one may still be used. */
export async function checkIsAppUpdateAvailable(): Promise<boolean> {
  if (!(await checkForUpdatedVersion(publishedVersionCode()))) return true
  if (await askToConfirm('New version of app is available in the server, Do you wish to update the app')) {
    await openWebPage({ address: store.get('APP_UPDATE_URL') })
  }
  return store.get('isMobileAppUpdateMandatory') !== '1'
}

/** Where none is known, this is not a number, and so no newer version. */
function publishedVersionCode(): number {
  try {
    return Number.parseInt(JSON.parse(store.get('avialableMobileAppVersionCode'))[TARGET_MOBILE_PLATFORM], 10)
  } catch {
    return Number.NaN
  }
}
