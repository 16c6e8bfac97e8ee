/*
 * Gathers the device's services into one table, the one from which the bridge picks an operation
 * by service and action, as in `services['WS1']['RestWebService']`. The keys are therefore the
 * names that screens call with, and renaming one breaks its callers. The bridge detaches an
 * operation from its service before calling it, so it cannot rely on `this`, and it has to return
 * a promise.
 */
import type { Services } from '../../plugin/services'
import { App } from './App'
import { checkForUpdatedVersion } from './AppVersion'
import { BindUniqIdToSocket, dynamicSocketConnection, GetSocketServerConnectionStatus, SendSocketMessage } from './ClassroomSocket'
import { Dialogs } from './Dialogs'
import { Downloader } from './Downloader'
import { Test2 } from './FileChooser'
import { Files } from './Files'
import { NetworkStatusPlugin } from './Network'
import { callvenderapp } from './OtherApps'
import { ApplicationSettings } from './PlatformSettings'
import { PushMessaging } from './PushMessaging'
import { retiredServices } from './RetiredServices'
import { StartReviewUploader } from './ReviewUploader'
import { SQLite } from './SQLite'
import {
  GetSharedPrefValues,
  GetUserDefaultValues,
  StoreServerConfigDetailsForService,
  StoreToSharedPreferences,
  UploadFTPPlugin,
} from './StoredValues'
import { GetRealElapsedTime, Utility } from './Time'
import { ToastMessagePlugin, ToastPlugin } from './Toast'
import { JCommunicatorPlugin } from './Tracking'
import { iosTransport, WS1 } from './Transport'
import { UsageTracking } from './UsageTracking'
import { Decryption, MediaPlayer, OpenDoc, openHtmlIFile, ResourceLauncher } from './Viewers'
import { WebPages } from './WebPages'

/**
 * The order of the spreads matters, as later keys replace earlier ones. In `Downloader`, an
 * operation of `iosTransport` wins over one of the same name, and an entry of `retiredServices`
 * would replace a whole service listed above it.
 */
export const services: Services = {
  App,
  ApplicationSettings,
  BindUniqIdToSocket,
  callvenderapp,
  checkForUpdatedVersion,
  Decryption,
  Dialogs,
  Downloader: { ...Downloader, ...iosTransport },
  dynamicSocketConnection,
  Files,
  GetRealElapsedTime,
  GetSharedPrefValues,
  GetSocketServerConnectionStatus,
  GetUserDefaultValues,
  JCommunicatorPlugin,
  MediaPlayer,
  NetworkStatusPlugin,
  OpenDoc,
  openHtmlIFile,
  PushMessaging,
  ResourceLauncher,
  SendSocketMessage,
  SQLite,
  StartReviewUploader,
  StoreServerConfigDetailsForService,
  StoreToSharedPreferences,
  Test2,
  ToastMessagePlugin,
  ToastPlugin,
  UploadFTPPlugin,
  UsageTracking,
  Utility,
  WebPages,
  WS1,
  ...retiredServices,
}
