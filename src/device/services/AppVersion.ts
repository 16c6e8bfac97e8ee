import { appVersionCode } from '../../base/identity'
import type { Services } from '../../plugin/services'

export const checkForUpdatedVersion: Services['checkForUpdatedVersion'] = {
  getAppVersionCode: async () => appVersionCode,
  checkForUpdatedVersion: async ([publishedCode]) => ({ isUpdateAvailable: publishedCode > appVersionCode }),
}
