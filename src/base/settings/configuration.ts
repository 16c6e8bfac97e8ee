import { store } from '../store/store'
import { prePackagedAddress, repositoryAddress, soapEndpoint } from '../wire/serverAddress'
import { readSettings } from './settings'

// Deployment settings under the names that screens use. They are read once per page; the device outlives pages and calls `readSettings`
// instead.
let settings = readSettings()

export let {
  platform: TARGET_MOBILE_PLATFORM,
  isZORVThemeRequired,
  isGroupManagement: IS_GROUP_MANAGMENT,
  clientTheme,
  bookReader: WM1orWM2,
} = settings

/** Reads the switches again. For tests, where one document opens pages with different settings. */
export function rereadSettings(): void {
  settings = readSettings()
  ;({
    platform: TARGET_MOBILE_PLATFORM,
    isZORVThemeRequired,
    isGroupManagement: IS_GROUP_MANAGMENT,
    clientTheme,
    bookReader: WM1orWM2,
  } = settings)
}

const host = settings.serverName

/** Whether the platform's host is an IP address. Not used by the app. */
export const isIPAddress = /^[0-9.]+$/.test(host)
export const SERVICE_URL = `https://${host}/`
export const REPOSITORY_URL = SERVICE_URL
export const COURSE_MANIFEST_SERVICE_URL = soapEndpoint()
export const REPOSITORY_PATH = repositoryAddress()
export const PrePackagedContentRepository = prePackagedAddress()
export const SERVICE_URL_FILE_UPLOAD = `${SERVICE_URL}${settings.fileUploadService}`
export const PUSH_NOTIFICATION_MANIFEST_SERVICE_URL = settings.pushService

/** Whether the live classroom is enabled. If not, the app never connects to its socket. */
export const isLiveClassOn = () => store.get('isLiveClassRequired') === 'true'

/** Writes the deployment settings to the store, overwriting any changes that a page made. */
export function storeConfiguration(): void {
  store.set('isLiveClassRequired', settings.isLiveClassRequired)
  store.set('isLabactivityRequired', settings.isLabactivityRequired)
  store.set('socket_server_ip', host)
  store.set('ServerURL', host.trim().toLowerCase())
  store.set('FTPServerName', host)
  store.set('FTPusername', settings.ftpUserName)
  store.set('FTPFolder', settings.ftpFolder)
  store.set('SERVICE_URL', host)
  store.set('REPOSITORY_VD', settings.repositoryFolder)
  store.set('HELP_PATH', settings.helpPath && `${SERVICE_URL}${settings.serviceFolder}${settings.helpPath}`)
  store.set('PrePackagedContentRepository', PrePackagedContentRepository)
  store.set('APP_UPDATE_URL', settings.appUpdateAddress)
  store.set('SERVER_CONTENT_REPOSITORY', PrePackagedContentRepository)
  store.set('SERVER_CONTENT_SUPPORTINGFILES', 'Supporting Files.zip')
  store.set('SERVER_CONTENT_TEST_MEDIAFILES', 'TestImages.zip')
  store.set('SERVER_CONTENT_LESSONPLAN_MEDIAFILES', 'LessonImages.zip')
  store.set('MOBILE_REPORTS_VD', settings.reportsFolder)
  store.set('NUX_URL', settings.teacherWebApp)
  store.set('PUSH_NOTIFICATION_MANIFEST_SERVICE_URL', PUSH_NOTIFICATION_MANIFEST_SERVICE_URL)
}
