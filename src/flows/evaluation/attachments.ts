// Files and links that come with an assignment. Students choose their paths and names, so none of it is trusted.
import { joinPath, pathSegments, withSlashes } from '../../base/files/devicePath'
import { isIos } from '../../base/settings/settings'
import { COURSEBROWSING_FILE_NOT_EXIST } from '../../base/text/messages'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import { openInOtherApp } from '../../plugin/launchers'
import { toastedFailure } from '../../plugin/toast'
import { openWebPage } from '../../plugin/webPages'
import type { Attachment } from '../../ui/evaluation/taskView'
import { OpenDocument } from '../resources/launchDocument'

export const isWebAddress = (text: string) => /^\s*https?:\/\//i.test(text) && URL.canParse(text)

/** Reads a list of paths and the list of their names, both joined by "|" and matched by position. Paths are relative to the folder. */
export function attachmentsOf(paths: string | null, names: string | null, folder: string | null): Attachment[] {
  const labels = (names ?? '').split('|')
  return (paths ?? '').split('|').flatMap((path, position) => {
    if (!path) return []
    const isLink = isWebAddress(path)
    const location = isLink ? path : withSlashes((folder ?? '') + path)
    const ownName = isLink ? path : location.slice(location.lastIndexOf('/') + 1)
    return [{ name: labels[position] || ownName, location, isLink }]
  })
}

export const openAttachment = ({ isLink, location }: Attachment, linkLabel?: string) =>
  isLink ? viewLinkedResource(location, linkLabel) : openHandedInFile(location)

/** Opens a web address in a window of its own, on its own host. iOS is told by `label` what it opens. */
export async function viewLinkedResource(address: string, label = 'User uploaded resource'): Promise<void> {
  await requireNetwork()
  await (isIos() ? openInOtherApp(label, address) : openWebPage({ address, isUntrusted: true }))
}

/** Opens a file of a package in a viewer. A path that leads out of its folder counts as missing. */
export async function openHandedInFile(path: string): Promise<void> {
  if (withSlashes(path).split('/').includes('..')) throw toastedFailure(COURSEBROWSING_FILE_NOT_EXIST)
  // Rejoining drops double slashes, so that the launcher cannot find a web address inside the path.
  await OpenDocument(joinPath(pathSegments(path)))
}
