/*
 * Gathers what the pages ask of the device around files: downloads, checks for stored content,
 * encryption, viewers, logs and synchronisation. Nearly all of the work is done in other modules;
 * the methods here pick the arguments out of the array that the page sends and shape the answer.
 * Only the existence checks have logic of their own, shared by three methods.
 */
import type { Existence } from '../../plugin/contentRepository'
import type { Services } from '../../plugin/services'
import type { IosTransport } from '../../plugin/transport'
import { interruptedWritesRecovered } from '../files/atomicWrite'
import { completeLessonImages } from '../files/commonPackages'
import { downloadContentFiles, downloadFile, downloadFileWithRequestKey } from '../files/downloads'
import { canBeOpened } from '../files/findStoredFile'
import { appendLogLine } from '../files/logFile'
import { downloadEnd, runningDownloads } from '../files/resources'
import { contentRepository, extractedFolder, storageRoot } from '../files/storagePaths'
import { areStored, createStoredFolder, isStored, storageFolder } from '../files/storedFiles'
import { reportErrors } from '../network/errorLog'
import { decryptLocal, encryptForReports, encryptLocal } from '../secrets/encryption'
import { takePartnerToken, takeResourceCode } from '../shell/launchValues'
import { openOutside } from '../shell/otherApps'
import { removeValue, storedValue } from '../storage/storedValues'
import { downloadClass, stopClassDownload } from '../sync/classDownload'
import { synchronise } from '../sync/synchronisation'
import { refreshTeacherRecord } from '../sync/teacherRecord'
import { openInViewer } from './Viewers'
import { WebPages } from './WebPages'

/**
 * Waits first until interrupted writes are recovered, so that the answer does not depend on a
 * write that was cut short. The exact paths are tried together; only if that fails is each path
 * looked at alone, which also accepts other spellings. One path that is not found makes the whole
 * answer 'Missing'.
 */
async function existenceOf(paths: readonly string[]): Promise<Existence> {
  await interruptedWritesRecovered()
  return (await areStored(paths)) || (await areFound(paths)) ? 'Exist' : 'Missing'
}

/** Whether each path is a folder, or a file that a viewer opens although its name is spelt differently. */
const areFound = async (paths: readonly string[]) =>
  (await Promise.all(paths.map(async path => (await isStored(path)) || canBeOpened(path)))).every(Boolean)

/**
 * The type leaves out the methods of `IosTransport`, so this object does not have to provide them.
 */
export const Downloader: Omit<Services['Downloader'], keyof IosTransport> = {
  downloadFile,
  downloadFileWithRequestKey,
  downloadContentFiles,
  getRunningDownloads: async () => runningDownloads(),
  // Takes the same asset id that the download was started for.
  waitForDownload: ([assetId]) => downloadEnd(assetId),

  async CheckAndCreatePreloadedContentRepository() {
    // The folder is created before its path is returned, so the caller can use it at once.
    await createStoredFolder(contentRepository())
    return contentRepository()
  },
  CheckFileOrFolderExistance: ([paths]) => existenceOf(paths),
  CheckPreLoadedContentSupportingFilesExistance: ([paths]) => existenceOf(paths),
  // Looks only at the first entry of the first argument: `/content` is checked as
  // `/content/TestImages`.
  CheckPreloadedTestMediaExistance: ([[repository]]) => existenceOf([`${repository}/TestImages`]),
  completeLessonImages,

  // Rejects in browsers without file storage, such as some private windows.
  async verifyStoragePermissions() {
    // The folder itself is not needed. Opening it is the test, and its rejection is the answer to
    // the page.
    await storageFolder('files')
  },
  getDocumentsFolderPath: async () => storageRoot(),
  // Files have always been in the app's own folder here, so there is nothing to copy.
  copyStorageToAppDirectory: async () => extractedFolder(),
  GetInternalAndExternalStorageExtractedDirectory: async () => ({ SCOPED_EXTRACTED_FOLDER_PATH: extractedFolder() }),

  // Here and in the two methods below, the results keep the order of the texts, so a caller can
  // match them by index. One text that fails rejects the whole call, and no partial list is
  // returned.
  GetEncryptedLocalValues: ([texts]) => Promise.all(texts.map(encryptLocal)),
  GetDecryptedLocalValues: ([texts]) => Promise.all(texts.map(decryptLocal)),
  // Unlike the local values, these cannot be decrypted on this device, which has only the public
  // key.
  GetEncryptedValues: ([texts]) => Promise.all(texts.map(encryptForReports)),

  getTokenID: async () => takePartnerToken(),
  getAssetId: async () => takeResourceCode(),
  // The address is the second entry; the first is ignored.
  launchOnlineVirtualClassroom: ([[, address]]) => openOutside(address),
  // Sends the second and third entries along as the form fields `p1` and `p2`, not as part of the
  // address.
  launchAndPrintAssessmentsQuestionPaper: ([[address, signOn, name]]) => WebPages.open([{ address, form: { p1: signOn, p2: name } }]),

  pdfPlay: openInViewer,
  playVideoFile: openInViewer,
  openImage: openInViewer,
  XmlPathforLab: openInViewer,

  getErrorLogInfo: ([texts]) => reportErrors(texts),
  // Uses all arguments, not just the first, and joins them with line breaks into a single log
  // entry.
  CustomLog: texts => appendLogLine(texts.join('\n')),

  Sync: async args => synchronise(args),
  getDownloadedSubjectStatus: async ([classId]) => downloadClass(classId),
  stopServerSyncService: stopClassDownload,
  // Reading leaves the event in place, so it is returned again until `clearAccountEvent` or
  // `UserLoginDetails` removes it.
  getAccountEvent: async () => storedValue('accountEvent'),
  clearAccountEvent: async () => removeValue('accountEvent'),
  refreshTeacherRecord: ([password]) => refreshTeacherRecord(password),
}
