import type { Services } from '../../plugin/services'
import { Dialogs } from './Dialogs'
import { Downloader } from './Downloader'
import { SQLite } from './SQLite'
import { ToastMessagePlugin, ToastPlugin } from './Toast'

export const services: Services = {
  Dialogs,
  Downloader,
  SQLite,
  ToastMessagePlugin,
  ToastPlugin,
}
