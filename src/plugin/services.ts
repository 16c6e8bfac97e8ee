import type { App } from './app'
import type { AppVersion } from './appVersion'
import type { Downloader } from './Downloader'
import type { Dialogs } from './dialogs'
import type { Files } from './files'
import type { NetworkStatusPlugin } from './network'
import type { PushMessaging } from './pushMessaging'
import type { SQLite } from './SQLite'
import type {
  GetSharedPrefValues,
  GetUserDefaultValues,
  StoreServerConfigDetailsForService,
  StoreToSharedPreferences,
} from './storedValues'
import type { GetRealElapsedTime, Utility } from './time'
import type { ToastMessagePlugin, ToastPlugin } from './toast'
import type { IosTransport, WS1 } from './transport'
import type { UsageTracking } from './usage'

/** What native code offers, by the name of its plugin. The device implements every one of them, or it does not compile. */
export interface Services {
  App: App
  checkForUpdatedVersion: AppVersion
  Dialogs: Dialogs
  Downloader: Downloader & IosTransport
  Files: Files
  GetRealElapsedTime: GetRealElapsedTime
  GetSharedPrefValues: GetSharedPrefValues
  GetUserDefaultValues: GetUserDefaultValues
  NetworkStatusPlugin: NetworkStatusPlugin
  PushMessaging: PushMessaging
  SQLite: SQLite
  StoreServerConfigDetailsForService: StoreServerConfigDetailsForService
  StoreToSharedPreferences: StoreToSharedPreferences
  ToastMessagePlugin: ToastMessagePlugin
  ToastPlugin: ToastPlugin
  UsageTracking: UsageTracking
  Utility: Utility
  WS1: WS1
}
