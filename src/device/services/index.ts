import type { Services } from '../../plugin/services'
import { App } from './App'
import { checkForUpdatedVersion } from './AppVersion'
import { Dialogs } from './Dialogs'
import { Downloader } from './Downloader'
import { Files } from './Files'
import { NetworkStatusPlugin } from './Network'
import { PushMessaging } from './PushMessaging'
import { SQLite } from './SQLite'
import { GetSharedPrefValues, GetUserDefaultValues, StoreServerConfigDetailsForService, StoreToSharedPreferences } from './StoredValues'
import { GetRealElapsedTime, Utility } from './Time'
import { ToastMessagePlugin, ToastPlugin } from './Toast'
import { iosTransport, WS1 } from './Transport'
import { UsageTracking } from './UsageTracking'

export const services: Services = {
  App,
  checkForUpdatedVersion,
  Dialogs,
  Downloader: { ...Downloader, ...iosTransport },
  Files,
  GetRealElapsedTime,
  GetSharedPrefValues,
  GetUserDefaultValues,
  NetworkStatusPlugin,
  PushMessaging,
  SQLite,
  StoreServerConfigDetailsForService,
  StoreToSharedPreferences,
  ToastMessagePlugin,
  ToastPlugin,
  UsageTracking,
  Utility,
  WS1,
}
