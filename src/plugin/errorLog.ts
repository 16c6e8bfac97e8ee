import { native } from './bridge'

interface ErrorLog {
  getErrorLogInfo(args: [logTexts: readonly string[]]): Promise<void>
}

declare module './services' {
  interface DownloaderService extends ErrorLog {}
}

/** Reports the log of a failed synchronisation to the school. */
export const getErrorLogInfoDetails = (logText: string) => native('Downloader', 'getErrorLogInfo', [[logText]])
