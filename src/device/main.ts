import '../ui/theme/base.css'
import './shell/device.css'
import { areSettingsStored, loadSettings } from '../base/settings/settings'
import { uploadWaitingBookProgress } from './books/progressUpload'
import { uploadWaitingContentUsage } from './network/contentUsageUpload'
import { disableBackKey, guardHistoryOnTouch } from './shell/backKey'
import { connect } from './shell/bridge'
import { reportForegroundReturns } from './shell/foreground'
import { listenToPartners } from './shell/launchValues'
import { endStartDelay, endStartLogo, LastingFailure, showStartFailure } from './shell/notice'
import { activate, endStart, findNewVersion, installOfflineApp } from './shell/offlineApp'
import { pageDrawn, registerScreen } from './shell/screenFrames'
import { isShowing, openScreen } from './shell/screens'
import { ignoreSecondTaps } from './shell/secondTaps'
import { answerServiceWorker } from './shell/serviceWorkerRequests'
import { toastRegion } from './shell/toasts'
import { keepFilesInUse, requestPersistentStorage } from './storage/storage'
import { repairStore } from './storage/storeBackup'
import { uploadWhenNetworkReturns } from './uploader/uploader'

/** Loads the settings. If the store was lost, the database has them too, which is all that an offline start needs. */
async function prepareSettings(storeRepair: Promise<void>): Promise<void> {
  if (areSettingsStored()) return loadSettings()
  const loaded = loadSettings()
  const repaired = storeRepair.then(() => (areSettingsStored() ? undefined : loaded))
  await Promise.any([loaded, repaired]).catch(() => loaded)
}

async function openApp(storeRepair: Promise<void>): Promise<void> {
  await prepareSettings(storeRepair)
  window.device = {
    connect,
    pageFor(screen) {
      // A page that runs can do nothing before the database is open.
      void storeRepair.then(endStartDelay, endStartDelay)
      void pageDrawn(screen).then(() => {
        screen.frameElement?.classList.add('drawn')
        if (isShowing('splash')) return
        endStartLogo()
        if (!isShowing('Login')) endStart()
      })
      guardHistoryOnTouch(screen.document)
      ignoreSecondTaps(screen)
      return registerScreen(screen)
    },
  }
  answerServiceWorker()
  toastRegion()
  openScreen('splash')
  disableBackKey()
  ignoreSecondTaps(window)
  reportForegroundReturns()
  listenToPartners()
  uploadWhenNetworkReturns()
  addEventListener('online', uploadWaitingContentUsage)
  addEventListener('online', uploadWaitingBookProgress)
  void requestPersistentStorage()
  keepFilesInUse()
}

async function start(): Promise<void> {
  if (!isSecureContext) throw new LastingFailure('The app needs a secure address, one that begins with https.')
  // An `<object>` of another host gets past `frame-ancestors` and would keep the database from the real app.
  if (parent !== window && !frameElement) throw new LastingFailure('The app does not run inside another site.')
  const newVersion = await findNewVersion()
  const storeRepair = repairStore()
  if (newVersion) {
    // Only the tab that holds the database may activate a new version; another tab would swap it under the running app.
    await storeRepair
    await activate(newVersion)
  }
  await Promise.all([storeRepair, openApp(storeRepair)])
  await installOfflineApp()
}

start().catch(showStartFailure)
