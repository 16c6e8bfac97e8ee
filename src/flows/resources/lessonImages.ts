import { fileAddress } from '../../base/files/devicePath'
import { readSettings } from '../../base/settings/settings'
import { store } from '../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { redirect } from '../../frame/navigation/navigation'
import { checkPreloadedLessonPlanMediaExistance } from '../../plugin/contentRepository'
import { alertedFailure } from '../../plugin/dialogs'
import { networkCheck } from '../../plugin/network'
import { toastedFailure } from '../../plugin/toast'
import { pictureAddress, withMediaAddresses } from '../../ui/markup/mediaPaths'
import { downloadCommonPackage } from './commonPackages'
import { exists, repositoryPath, requireRepository } from './repository'

/** Opens the lesson once the images of the preloaded lesson plans are on the device. Otherwise shows the reason and rejects. */
export async function downloadPrelodedLessonImages(): Promise<void> {
  await requireRepository()
  if (!(await checkPreloadedLessonPlanMediaExist())) await downloadLessonPlanMediaForPreLoadedTest()
  await redirect('LessonPreview')
}

const checkPreloadedLessonPlanMediaExist = () => exists(checkPreloadedLessonPlanMediaExistance(store.get('preLoadedDirectoryPath')))

/** Downloads the images of all preloaded lesson plans. Tests have their own. */
async function downloadLessonPlanMediaForPreLoadedTest(): Promise<void> {
  if (!(await networkCheck())) throw await alertedFailure(ERROR_NETWORK_NOT_AVAILABLE)
  await downloadCommonPackage({
    fileName: store.get('SERVER_CONTENT_LESSONPLAN_MEDIAFILES'),
    busyMessage: 'Please wait while downloading lesson images',
    folderInside: '/LessonImages',
    expectedSize: store.get('lessonPlanZipSize') || readSettings().lessonImagesSize,
  }).catch(() => {
    throw toastedFailure('The lesson images could not be downloaded, please try again')
  })
}

/** Points the `src` and `uri` values of a lesson's markup at the repository, on both platforms. Web addresses and running text stay. */
export const replacePreloadedTestImagePathForAndroid = (markup: string) =>
  withMediaAddresses(markup, path => pictureAddress(path, { addressOf: addressInRepository }))

function addressInRepository(serverPath: string): string {
  const serverFolder = store.get('REPOSITORY_VD').toLowerCase()
  const names = serverPath.split('/').filter(name => name.toLowerCase() !== serverFolder)
  // The address stands inside an attribute, which may be quoted with apostrophes.
  return fileAddress(repositoryPath(names.join('/'))).replaceAll("'", '%27')
}
