// Older operations that the device still offers. Not used by the app.
import { native } from './bridge'
import { launchApp } from './launchers'

export type CalendarEvent = [title: string, location: string, notes: string, start: number, end: number]

/** The schedule user, asset and schedule that a notification is about. */
export type NotifiedWork = Record<'SCUID' | 'ASSETID' | 'SCID', string>

declare module './services' {
  interface DownloaderService {
    XmlPathforLab(args: [address: string]): Promise<void>
    CustomLog(args: readonly string[]): Promise<void>
  }
  interface Services {
    calendarPlugin: { createEvent(args: CalendarEvent): Promise<void> }
    CDVVideo: { play(args: [address: string, isPortrait: boolean]): Promise<void> }
    CopyDirectoryToSDCard: { copyDir(args: [source: string, target: string]): Promise<void> }
    DBLogger: { DBLogger(args: [databasePath: string, folderName: string]): Promise<string> }
    EyesOnTeacher: { status(args: [message: string]): Promise<void> }
    finishSecuredBrowser: { exit(args: ['0']): Promise<void> }
    GetPreLoadedDirectoryPath: { GetPreLoadedDirectoryPath(args: []): Promise<string> }
    NativeResourceDownload: {
      NativeResourceDownload(args: [businessIdentifier: string, planClassId: string, lessonPlanAssetId: string]): Promise<string>
    }
    NotificationLStorage: { NotificationLStorage(args: [null]): Promise<NotifiedWork[]> }
    WifiIdentity: { WifiIdentity(args: [null]): Promise<boolean> }
  }
}

/** Shows the XML document of a lab activity. */
export const xmlpath = (address: string) => native('Downloader', 'XmlPathforLab', [address])

/** Appends one line per text to the device's log file. */
export const logTexts = (texts: readonly string[]) => native('Downloader', 'CustomLog', texts)

/** Offers the event to the teacher's calendar app. Start and end are milliseconds since 1970. */
export const createEvent = (...event: CalendarEvent) => native('calendarPlugin', 'createEvent', event)

/** The viewer follows the device's orientation, whatever `isPortrait` says. */
export const CDVVideo = { play: (address: string, isPortrait: boolean) => native('CDVVideo', 'play', [address, isPortrait]) }

/** Copies a device folder with everything in it. */
export const CopyDir = (source: string, target: string) => native('CopyDirectoryToSDCard', 'copyDir', [source, target])

/** Copies the database into a folder of the device's storage, under the file name of `databasePath`. Returns the copy's path. */
export const DBLogger = (databasePath: string, folderName: string) => native('DBLogger', 'DBLogger', [databasePath, folderName])

/** Sends the message to the live classroom. */
export const eyesOnTeacher = (message: { action: 'eyesOnTeacher' }) => native('EyesOnTeacher', 'status', [JSON.stringify(message)])

/** Closes the app. */
export const finishSecuredBrowser = () => native('finishSecuredBrowser', 'exit', ['0'])

export const GetPreLoadedDirectoryPath = () => native('GetPreLoadedDirectoryPath', 'GetPreLoadedDirectoryPath', [])

/** Downloads the files of a lesson plan for a live class, and returns their folder. */
export const NativeResourceDownload = (businessIdentifier: string, planClassId: string, lessonPlanAssetId: string) =>
  native('NativeResourceDownload', 'NativeResourceDownload', [businessIdentifier, planClassId, lessonPlanAssetId])

/** Returns the work named by the notification's link that opened the app; empty after any other start. */
export const notificationLStorage = () => native('NotificationLStorage', 'NotificationLStorage', [null])

/** Where the browser does not reveal the kind of connection, any connection counts. */
export const isWifiAvailable = () => native('WifiIdentity', 'WifiIdentity', [null])

/** Opens a book in the e-book reader app. */
export const RedirectToWendmark = (user: string, bookId: string, org: string) => launchApp('wendmark', { org, user, bookId })
