// The services behind `plugin/retiredOperations.ts`.
import { UNPACK_AS_PERIOD_RESOURCES } from '../../base/codes/downloadStates'
import { WEB_SERVICE_METHOD } from '../../base/codes/serverMethods'
import { joinPath, pathSegments, withSlashes } from '../../base/files/devicePath'
import { DOWNLOAD_PATH } from '../../base/files/paths'
import { unwrapOutcome } from '../../base/sql/databaseAnswer'
import { store } from '../../base/store/store'
import { DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { formatDate } from '../../base/time/dates'
import { requestDocument } from '../../base/wire/envelope'
import { replyOf } from '../../base/wire/reply'
import { repositoryAddress } from '../../base/wire/serverAddress'
import { xml } from '../../base/wire/xml'
import type { Services } from '../../plugin/services'
import { database } from '../database/client'
import { calendarFile } from '../files/calendarFile'
import { copyFolder } from '../files/copyFolder'
import { downloadFileWithRequestKey } from '../files/downloads'
import { storeFile } from '../files/fileJobs'
import { folderForLesson } from '../files/lessonOrigin'
import { contentRepository, periodFolder, storageRoot } from '../files/storagePaths'
import { serverTimeNow } from '../network/clock'
import { callPlatformMethod } from '../network/transport'
import { takeNotifiedWork } from '../shell/launchValues'
import { sendMessage } from '../socket/classroom'
import { deleteAtSchool } from '../sync/fetchReplyZip'
import { App } from './App'
import { openInViewer } from './Viewers'

/**
 * `satisfies` checks each entry against its plugin type but keeps the exact list of entries, so a
 * caller sees which services exist here.
 */
export const retiredServices = {
  calendarPlugin: {
    async createEvent(event) {
      // The path is the same for each event, so the file is only a means to hand the current event
      // to the viewer.
      const path = `${storageRoot()}event.ics`
      await storeFile(path, calendarFile(event))
      await openInViewer([path])
    },
  },
  CDVVideo: { play: openInViewer },
  CopyDirectoryToSDCard: { copyDir: ([source, target]) => copyFolder(source, target) },
  DBLogger: { DBLogger: ([databasePath, folderName]) => copyDatabase(databasePath, folderName) },
  EyesOnTeacher: { status: async ([message]) => sendMessage(message) },
  finishSecuredBrowser: { exit: () => App.exit([]) },
  GetPreLoadedDirectoryPath: { GetPreLoadedDirectoryPath: async () => contentRepository() },
  NativeResourceDownload: { NativeResourceDownload: ([, planClassId, lessonPlanId]) => downloadLessonFiles(planClassId, lessonPlanId) },
  NotificationLStorage: { NotificationLStorage: async () => takeNotifiedWork() },
  WifiIdentity: { WifiIdentity: async () => navigator.onLine && (navigator.connection?.type ?? 'wifi') === 'wifi' },
} satisfies Partial<Services>

/**
 * Both levels are optional because `WifiIdentity` must work without them. A browser that is online
 * but tells no type counts as on wifi; 'cellular' gives false, and so does being offline.
 */
declare global {
  interface Navigator {
    /** Only browsers on Android tell the type. */
    connection?: { type?: string }
  }
}

/**
 * Writes an export of the app's database into a folder below the storage root and returns its
 * path. `databasePath` only lends its last part as the file name: `data/school.db` with the folder
 * `logs` ends up as `logs/school.db`. The content comes from the database client, not from that
 * path.
 */
async function copyDatabase(databasePath: string, folderName: string): Promise<string> {
  const path = joinPath([...pathSegments(storageRoot() + folderName), ...pathSegments(databasePath).slice(-1)])
  await storeFile(path, unwrapOutcome(await database().exportFile()))
  return path
}

/** Fetches the package of a period that is held now. No row names its folder, so the next clean-up of periods deletes it. */
async function downloadLessonFiles(planClassId: string, lessonPlanId: string): Promise<string> {
  const userId = store.get('UserID')
  // Falls back to the device's clock as long as the server's time is not known. Start and end are
  // the same moment, so the request covers just the present.
  const now = formatDate(serverTimeNow() || Date.now(), DATE_TIME_FRMT_SQLITE)
  const asked = xml`LessonPlanAssetId="${lessonPlanId}" UserID="${userId}" StartDate="${now}" EndDate="${now}"`
  const value = requestDocument(xml`<TCTResources><TCTResource ${asked}/></TCTResources>`)
  const { zipFile, exception } = replyOf(await callPlatformMethod(WEB_SERVICE_METHOD, [{ name: 'XmlInputText', value }]))
  // Without a zip there is nothing to unpack. The server's own message is preferred, if it sent
  // one.
  if (!zipFile) throw new Error(exception || 'The school has no files for this lesson plan.')
  // For class 12 and lesson plan 34 this is `plan12-34`. The download and the returned folder must
  // use the same key, or the caller would be sent to a folder that was never filled.
  const key = `plan${planClassId}-${lessonPlanId}`
  await downloadFileWithRequestKey([
    repositoryAddress() + withSlashes(zipFile),
    DOWNLOAD_PATH,
    zipFile,
    'true',
    [key, UNPACK_AS_PERIOD_RESOURCES, lessonPlanId],
    userId,
  ])
  // Comes only after the download has succeeded. If that rejects, the zip is not deleted at the
  // school and can be fetched again.
  await deleteAtSchool(zipFile)
  // The folder depends on the lesson as well as on the key, so the lesson's folder is looked up
  // first.
  return periodFolder(await folderForLesson(lessonPlanId), key)
}
