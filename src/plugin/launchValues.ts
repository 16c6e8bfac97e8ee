import { native } from './bridge'

/** What the app was launched with, by its address. */
interface LaunchValues {
  getTokenID(args: []): Promise<string>
  getAssetId(args: []): Promise<string>
}

declare module './services' {
  interface DownloaderService extends LaunchValues {}
}

/** The sign-in token of a partner app and the organisation's code, joined by "~". Rejects when no app handed them over. */
export const getTokenID = () => native('Downloader', 'getTokenID', [])

/** The code of the resource that the app was opened for by a link or a scanned book; empty when it was not. */
export const getAssetId = () => native('Downloader', 'getAssetId', [])
