import type { App } from './app'
import type { AppVersion } from './appVersion'
import type { Downloader } from './Downloader'
import type { Dialogs } from './dialogs'
import type { FileChooser } from './fileChooser'
import type { Files } from './files'
import type { OtherApps } from './launchers'
import type { NetworkStatusPlugin } from './network'
import type { PushMessaging } from './pushMessaging'
import type { SQLite } from './SQLite'
import type { BindUniqIdToSocket, DynamicSocketConnection, GetSocketServerConnectionStatus, SendSocketMessage } from './socket'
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
import type { Decryption, MediaPlayer, OpenDoc, OpenHtmlIFile, ResourceLauncher } from './viewers'
import type { WebPages } from './webPages'

/** What native code offers, by the name of its plugin. The device implements every one of them, or it does not compile. */
export interface Services {
  App: App
  BindUniqIdToSocket: BindUniqIdToSocket
  callvenderapp: OtherApps
  checkForUpdatedVersion: AppVersion
  Decryption: Decryption
  Dialogs: Dialogs
  Downloader: Downloader & IosTransport
  dynamicSocketConnection: DynamicSocketConnection
  Files: Files
  GetRealElapsedTime: GetRealElapsedTime
  GetSharedPrefValues: GetSharedPrefValues
  GetSocketServerConnectionStatus: GetSocketServerConnectionStatus
  GetUserDefaultValues: GetUserDefaultValues
  MediaPlayer: MediaPlayer
  NetworkStatusPlugin: NetworkStatusPlugin
  OpenDoc: OpenDoc
  openHtmlIFile: OpenHtmlIFile
  PushMessaging: PushMessaging
  ResourceLauncher: ResourceLauncher
  SendSocketMessage: SendSocketMessage
  SQLite: SQLite
  StoreServerConfigDetailsForService: StoreServerConfigDetailsForService
  StoreToSharedPreferences: StoreToSharedPreferences
  Test2: FileChooser
  ToastMessagePlugin: ToastMessagePlugin
  ToastPlugin: ToastPlugin
  UsageTracking: UsageTracking
  Utility: Utility
  WebPages: WebPages
  WS1: WS1
}
