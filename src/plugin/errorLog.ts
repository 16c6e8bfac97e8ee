import { native } from './bridge'

export interface ErrorLog {
  getErrorLogInfo(args: [logTexts: readonly string[]]): Promise<void>
}

/** Reports the log of a failed synchronisation to the school. */
export const getErrorLogInfoDetails = (logText: string) => native('Downloader', 'getErrorLogInfo', [[logText]])
