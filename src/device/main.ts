import '../ui/base.css'
import './device.css'
import { loadSettings } from '../base/settings'
import { disableBackKey, guardHistoryOnTouch } from './backKey'
import { connect } from './bridge'
import { openDatabase } from './database/client'
import { tellForegroundReturns } from './foreground'
import { showNotice } from './notice'
import { installOfflineApp } from './offlineApp'
import { openScreen } from './screens'
import { keepStorage } from './storage'

async function openApp(): Promise<void> {
  await loadSettings()
  window.device = {
    connect(screen) {
      guardHistoryOnTouch(screen)
      return connect(screen)
    },
  }
  openScreen('splash')
  disableBackKey()
  tellForegroundReturns()
  void installOfflineApp()
  void keepStorage()
}

if (isSecureContext) Promise.all([openDatabase(), openApp()]).catch(showNotice)
else showNotice(new Error('The app needs a secure address, one that begins with https.'))
