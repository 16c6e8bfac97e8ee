import { fileAddress } from '../../base/files/devicePath'
import { store } from '../../base/store/store'
import { completeLessonImages } from '../../plugin/contentRepository'
import { pictureAddress, withMediaAddresses } from '../../ui/markup/mediaPaths'
import { repositoryPath } from './repository'

/** A lesson is shown without waiting for its pictures. The first that is missing fetches them all, and then each is loaded again. */
export function fetchMissingPictures(): void {
  const failed = new WeakSet<EventTarget>()
  let end: Promise<void> | undefined
  const loadAgain = async ({ target }: Event) => {
    if (!(target instanceof HTMLImageElement) || !target.src.includes('/LessonImages/') || failed.has(target)) return
    failed.add(target)
    end ??= completeLessonImages()
    await end
    const { src } = target
    target.src = src
  }
  // Errors of pictures do not bubble.
  addEventListener('error', loadAgain, { capture: true })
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
