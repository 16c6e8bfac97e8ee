import { native } from './bridge'

/** Values passed in the app's launch URL. */
interface LaunchValues {
  getTokenID(args: []): Promise<string>
  getAssetId(args: []): Promise<string>
}

declare module './services' {
  interface DownloaderService extends LaunchValues {}
}

/** Returns a partner app's sign-in token and the organisation code, joined by "~". Rejects if there is no token. */
export const getTokenID = () => native('Downloader', 'getTokenID', [])

/** Returns the resource code from the link or scanned book that opened the app, or "" if there is none. */
export const getAssetId = () => native('Downloader', 'getAssetId', [])
