import type { Services } from '../../plugin/services'
import { App } from './App'
import { Dialogs } from './Dialogs'
import { Downloader } from './Downloader'
import { Files } from './Files'
import { NetworkStatusPlugin } from './Network'
import { SQLite } from './SQLite'
import { GetSharedPrefValues, GetUserDefaultValues, StoreServerConfigDetailsForService, StoreToSharedPreferences } from './StoredValues'
import { GetRealElapsedTime, Utility } from './Time'
import { ToastMessagePlugin, ToastPlugin } from './Toast'
import { iosTransport, WS1 } from './Transport'
import { UsageTracking } from './UsageTracking'

export const services: Services = {
  App,
  Dialogs,
  Downloader: { ...Downloader, ...iosTransport },
  Files,
  GetRealElapsedTime,
  GetSharedPrefValues,
  GetUserDefaultValues,
  NetworkStatusPlugin,
  SQLite,
  StoreServerConfigDetailsForService,
  StoreToSharedPreferences,
  ToastMessagePlugin,
  ToastPlugin,
  UsageTracking,
  Utility,
  WS1,
}
