import { native } from './bridge'

/** What the app was launched with, by its address. */
export interface LaunchValues {
  getTokenID(args: []): Promise<string>
  getAssetId(args: []): Promise<string>
}

/** The sign-in token of a partner app and the organisation's code, joined by "~". Rejects when no app handed them over. */
export const getTokenID = () => native('Downloader', 'getTokenID', [])

/** The code of the resource that the app was opened for by a link or a scanned book; empty when it was not. */
export const getAssetId = () => native('Downloader', 'getAssetId', [])
