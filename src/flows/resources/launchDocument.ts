import { fullPath } from '../../base/files/devicePath'
import { resourceTypeOf } from '../../base/files/fileLabels'
import { isIos } from '../../base/settings/settings'
import { busy } from '../../frame/lifecycle/busy'
import { openWebPage } from '../../plugin/webPages'
import { isAugmentedReality, openAugmentedReality } from './augmentedReality'
import { offerNewDownload } from './missingFile'
import { checkIsLearningResourceExist, fullPathOf, requireRepository, webLinkIn } from './repository'
import type { Launch, Outcome } from './resourceDetails'
import { showFile } from './showFile'

/** Opens a file that belongs to no resource, such as a film in a question or a student's work, or a web address. */
export const OpenDocument = (path: string, extension?: string) => launchDocument({ path, extension })

/** Opens a file of the device or a web link, and resolves when the viewer is closed. Rejects after showing a failure. */
export async function launchDocument(launch: Launch): Promise<Outcome> {
  if (isScene(launch)) {
    await openAugmentedReality(launch.details?.assetId ?? '0')
    return 'opened'
  }
  const address = webLinkIn(launch.path)
  if (address) return (await openWebPage({ address })) ? 'opened' : 'stopped'
  const outcome = await busy(() => showIfPresent(launch))
  return outcome === 'missing' ? offerNewDownload(launch.details) : outcome
}

/** Whether the augmented-reality viewer shows it, which needs no file. 3D models are links. */
export const isScene = ({ assetSubTypeCode = '', workBookType }: Launch) =>
  isAugmentedReality({ subTypeCode: assetSubTypeCode }) && workBookType !== undefined && workBookType !== '3D'

async function showIfPresent(launch: Launch): Promise<Outcome | 'missing'> {
  const { isPreLoadedAsset = false, details } = launch
  if (isPreLoadedAsset && !isIos()) await requireRepository()
  const path = details ? fullPathOf(launch.path) : fullPath(launch.path)
  // On Android the viewer itself reports a missing file that nothing could download again.
  const isTested = isIos() || isPreLoadedAsset || details
  if (isTested && !(await checkIsLearningResourceExist(path))) return 'missing'
  const type = (launch.extension || resourceTypeOf(path)).toLowerCase().replace(/^\./, '')
  return showFile({ ...launch, path, extension: `.${type}` })
}
