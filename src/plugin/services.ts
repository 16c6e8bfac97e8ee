import type { Downloader } from './Downloader'
import type { Dialogs } from './dialogs'
import type { SQLite } from './SQLite'
import type { ToastMessagePlugin, ToastPlugin } from './toast'

/** What native code offers, by the name of its plugin. The device implements every one of them, or it does not compile. */
export interface Services {
  Dialogs: Dialogs
  Downloader: Downloader
  SQLite: SQLite
  ToastMessagePlugin: ToastMessagePlugin
  ToastPlugin: ToastPlugin
}
