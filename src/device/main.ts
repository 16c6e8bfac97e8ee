import '../ui/base.css'
import './device.css'
import { loadSettings } from '../base/settings'
import { disableBackKey, guardHistoryOnTouch } from './backKey'
import { connect } from './bridge'
import { openDatabase } from './database/client'
import { tellForegroundReturns } from './foreground'
import { listenToPartners } from './launchValues'
import { noteBeginning, tellMissingScreens } from './missingScreens'
import { tellWhyNotStarted } from './notice'
import { installOfflineApp } from './offlineApp'
import { isLeftBehind, openScreen } from './screens'
import { keepStorage } from './storage'
import { toastShelf } from './toasts'

async function openApp(): Promise<void> {
  await loadSettings()
  window.device = {
    connect(screen) {
      noteBeginning()
      if (isLeftBehind(screen)) return { exec() {} }
      guardHistoryOnTouch(screen)
      return connect(screen)
    },
  }
  tellMissingScreens()
  toastShelf()
  openScreen('splash')
  disableBackKey()
  tellForegroundReturns()
  listenToPartners()
  void keepStorage()
}

async function start(): Promise<void> {
  if (!isSecureContext) throw new Error('The app needs a secure address, one that begins with https.')
  await Promise.all([openDatabase(), openApp()])
  // Only the tab that has the database may call in a new version: the others would change it under a running app.
  await installOfflineApp()
}

start().catch(tellWhyNotStarted)
